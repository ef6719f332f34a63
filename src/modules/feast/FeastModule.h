#pragma once

/// The feast for heroes.
struct FeastModule {
    static void openFeastView();
};
