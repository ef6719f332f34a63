#include "game/rules/Heroes.h"

#include <algorithm>
#include <tuple>

#include "protocol/services/hero.h"

namespace rules {

using protocol::PlayerHeroPtr;

PlayerHeroPtr bestToJoin(const std::vector<PlayerHeroPtr>& heroes)
{
    const auto joins = [&](const protocol::PlayerHeroVo& hero) {
        const auto row = DataCache::getHeroData(hero.heroId);
        return hero.lineup == 0 && row && fights(*row) &&
            std::ranges::none_of(heroes, [&](const PlayerHeroPtr& other) { return other->lineup != 0 && other->heroId == hero.heroId; });
    };
    // In the order of the client's lists.
    const auto rank = [](const protocol::PlayerHeroVo& hero) {
        const ItemData& row = *DataCache::getHeroData(hero.heroId);
        return std::tuple(row.rarity(), row.quality(), hero.advanceLevel, hero.level);
    };
    PlayerHeroPtr best;
    for (const PlayerHeroPtr& hero : heroes)
        if (joins(*hero) && (!best || rank(*hero) > rank(*best))) best = hero;
    return best;
}

}  // namespace rules
