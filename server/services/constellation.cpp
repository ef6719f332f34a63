#include <algorithm>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/LeisureTables.h"
#include "game/data/items/HeroColumns.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

/// The star points are lit in the order of their ids.
struct Constellation {
    static constexpr auto className = "Constellation";
    int lit = 0;
};
BOOST_DESCRIBE_STRUCT(Constellation, (), (lit))

std::vector<EffectVo> bonusesOf(int lit)
{
    std::map<int, int> sums;
    for (int id = 1; id <= lit; ++id) {
        const ConstellationData& star = *DataCache::getConstellationData(id);
        for (std::size_t place = 0; place < star.effectyDataIds.size(); ++place)
            if (star.effectyDataIds[place]) sums[star.effectyDataIds[place]] += star.effectValues[place];
    }
    std::vector<EffectVo> bonuses;
    for (const auto& [attribute, value] : sums) bonuses.push_back({attribute, double(value)});
    return bonuses;
}

/// What a point brings besides its bonus: a nobler hero, or a skill.
void reach(Player& player, const ConstellationData& star)
{
    const int skill = player.info.sex == Const::HeroData_HERO_FEMALE ? star.eableFemaleSkillDataId : star.eableMaleSkillDataId;
    if (!skill && !star.eableRarity) return;
    PlayerHeroVo& own = player.heroes.change(player.heroes.lead().playerHeroId);
    const std::string name = own.name;
    while (DataCache::getHeroData(own.heroId)->rarity() < star.eableRarity) become(own, own.heroId + 1);
    own.name = name;
    if (skill && std::ranges::count(own.skillDataIds, skill) == 0) own.skillDataIds.push_back(skill);
}

void requireOpen(const Player& player) { require(isOpen(Const::ModuleOpenData_ID_CONSTELLATION, player.info.level), notPossible); }

ConstellationVo constellationOf(Player& player)
{
    requireOpen(player);
    const int lit = player.state<Constellation>().lit;
    return {lit, bonusesOf(lit)};
}

ConstellationVo light(Player& player)
{
    requireOpen(player);
    int& lit = player.state<Constellation>().lit;
    const auto star = DataCache::getConstellationData(lit + 1);
    require(star != nullptr, allStarsLit);
    player.pay(&PlayerInfo::star, star->needStar, notEnoughStars);
    player.pay(&PlayerInfo::silver, star->needSilver, notEnoughSilver);
    ++lit;
    reach(player, *star);
    return constellationOf(player);
}

void starlight(const Player& player, const PlayerHeroVo& hero, Attributes& sum)
{
    const auto row = DataCache::getHeroData(hero.heroId);
    if (row && row->hero().player) sum.add(bonusesOf(player.state<Constellation>().lit));
}

int canLight(const Player& player)
{
    const auto star = DataCache::getConstellationData(player.state<Constellation>().lit + 1);
    return star && isOpen(Const::ModuleOpenData_ID_CONSTELLATION, player.info.level) && player.info.star >= star->needStar &&
        player.info.silver >= star->needSilver;
}

void lightUpTo(Player& player, int last)
{
    int& lit = player.state<Constellation>().lit;
    while (lit < last) reach(player, *DataCache::getConstellationData(++lit));
}

const Service constellationService([](ServiceTable& table) {
    table.serve(PlayerService::getConstellationRequest, constellationOf);
    table.serve(PlayerService::constellationUpgradeRequest, light);
    table.strength(starlight);
    table.redPoint(Const::RedPointNotify_ID_CONSTELLATION, canLight);
    table.example("middle", [](Player& player) { lightUpTo(player, 75); });
    table.example("rich", [](Player& player) { lightUpTo(player, 305); });
});

}  // namespace

}  // namespace server
