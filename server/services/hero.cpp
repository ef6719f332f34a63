#include "protocol/services/hero.h"

#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemTables.h"
#include "protocol/game_model_const.h"
#include "server/fight/troops.h"
#include "server/game.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

/// What a hero is by himself: by level and advance.
static void bare(const Player&, const PlayerHeroVo& hero, Attributes& sum)
{
    if (const ItemData* row = DataCache::getHeroData(hero.heroId)) fight::addInborn(*row, hero.level, hero.advanceLevel, sum);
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
