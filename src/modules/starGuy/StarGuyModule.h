#pragma once

/// The constellation.
struct StarGuyModule {
    static void openStarGuyView();
};
