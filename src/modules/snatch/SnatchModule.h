#pragma once
#include <optional>

/// Raids on other players for fragments of treasures.
struct SnatchModule {
    enum List { MOUNT_TYPE = 1, SUMMON_TYPE };
    /// Without a list on the one that was open last. `targetsAgain` opens the targets over it that were shown last.
    static void openSnathcView(std::optional<List> list = {}, bool targetsAgain = false);
};
