#pragma once

/// The update of the resources at the start.
struct patchView {
    static void init();
};
