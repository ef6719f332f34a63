#include "protocol/services/site.h"

#include <algorithm>
#include <cstdlib>

#include "game/data/AdventureTables.h"
#include "game/data/ArenaTables.h"
#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/rules/Limits.h"
#include "game/rules/Site.h"
#include "protocol/game_model_const.h"
#include "server/fight/troops.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

using spans::minute;
constexpr int hammersAtFirst = 10;  // just enough for the first specialty
constexpr int smallGold = 3;        // a row of SiteAwardData
constexpr std::int64_t minutesByLevel = 5, mostMinutes = 120;

/// One that the player holds.
struct City {
    static constexpr auto className = "City";
    int id = 0, level = 1;
    std::int64_t upgradeEnd = 0, upgradeTime = 0;  // 0 without an upgrade
    int kind = 0, grade = 0;                       // of its specialty; 0 without one
    std::vector<DropItemVo> goods;
    std::int64_t readyAt = 0;
};
BOOST_DESCRIBE_STRUCT(City, (), (id, level, upgradeEnd, upgradeTime, kind, grade, goods, readyAt))

struct Territory {
    static constexpr auto className = "Territory";
    std::vector<City> cities;
    int hammers = hammersAtFirst;
    Recovery recovery{0, rules::hammerTime};
};
BOOST_DESCRIBE_STRUCT(Territory, (), (cities, hammers, recovery))

struct TerritoryToday {
    static constexpr auto className = "TerritoryToday";
    static constexpr bool daily = true;
    int purchases = 0, exactions = 0;
};
BOOST_DESCRIBE_STRUCT(TerritoryToday, (), (purchases, exactions))

const City* cityIn(const Player& player, int siteId)
{
    const auto& cities = player.state<Territory>().cities;
    const auto city = std::ranges::find(cities, siteId, &City::id);
    return city == cities.end() ? nullptr : &*city;
}

City& held(Player& player, int siteId)
{
    const City* city = cityIn(player, siteId);
    require(city, siteNotHeld);
    return const_cast<City&>(*city);
}

/// The first city waits from the start, the others for the levels of those that are held.
bool isOpen(const Player& player, const SiteData& site)
{
    int levels = 0;
    for (const City& city : player.state<Territory>().cities) levels += city.level;
    return site.id == 1 || levels >= site.openLevel;
}

Territory& hammersOf(Player& player)
{
    auto& territory = player.state<Territory>();
    territory.recovery.passTime(player.now(), territory.hammers, rules::hammerLimit(player.info.vipLevel));
    return territory;
}

SitePtr recordOf(const Player& player, int siteId)
{
    auto record = std::make_shared<SiteVo>();
    record->id = siteId;
    record->level = 1;
    record->active = true;
    const City* city = cityIn(player, siteId);
    if (!city) return record;
    record->level = city->level;
    record->occupy = true;
    record->upgrade = city->upgradeEnd > 0;
    record->upgradeCD = std::max<std::int64_t>(0, city->upgradeEnd - player.now());
    record->totalUpgradeTime = city->upgradeTime;
    for (const DropItemVo& item : city->goods) {
        record->outputItems.push_back(item.itemDataId);
        record->outputItemNumber.push_back(item.count);
    }
    record->typeIcon = city->kind;
    record->outputCD = std::max<std::int64_t>(0, city->readyAt - player.now());
    record->itemQuality = city->grade;
    return record;
}

SiteInfoVo infoFor(Player& player)
{
    const Territory& territory = hammersOf(player);
    const auto& today = player.state<TerritoryToday>();
    const std::int64_t next = territory.recovery.untilNext(player.now(), territory.hammers, rules::hammerLimit(player.info.vipLevel));
    SiteInfoVo info{.hammer = territory.hammers, .buyHammerTimes = today.purchases, .addHammerCD = next, .impressTimes = today.exactions};
    for (const SiteData& site : DataCache::getDataList<SiteData>())
        if (cityIn(player, site.id) || isOpen(player, site)) info.sites.push_back(recordOf(player, site.id));
    return info;
}

/// One of the two numbers of "0.8|1", or anything between them.
double between(Chance& chance, const std::string& text)
{
    const double least = std::atof(text.c_str()), most = std::atof(text.c_str() + text.find('|') + 1);
    return least + (most - least) * (chance.dice(1001) - 1) / 1000;
}

void produce(Player& player, City& city, const SiteAwardData& row, Chance& chance)
{
    const double amount = (between(chance, row.itemNumber) + row.coefficient * city.level) * between(chance, row.range);
    city.kind = row.itemId;
    city.grade = row.awardType;
    city.goods = {{row.itemId, std::max(1, int(amount))}};
    city.readyAt = player.now() + rules::productionTime(city.kind);
}

void beginFirstSpecialty(Player& player, City& city, Chance& chance)
{
    const SiteData& site = *DataCache::getSiteData(city.id);
    if (const auto row = DataCache::getSiteAwardData(site.firstSpecialtiesID)) return produce(player, city, *row, chance);
    city.kind = site.firstSpecialtiesID;
    city.grade = city.kind == rules::goldBag ? 1 : 2;
    city.goods = {{city.kind, site.firstSpecialtiesNumber}};
    city.readyAt = player.now() + rules::productionTime(city.kind);
}

void beginSpecialty(Player& player, City& city)
{
    const int type = DataCache::getSiteData(city.id)->type;
    const SiteAwardData* row = player.game.chance().draw(DataCache::getDataList<SiteAwardData>(),
        [&](const SiteAwardData& each) { return each.siteType == type && each.ariseLevel <= city.level ? each.weight : 0; });
    require(row, serverFault);
    produce(player, city, *row, player.game.chance());
}

void endUpgrade(Player& player, City& city)
{
    std::vector<int> closed;
    for (const SiteData& site : DataCache::getDataList<SiteData>())
        if (!isOpen(player, site)) closed.push_back(site.id);
    ++city.level;
    city.upgradeEnd = city.upgradeTime = 0;
    for (int id : closed)
        if (isOpen(player, *DataCache::getSiteData(id))) player.tell(OpenSiteNotify{id});
    if (city.kind || city.level < rules::firstSpecialtyLevel) return;
    beginFirstSpecialty(player, city, player.game.chance());
    const SitePtr record = recordOf(player, city.id);
    player.tell(OutputNotify{.siteId = city.id,
        .outputItemId = record->outputItems,
        .outputItemNumber = record->outputItemNumber,
        .typeIcon = city.kind,
        .outputCD = record->outputCD,
        .itemQuality = city.grade});
}

SiteAttackVo attack(Player& player, int siteId)
{
    const auto site = DataCache::getSiteData(siteId);
    require(site && !cityIn(player, siteId) && isOpen(player, *site), siteClosed);
    Duel duel = fightOut(player, fight::troopsOf(*DataCache::getData<MonsterData>(site->sectionId)).back(), site->sectionId);
    if (duel.battle.outcome().won) {
        City city;
        city.id = siteId;
        player.state<Territory>().cities.push_back(city);
        for (std::size_t place = 0; place < site->occupyAwardID.size(); ++place)
            player.give(site->occupyAwardID[place], site->occupyAwardNumber[place]);
    }
    return {std::make_shared<FightVo>(std::move(duel.record))};
}

SitePtr upgrade(Player& player, int siteId)
{
    City& city = held(player, siteId);
    require(city.upgradeEnd == 0, siteInUpgrade);
    require(city.level < rules::highestSite(player.info.level), siteAtTop);
    player.pay(&PlayerInfo::silver, rules::upgradePrice(city.level), notEnoughSilver);
    city.upgradeTime = std::min(minutesByLevel * city.level, mostMinutes) * minute;
    city.upgradeEnd = player.now() + city.upgradeTime;
    return recordOf(player, siteId);
}

SitePtr hammer(Player& player, int siteId)
{
    City& city = held(player, siteId);
    require(city.upgradeEnd > 0, notPossible);
    Territory& territory = hammersOf(player);
    require(territory.hammers > 0, notEnoughHammers);
    --territory.hammers;
    hammersOf(player);  // the next one begins to come
    city.upgradeEnd -= rules::hammerTime;
    if (city.upgradeEnd <= player.now()) endUpgrade(player, city);
    return recordOf(player, siteId);
}

/// Gives what the city has made, and begins with the next.
SiteHarvestVo takeSpecialty(Player& player, City& city)
{
    SiteHarvestVo harvest;
    harvest.harvestItems = city.goods;
    player.stow(city.goods);
    beginSpecialty(player, city);
    const SitePtr next = recordOf(player, city.id);
    harvest.siteId = city.id;
    harvest.nextOutputItemId = next->outputItems;
    harvest.nextOutputItemNumber = next->outputItemNumber;
    harvest.nextTypeIcon = next->typeIcon;
    harvest.outputCD = next->outputCD;
    harvest.nextQuality = next->itemQuality;
    return harvest;
}

SiteHarvestVo harvest(Player& player, int siteId)
{
    City& city = held(player, siteId);
    require(city.kind && city.readyAt <= player.now(), specialtyNotReady);
    return takeSpecialty(player, city);
}

/// What has become ready meanwhile costs nothing.
SiteHarvestVo exact(Player& player, int siteId)
{
    City& city = held(player, siteId);
    require(city.kind, specialtyNotReady);
    if (const std::int64_t left = city.readyAt - player.now(); left > 0) {
        int& exactions = player.state<TerritoryToday>().exactions;
        player.payGold(rules::exactionPrice(city.kind, left, exactions));
        if (city.kind != rules::goldBag && city.kind != rules::silverBag) ++exactions;
    }
    return takeSpecialty(player, city);
}

void buyHammers(Player& player, int count)
{
    require(count == rules::hammersInPurchase, notPossible);
    player.payGold(rules::hammerPrice(player.state<TerritoryToday>().purchases++));
    hammersOf(player).hammers += count;
    hammersOf(player);
}

/// What waits for the player there.
int toDo(const Player& player)
{
    const auto feature = DataCache::getModuleOpenData(Const::ModuleOpenData_ID_SITE);
    if (!feature || player.info.level < feature->openLevel) return 0;
    int waiting = 0;
    for (const SiteData& site : DataCache::getDataList<SiteData>()) {
        const City* city = cityIn(player, site.id);
        waiting += city ? city->kind && city->readyAt <= player.now() : isOpen(player, site);
    }
    return waiting;
}

bool upgradeDue(const Player& player, const City& city) { return city.upgradeEnd > 0 && city.upgradeEnd <= player.now(); }

/// With luck of its own: what chance decides later does not depend on it.
void example(Player& player, const std::vector<int>& levels)
{
    Chance chance(1);
    auto& cities = player.state<Territory>().cities;
    for (int level : levels) {
        City city;
        city.id = int(cities.size()) + 1;
        city.level = level;
        beginFirstSpecialty(player, city, chance);
        cities.push_back(std::move(city));
    }
    cities.front().readyAt = player.now();
}

const Service siteService([](ServiceTable& table) {
    table.serve(SiteService::getSiteRequest, infoFor);
    table.serve(SiteService::attackRequest, attack);
    table.serve(SiteService::upgradeSiteRequest, upgrade);
    table.serve(SiteService::cleanUpdgradeTimeRequest, hammer);
    table.serve(SiteService::harvestRequest, harvest);
    table.serve(SiteService::impressRequest, exact);
    table.serve(SiteService::buyHammerRequest, buyHammers);
    table.redPoint(Const::RedPointNotify_ID_SITE, toDo);

    table.waits([](Player& player) {
        std::vector<Wait> all;
        for (City& city : player.state<Territory>().cities) {
            all.push_back({city.upgradeEnd, city.upgradeTime});
            all.push_back({city.readyAt, rules::productionTime(city.kind)});
        }
        return all;
    });
    table.inTime(
        [](const Player& player) {
            const auto& cities = player.state<Territory>().cities;
            return std::ranges::any_of(cities, [&](const City& city) { return upgradeDue(player, city); });
        },
        [](Player& player) {
            for (City& city : player.state<Territory>().cities)
                if (upgradeDue(player, city)) endUpgrade(player, city);
        });
    table.strength([](const Player& player, const PlayerHeroVo& hero, Attributes& sum) {
        if (hero.lineup < 1 || hero.lineup > rules::mainSlots) return;
        for (const City& city : player.state<Territory>().cities) {
            const SiteData& site = *DataCache::getSiteData(city.id);
            sum.add(site.featureEffectId, site.coefficient * city.level);
        }
    });

    table.example("middle", [](Player& player) {
        example(player, {24, 18});
        City& second = player.state<Territory>().cities.back();
        second.upgradeTime = minutesByLevel * second.level * minute;
        second.upgradeEnd = player.now() + second.upgradeTime / 2;
    });
    table.example("rich", [](Player& player) {
        example(player, {75, 70, 65, 58, 52, 47, 42, 35});
        Chance chance(1);
        produce(player, player.state<Territory>().cities.back(), *DataCache::getSiteAwardData(smallGold), chance);
    });
});

}  // namespace

}  // namespace server
