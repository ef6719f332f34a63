#pragma once

/// The way to all challenges.
struct RunescapeModule {
    static void openRunescapeView();
};
