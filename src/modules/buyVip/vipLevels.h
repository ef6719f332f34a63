#pragma once
#include <algorithm>

#include "game/data/DataCache.h"
#include "game/data/ShopTables.h"

/// The level to reach next. Above the highest one there is none: that stays the goal.
inline const VipData& nextVipLevel(int vipLevel)
{
    const auto& levels = DataCache::getDataList<VipData>();
    return levels.at(std::min(std::size_t(vipLevel) + 1, levels.size() - 1));
}
