/*
 * Changes a hero's outfit through a callback and reports which of five attributes moved. The
 * attributes are worked out before and after the callback, and only the differences go into the
 * notice.
 */
#pragma once

#include <cmath>

#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "server/player.h"

namespace server {

/// Changes what the hero in this place of the line-up carries, and tells what that does to him.
template <class Change> void dress(Player& player, int slot, Change change)
{
    using Const = protocol::GameModelConst;
    // Places below 1 are refused like empty ones, without a search.
    const protocol::PlayerHeroPtr wearer = slot > 0 ? player.heroes.inSlot(slot) : nullptr;
    require(wearer != nullptr, noSuchHero);
    protocol::PlayerHeroVo& hero = player.heroes.change(wearer->playerHeroId);
    const Attributes before = player.attributes(hero);
    change(hero);
    const Attributes now = player.attributes(hero);
    protocol::AttrUpdateNotify notice;
    for (int attribute :
        {Const::EffectTypeData_EFFECT_TYPE_ATTACK, Const::EffectTypeData_EFFECT_TYPE_LIFE_LIMIT, Const::EffectTypeData_EFFECT_TYPE_PHYSICAL_DEFENSE,
            Const::EffectTypeData_EFFECT_TYPE_MAGIC_DEFENSE, Const::EffectTypeData_EFFECT_TYPE_SPEED}) {
        // Compared as whole numbers: 10.4 to 10.6 is told as 10 to 11, but 10.6 to 11.4 is not
        // told.
        const double was = std::round(before[attribute]), is = std::round(now[attribute]);
        if (was != is) notice.attrs.push_back({double(attribute), was, is});
    }
    if (!notice.attrs.empty()) player.tell(notice);
}

}  // namespace server
