#pragma once
#include <vector>

#include "stage/widgets/widgets.h"

/// Six small pictures of somebody's heroes in a row of a list: `ic_tubiao01` over `ic_dikuang01` and so on.
struct HeroRow {
    /// Empty places are hidden. The first hero of a player with a high VIP level glows.
    static void show(stage::Widget& row, const std::vector<int>& heroDataIds, int vipLevel = 0);
};
