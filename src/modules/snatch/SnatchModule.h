#pragma once

/// Raids on other players for fragments of treasures.
struct SnatchModule {
    enum List { MOUNT_TYPE = 1, SUMMON_TYPE };
    static void openSnathcView(List list);
};
