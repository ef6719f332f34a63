#pragma once
#include <vector>

#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "protocol/services/common.h"

namespace rules {

/// What it takes to bring a hero to that advance level. Nothing when he can't get there.
inline Found<HeroAdvanceData> advanceCost(const HeroData& hero, int advanceLevel)
{
    return DataCache::getHeroAdvanceData(advanceLevel * 1000 + hero.rarity() * 10 + hero.hero().player);
}

/// Some only serve as experience for others.
inline bool fights(const HeroData& hero) { return hero.hero().maxExp == 0; }

/// The best of those who would be worth a free place in the line-up; nobody when all of them have one.
protocol::PlayerHeroPtr bestToJoin(const std::vector<protocol::PlayerHeroPtr>& heroes);

}  // namespace rules
