#include "server/fight/troops.h"
#include "game/data/AdventureTables.h"
#include "game/data/ItemTables.h"

#include <algorithm>

namespace fight {

using Const = protocol::GameModelConst;

static constexpr std::size_t chiefSeat = 5;

double growth(int level, int advanceLevel) { return (1 + 0.08 * (level - 1)) * (1 + 0.1 * advanceLevel); }

void addInborn(const HeroData& hero, double growth, server::Attributes& sum)
{
    sum.add(of::attack, hero.initAttack * growth);
    sum.add(of::life, hero.initLife * growth);
    sum.add(of::physicalDefence, hero.initPhDefense * growth);
    sum.add(of::magicDefence, hero.initMaDefense * growth);
    sum.add(of::speed, hero.initSpeed);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_FORCE, hero.force);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_INTELLIGENCE, hero.intelligence);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_HEALTH, hero.health);
}

std::vector<std::vector<Fighter>> troopsOf(const MonsterData& row, int difficulty)
{
    static constexpr std::array harder = {1.0, 1.15, 1.3};
    const double strength = row.power / 100.0 * harder[std::clamp<std::size_t>(difficulty, 1, harder.size()) - 1];
    std::vector<Fighter> troop;
    for (std::size_t seat = 1; seat <= row.heroIds.size(); ++seat) {
        const HeroData* hero = DataCache::getHeroData(row.heroIds[seat - 1]);
        if (!hero) continue;
        Fighter fighter;
        fighter.heroId = hero->id;
        fighter.seat = static_cast<int>(seat);
        fighter.boss = seat == chiefSeat;
        addInborn(*hero, growth(row.level) * strength, fighter.attributes);
        std::copy_if(hero->skillDataIds.begin(), hero->skillDataIds.end(), std::back_inserter(fighter.skillIds), [](int skill) { return skill > 0; });
        troop.push_back(std::move(fighter));
    }
    return {troop};
}

}  // namespace fight
