#pragma once
#include <vector>

#include "stage/widgets/widgets.h"

/// Somebody's heroes in a list: the best of them large, `ic_juese`, and six small pictures, `ic_tubiao01` in `Panel_tou01` and so on.
struct HeroRow {
    /// Empty places are hidden. The first hero of a player with a high VIP level glows.
    static void show(stage::Widget& row, const std::vector<int>& heroDataIds, int vipLevel = 0);
};
