#pragma once
#include <optional>

/// Raids on other players for fragments of treasures.
struct SnatchModule {
    enum List { MOUNT_TYPE = 1, SUMMON_TYPE };
    /// Without a list on the one that was open last.
    static void openSnathcView(std::optional<List> list = {});
};
