/*
 * Makes fighters out of table rows. addInborn gives the values of a hero at a level, and troopsOf
 * seats the monsters of a place in waves, scaling attack and life by the difficulty.
 */
#include "server/fight/troops.h"

#include <algorithm>

#include "game/data/AdventureTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Limits.h"

namespace fight {

using Const = protocol::GameModelConst;

namespace {

constexpr std::size_t seats = rules::mainSlots, chiefSeat = 5;

}  // namespace

void addInborn(const HeroData& hero, int level, int advanceLevel, server::Attributes& sum)
{
    // Level 11 with 2 advances gives 1.8 times 1.2, or 2.16, so an attack of 100 becomes 216.
    // Speed and the last three values below do not grow.
    const double growth = (1 + 0.08 * (level - 1)) * (1 + 0.1 * advanceLevel);
    sum.add(of::attack, hero.hero().initAttack * growth);
    sum.add(of::life, hero.hero().initLife * growth);
    sum.add(of::physicalDefence, hero.hero().initPhDefense * growth);
    sum.add(of::magicDefence, hero.hero().initMaDefense * growth);
    sum.add(of::speed, hero.hero().initSpeed);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_FORCE, hero.hero().force);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_INTELLIGENCE, hero.hero().intelligence);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_HEALTH, hero.hero().health);
}

std::vector<std::vector<Fighter>> troopsOf(const MonsterData& row, int difficulty)
{
    const double attack = row.attack[difficulty - 1] / 100.0, life = row.life[difficulty - 1] / 100.0;
    std::vector<std::vector<Fighter>> waves;
    for (std::size_t place = 0; place < row.heroIds.size(); ++place) {
        const auto hero = DataCache::getHeroData(row.heroIds[place]);
        // The place still counts, so an unknown hero leaves his seat empty and the others keep
        // theirs.
        if (!hero) continue;
        const std::size_t seat = place % seats + 1;
        // With six seats, place 7 is seat 2 of the second wave. Places only rise, so this never
        // cuts a wave off.
        waves.resize(place / seats + 1);
        Fighter fighter;
        fighter.heroId = hero->id();
        fighter.seat = int(seat);
        fighter.boss = seat == chiefSeat;
        server::Attributes inborn;
        addInborn(*hero, row.level, 0, inborn);
        for (int attribute : {of::physicalDefence, of::magicDefence, of::speed}) fighter.attributes.add(attribute, inborn[attribute]);
        fighter.attributes.add(of::attack, inborn[of::attack] * attack);
        fighter.attributes.add(of::life, inborn[of::life] * life);
        // At 300 percent life and 150 percent attack the rate is 1.
        fighter.attributes.add(of::healingRate, life / attack - 1);  // heals follow the attack, but have to fit the life
        std::ranges::copy_if(hero->hero().skillDataIds, std::back_inserter(fighter.skillIds), [](int skill) { return skill > 0; });
        waves.back().push_back(std::move(fighter));
    }
    return waves;
}

}  // namespace fight
