#pragma once
#include "game/data/DataCache.h"

/// Where an item can be obtained, with a way to each place.
struct FetchWayView {
    static void show(const ItemData& item);
    static bool isOpened();
};
