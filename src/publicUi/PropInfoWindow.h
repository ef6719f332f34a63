#pragma once
#include "game/data/DataCache.h"

/// What one item is.
struct PropInfoWindow {
    static void showWindow(const ItemData& item);
};
