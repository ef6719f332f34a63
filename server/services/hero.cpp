#include "protocol/services/hero.h"

#include "game/data/DataCache.h"
#include "game/data/HeroExp.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Heroes.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "server/fight/troops.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int advancePill = 1003, greyColt = 3614;

// ------------------------------------------------------------ what makes a hero strong

/// What a hero is by himself: by level and advance.
void bare(const Player&, const PlayerHeroVo& hero, Attributes& sum)
{
    if (const auto row = DataCache::getHeroData(hero.heroId)) fight::addInborn(*row, hero.level, hero.advanceLevel, sum);
}

void bonds(const Player& player, const PlayerHeroVo& hero, Attributes& sum)
{
    for (int id : player.heroes.bonds(hero)) {
        const auto karma = DataCache::getKarmaData(id);
        for (std::size_t place = 0; place < karma->effortTypes.size(); ++place) sum.add(karma->effortTypes[place], karma->effortValues[place]);
    }
}

void wornSuits(const Player&, const PlayerHeroVo& hero, Attributes& sum)
{
    for (const auto& worn : suits(hero)) {
        const auto suit = DataCache::getEquipSuitData(worn[0]);
        for (std::size_t stage = 0; suit && stage < suit->partCounts.size(); ++stage)
            if (int(worn.size()) - 1 >= suit->partCounts[stage])
                for (const auto& effect : numbersIn(suit->strEffects[stage], '|', ';'))
                    if (effect.size() == 2) sum.add(effect[0], effect[1]);
    }
}

/// Each advance brings one.
void talents(const Player&, const PlayerHeroVo& hero, Attributes& sum)
{
    static const std::map<int, int> attributes = {{101, fight::of::crit}, {102, fight::of::block}, {103, fight::of::attack}, {104, fight::of::life},
        {105, fight::of::magicDefence}, {106, fight::of::physicalDefence}, {107, fight::of::dodge}, {108, fight::of::breaking}, {109, fight::of::hit},
        {110, fight::of::moreDamageRate}, {111, fight::of::lessDamageRate}, {112, fight::of::healingRate}, {113, fight::of::firstRage}};
    const auto row = DataCache::getHeroData(hero.heroId);
    for (int level = 0; row && level < std::min(hero.advanceLevel, int(row->hero().advanceNatures.size())); ++level) {
        const auto talent = DataCache::getAdvanceEffortData(row->hero().advanceNatures[level]);
        const auto attribute = talent ? attributes.find(talent->groupId) : attributes.end();
        if (attribute != attributes.end()) sum.add(attribute->second, talent->values[0]);
    }
}

/// The hero as he would be after this.
template <class Change> PlayerHeroVo imagine(const Player& player, const PlayerHeroVo& hero, Change change)
{
    PlayerHeroVo then = hero;
    change(then);
    write(player.attributes(then), then);
    return then;
}

const PlayerHeroVo& look(const Player& player, const Id& playerHeroId)
{
    const PlayerHeroPtr hero = player.heroes.find(playerHeroId);
    require(hero != nullptr, noSuchHero);
    return *hero;
}

PlayerHeroVo& change(Player& player, const Id& playerHeroId)
{
    look(player, playerHeroId);
    return player.heroes.change(playerHeroId);
}

const ItemData& rowOf(const PlayerHeroVo& hero) { return *DataCache::getHeroData(hero.heroId); }

// ------------------------------------------------------------ advancing

/// The player's own hero becomes a rarer one where his row ends: that is how he gets on.
void advance(PlayerHeroVo& hero)
{
    ++hero.advanceLevel;
    const ItemData& row = rowOf(hero);
    const auto next = row.hero().player ? DataCache::getHeroData(hero.heroId + 1) : nullptr;
    if (rules::advanceCost(row, hero.advanceLevel + 1) || !next || !next->hero().player || !rules::advanceCost(*next, hero.advanceLevel + 1)) return;
    const std::string name = hero.name;
    become(hero, next->id());
    hero.name = name;
}

/// The weakest other one of the same name whom nobody needs.
PlayerHeroPtr copyOf(const Player& player, const PlayerHeroVo& hero, int& copies)
{
    PlayerHeroPtr weakest;
    copies = 0;
    for (const PlayerHeroPtr& other : player.heroes.all()) {
        if (other->heroId != hero.heroId || other->playerHeroId == hero.playerHeroId || other->lineup != 0) continue;
        ++copies;
        if (!weakest || std::pair(other->advanceLevel, other->level) < std::pair(weakest->advanceLevel, weakest->level)) weakest = other;
    }
    return weakest;
}

PreAdvanceHeroVo preAdvance(const Player& player, const Id& playerHeroId)
{
    const PlayerHeroVo& hero = look(player, playerHeroId);
    const auto cost = rules::advanceCost(rowOf(hero), hero.advanceLevel + 1);
    require(cost, advancedToTheTop);
    const PlayerHeroVo then = imagine(player, hero, advance);
    PreAdvanceHeroVo preview{.heroId = then.heroId,
        .name = then.name,
        .life = then.life,
        .attack = then.attack,
        .speed = then.speed,
        .physicalDefense = then.physicalDefence,
        .magicDefense = then.magicDefence};
    for (std::size_t place = 0; place < cost->itemDataIds.size(); ++place)
        if (const int item = cost->itemDataIds[place]) preview.materials.push_back({item, cost->itemDataCounts[place], player.bag.count(item)});
    if (!cost->needSameHero) return preview;
    int copies = 0;
    const PlayerHeroPtr used = copyOf(player, hero, copies);
    preview.materials.push_back({hero.heroId, 1, copies});
    if (used) preview.useHeroDataId = used->heroId, preview.useHeroLevel = used->level;
    return preview;
}

PlayerHeroPtr advanceHero(Player& player, const Id& playerHeroId)
{
    PlayerHeroVo& hero = change(player, playerHeroId);
    const auto cost = rules::advanceCost(rowOf(hero), hero.advanceLevel + 1);
    require(cost, advancedToTheTop);
    require(hero.level >= cost->levelLimit, heroLevelTooLow, {cost->levelLimit});
    for (std::size_t place = 0; place < cost->itemDataIds.size(); ++place)
        if (const int item = cost->itemDataIds[place]) require(player.bag.take(item, cost->itemDataCounts[place]), tooFewMaterials);
    player.pay(&PlayerInfo::silver, cost->sliver, notEnoughSilver);
    if (int copies = 0; cost->needSameHero) {
        const PlayerHeroPtr used = copyOf(player, hero, copies);
        require(used != nullptr, tooFewMaterials);
        player.heroes.remove(used->playerHeroId);
    }
    advance(hero);
    player.heroes.answerBrings(playerHeroId);
    return player.heroes.find(playerHeroId);
}

// ------------------------------------------------------------ levelling

std::int64_t toNextLevel(const PlayerHeroVo& hero) { return HeroExp::toNextLevel(rowOf(hero).rarity(), hero.level, rowOf(hero).quality()); }

/// Heroes who only serve as experience store it, and never rise.
void learn(PlayerHeroVo& hero, std::int64_t exp)
{
    hero.exp += exp;
    if (const int limit = rowOf(hero).hero().maxExp) {
        hero.exp = std::min<std::int64_t>(hero.exp, limit);
        return;
    }
    while (hero.exp >= toNextLevel(hero)) {
        hero.exp -= toNextLevel(hero);
        ++hero.level;
    }
}

/// The heroes of a text such as "12,15", or of one id.
std::vector<PlayerHeroPtr> materials(const Player& player, const PlayerHeroVo& pupil, const Id& ids)
{
    std::vector<PlayerHeroPtr> heroes;
    std::istringstream list(ids.text());
    for (std::string id; std::getline(list, id, ',');) {
        const PlayerHeroPtr hero = player.heroes.find(id);
        require(hero && std::ranges::count(heroes, hero) == 0, noSuchHero);
        require(hero->lineup == 0, inLineUp);
        const ItemData& row = rowOf(*hero);
        require(hero->playerHeroId != pupil.playerHeroId && !row.hero().player && (row.hero().maxExp > 0 || row.rarity() <= rules::dearestMaterial),
            notPossible);
        heroes.push_back(hero);
    }
    require(!heroes.empty(), notPossible);
    return heroes;
}

std::int64_t expOf(const std::vector<PlayerHeroPtr>& heroes)
{
    std::int64_t sum = 0;
    for (const PlayerHeroPtr& hero : heroes) {
        const ItemData& row = rowOf(*hero);
        sum += hero->exp + (row.hero().maxExp > 0 ? row.hero().baseExp : HeroExp::ofLevel(row.rarity(), hero->level, row.quality()));
    }
    return sum;
}

PreLevelUpVo preview(const PlayerHeroVo& then)
{
    return {.level = then.level,
        .exp = then.exp,
        .life = then.life,
        .attack = then.attack,
        .physicalDefence = then.physicalDefence,
        .magicDefence = then.magicDefence,
        .speed = then.speed};
}

PreLevelUpVo preLevelUp(const Player& player, const Id& playerHeroId, const Id& ids)
{
    const PlayerHeroVo& hero = look(player, playerHeroId);
    const std::int64_t exp = expOf(materials(player, hero, ids));
    return preview(imagine(player, hero, [&](PlayerHeroVo& then) { learn(then, exp); }));
}

void levelUp(Player& player, const Id& playerHeroId, const Id& ids)
{
    PlayerHeroVo& hero = change(player, playerHeroId);
    require(!rowOf(hero).hero().player, notPossible);
    const auto used = materials(player, hero, ids);
    const std::int64_t exp = expOf(used);
    player.pay(&PlayerInfo::silver, exp, notEnoughSilver);
    learn(hero, exp);
    require(hero.level <= player.info.level, aboveThePlayer);
    for (const PlayerHeroPtr& each : used) player.heroes.remove(each->playerHeroId);
}

void riseByOne(PlayerHeroVo& hero)
{
    ++hero.level;
    hero.exp = 0;
}

/// Star soul and silver, the same of both.
std::int64_t priceOfLevel(const PlayerHeroVo& hero)
{
    require(!rowOf(hero).hero().player && rowOf(hero).hero().baseExp == 0, notPossible);
    return std::max<std::int64_t>(0, toNextLevel(hero) - hero.exp);
}

PreLevelUpVo preLevelUpBySpirit(const Player& player, const Id& playerHeroId)
{
    const PlayerHeroVo& hero = look(player, playerHeroId);
    const std::int64_t price = priceOfLevel(hero);
    const bool payable = player.info.spirit >= price && player.info.silver >= price;
    return preview(payable ? imagine(player, hero, riseByOne) : hero);
}

PlayerHeroPtr levelUpBySpirit(Player& player, const Id& playerHeroId, int times)
{
    PlayerHeroVo& hero = change(player, playerHeroId);
    require(times >= 1 && times <= 5, notPossible);
    require(hero.level < player.info.level, aboveThePlayer);
    for (int level = 0; level < times && hero.level < player.info.level; ++level) {
        const std::int64_t price = priceOfLevel(hero);
        if (level > 0 && (player.info.spirit < price || player.info.silver < price)) break;
        player.pay(&PlayerInfo::spirit, price, notEnoughSpirit);
        player.pay(&PlayerInfo::silver, price, notEnoughSilver);
        riseByOne(hero);
    }
    player.heroes.answerBrings(playerHeroId);
    return player.heroes.find(playerHeroId);
}

const Service heroService([](ServiceTable& table) {
    table.serve(HeroService::getPlayerHerosRequest, [](Player& player) { return player.heroes.pack(); });
    table.serve(HeroService::getPreAdvanceHeroRequest, preAdvance);
    table.serve(HeroService::advanceHeroRequest, advanceHero);
    table.serve(HeroService::preLevelUpRequest, preLevelUp);
    table.serve(HeroService::levelUpHeroRequest, levelUp);
    table.serve(HeroService::preLevelUpBySpiritRequest, preLevelUpBySpirit);
    table.serve(HeroService::levelUpBySpiritRequest, levelUpBySpirit);
    for (const auto& source : {bare, bonds, wornSuits, talents}) table.strength(source);
    table.example("middle", [](Player& player) {  // enough for one advance
        player.give(advancePill, 200);
        player.give(greyColt, 2);
    });
});

}  // namespace

}  // namespace server
