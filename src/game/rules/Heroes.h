#pragma once
#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"

namespace rules {

/// What it takes to bring a hero to that advance level. Nothing when he can't get there.
inline Found<HeroAdvanceData> advanceCost(const HeroData& hero, int advanceLevel)
{
    return DataCache::getHeroAdvanceData(advanceLevel * 1000 + hero.rarity() * 10 + hero.hero().player);
}

}  // namespace rules
