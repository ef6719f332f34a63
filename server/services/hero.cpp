#include "protocol/services/hero.h"

#include "game/data/DataCache.h"
#include "protocol/game_model_const.h"
#include "server/game.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

/// What a hero is by himself: by level and advance.
static void bare(const Player&, const PlayerHeroVo& hero, Attributes& sum)
{
    const ItemData* row = DataCache::getHeroData(hero.heroId);
    if (!row) return;
    const double growth = (1 + 0.08 * (hero.level - 1)) * (1 + 0.1 * hero.advanceLevel);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_ATTACK, row->initAttack * growth);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_LIFE_LIMIT, row->initLife * growth);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_PHYSICAL_DEFENSE, row->initPhDefense * growth);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_MAGIC_DEFENSE, row->initMaDefense * growth);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_SPEED, row->initSpeed);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_FORCE, row->force);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_INTELLIGENCE, row->intelligence);
    sum.add(Const::EffectTypeData_EFFECT_TYPE_HEALTH, row->health);
}

static void bonds(const Player& player, const PlayerHeroVo& hero, Attributes& sum)
{
    for (int id : player.heroes.bonds(hero)) {
        const KarmaData* karma = DataCache::getKarmaData(id);
        for (std::size_t place = 0; place < karma->effortTypes.size(); ++place) sum.add(karma->effortTypes[place], karma->effortValues[place]);
    }
}

static const Service hero([](ServiceTable& table) {
    table.serve(HeroService::getPlayerHerosRequest, [](Player& player) { return player.heroes.pack(); });
    table.strength(bare);
    table.strength(bonds);
});

}  // namespace server
