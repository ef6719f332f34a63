// Fifteen rivals in a row, a chest behind each, and the posthouse that takes what the chests hold.
#include "protocol/services/expedition.h"

#include <algorithm>

#include "game/data/ChallengeTables.h"
#include "game/rules/Chests.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/guilds.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int place = 8005;
constexpr int newOffersPrice = 20;  // in cards

struct Expedition {
    static constexpr auto className = "Expedition";
    int stage = 1;
    bool cards = true;  // the chests of this run hold cards
    std::vector<Id> rivals;
    std::vector<int> openChests;
    std::map<Id, int> rage;              // that the heroes have kept
    std::vector<int> offers, exchanged;  // ids of ExpeditionStageData
};
BOOST_DESCRIBE_STRUCT(Expedition, (), (stage, cards, rivals, openChests, rage, offers, exchanged))

struct ExpeditionToday {
    static constexpr auto className = "ExpeditionToday";
    static constexpr bool daily = true;
    int resets = 0;
};
BOOST_DESCRIBE_STRUCT(ExpeditionToday, (), (resets))

/// How much stronger than the player the rival of a stage should be.
int advantage(int level, int stage)
{
    const ExpeditionRivalData* row = nullptr;
    for (const ExpeditionRivalData& each : DataCache::getDataList<ExpeditionRivalData>())
        if (!row || each.id <= level) row = &each;
    return row->matchVals.at(std::size_t(stage - 1));
}

/// The place of the server's own people at which somebody of this power stands: they stand in order, more or less.
int placeFor(People& people, std::int64_t power)
{
    int strong = 1, weak = people.count();
    while (strong < weak) {
        const int middle = (strong + weak) / 2;
        (people.at(middle)->info.power > power ? strong : weak) = people.at(middle)->info.power > power ? middle + 1 : middle;
    }
    return strong;
}

/// From the weakest to the strongest, nobody twice.
std::vector<Id> rivalsFor(Player& player)
{
    People& people = player.game.people();
    std::vector<Id> rivals;
    int last = people.count() + 1;
    for (int stage = 1; stage <= rules::expeditionStages; ++stage) {
        const int wanted = placeFor(people, player.info.power + advantage(player.info.level, stage));
        last = std::clamp(wanted, std::min(rules::expeditionStages - stage + 1, people.count()), std::max(1, last - 1));
        rivals.push_back(people.at(last)->info.id);
    }
    return rivals;
}

void drawOffers(Player& player)
{
    auto& expedition = player.state<Expedition>();
    expedition.offers.clear();
    expedition.exchanged.clear();
    std::map<int, std::vector<ExpeditionStageData>> places;
    for (const ExpeditionStageData& row : DataCache::getDataList<ExpeditionStageData>())
        if (player.info.level >= row.beginLevel && player.info.level <= row.endLevel) places[row.gridId].push_back(row);
    for (const auto& [grid, rows] : places)
        if (const auto* drawn = player.game.chance().draw(rows, [](const auto& row) { return row.weight; })) expedition.offers.push_back(drawn->id);
}

Expedition& expeditionOf(Player& player)
{
    auto& expedition = player.state<Expedition>();
    if (expedition.rivals.empty()) expedition.rivals = rivalsFor(player);
    if (expedition.offers.empty()) drawOffers(player);
    return expedition;
}

int resetsLeft(const Player& player) { return (player.info.vipLevel >= rules::moreExpeditionsVip ? 2 : 1) - player.state<ExpeditionToday>().resets; }

ExpeditionStageVo posthouse(Player& player)
{
    const Expedition& expedition = expeditionOf(player);
    ExpeditionStageVo answer{.stageRecords = expedition.exchanged, .refreshNeedCard = newOffersPrice};
    for (int offer : expedition.offers) answer.allStages.push_back({DataCache::getExpeditionStageData(offer)->gridId, offer});
    return answer;
}

ExpeditionVo state(Player& player)
{
    const Expedition& expedition = expeditionOf(player);
    return {.expeditionLevel = expedition.stage,
        .resetTimes = std::max(0, resetsLeft(player)),
        .rivalIds = expedition.rivals,
        .openBoxs = expedition.openChests,
        .stageVo = posthouse(player)};
}

const Player& rivalOf(Player& player, int stage)
{
    require(stage >= 1 && stage <= rules::expeditionStages, notPossible);
    const Player* rival = player.game.find(expeditionOf(player).rivals.at(std::size_t(stage - 1)));
    require(rival, noSuchPlayer);
    return *rival;
}

ExpeditionRivalVo rivalInfo(Player& player, int stage)
{
    const Player& rival = rivalOf(player, stage);
    ExpeditionRivalVo answer{.name = rival.info.name, .guildName = guildNameOf(rival)};
    for (int slot = 1; slot <= rules::mainSlots; ++slot)
        if (const auto hero = rival.heroes.inSlot(slot)) answer.heroDataIds.push_back(hero->heroId);
    return answer;
}

/// Those who may take part, with the rage that they have kept.
std::vector<fight::Fighter> travellers(const Player& player)
{
    auto fighters = lineUpOf(player, true);
    std::vector<fight::Fighter> chosen;
    for (const PlayerHeroPtr& hero : player.heroes.all()) {
        const auto fighter = std::ranges::find_if(fighters, [&](const auto& each) { return each.seat == hero->pos; });
        if (hero->lineup < 1 || hero->lineup > rules::mainSlots || hero->level < rules::expeditionHeroLevel || fighter == fighters.end()) continue;
        const auto& kept = player.state<Expedition>().rage;
        if (const auto rage = kept.find(hero->playerHeroId); rage != kept.end()) fighter->attributes.add(fight::of::firstRage, rage->second);
        chosen.push_back(*fighter);
    }
    return chosen;
}

FightVo challenge(Player& player, int stage)
{
    player.requireOpen(Const::ModuleOpenData_ID_EXPEDITION);
    Expedition& expedition = expeditionOf(player);
    require(stage == expedition.stage, floorBeforeFirst);
    const Player& rival = rivalOf(player, stage);
    auto own = travellers(player);
    require(!own.empty(), heroLevelTooLow, {rules::expeditionHeroLevel});
    Duel duel = fightOut(player.game, {std::move(own), {lineUpOf(rival, false)}}, place);
    if (duel.battle.outcome().won) {
        ++expedition.stage;
        expedition.rage.clear();
        for (const PlayerHeroPtr& hero : player.heroes.all())
            for (const fight::Unit& unit : duel.battle.side(Const::FightUnitVo_CAMP_PLAYER))
                if (hero->lineup >= 1 && hero->lineup <= rules::mainSlots && hero->pos == unit.seat) expedition.rage[hero->playerHeroId] = unit.rage;
    }
    return std::move(duel.record);
}

ExpeditionVo reset(Player& player)
{
    Expedition& expedition = expeditionOf(player);
    require(int(expedition.openChests.size()) == expedition.stage - 1, chestBeforeFirst);
    require(resetsLeft(player) > 0, noResetsLeft);
    expedition.cards = ++player.state<ExpeditionToday>().resets == 1;
    expedition.stage = 1;
    expedition.openChests.clear();
    expedition.rage.clear();
    expedition.rivals = rivalsFor(player);
    return state(player);
}

DropItemsVo openChest(Player& player, int stage)
{
    Expedition& expedition = expeditionOf(player);
    require(stage >= 1 && stage < expedition.stage, chestClosed);
    require(std::ranges::count(expedition.openChests, stage) == 0, chestOpened);
    const ExpeditionBoxData& chest = *DataCache::getExpeditionBoxData(stage);
    const auto entries = rules::chestEntries(*DataCache::getItemData(chest.boxId));
    std::vector<DropItemVo> contents{{rules::silver, int((chest.baseValue + chest.levelAmend * player.info.level) * chest.diffiAmend)}};
    contents.push_back(player.game.chance().draw(entries, [](const rules::ChestEntry& entry) { return entry.weight; })->item);
    if (expedition.cards && chest.expeditionCard > 0) contents.push_back({rules::expeditionCard, chest.expeditionCard});
    if (player.info.vipLevel >= rules::richerExpeditionVip)
        for (DropItemVo& item : contents) item.count += item.count / 2;
    player.requireRoom(contents);
    expedition.openChests.push_back(stage);
    return player.give(std::move(contents));
}

ExpeditionStageVo exchange(Player& player, int offer)
{
    Expedition& expedition = expeditionOf(player);
    const auto has = [offer](const std::vector<int>& ids) { return std::ranges::count(ids, offer) > 0; };
    require(has(expedition.offers), noSuchGoods);
    require(!has(expedition.exchanged), exchangedBefore);
    const ExpeditionStageData& row = *DataCache::getExpeditionStageData(offer);
    player.requireRoom({{row.itemId, row.amount}});
    player.pay(&PlayerInfo::expeditionCard, row.needCard, notEnoughCards);
    player.give(row.itemId, row.amount);
    expedition.exchanged.push_back(offer);
    return posthouse(player);
}

const Service expeditionService([](ServiceTable& table) {
    table.serve(ExpeditionService::getExpeditionRequest, state);
    table.serve(ExpeditionService::rivalInfoRequest, rivalInfo);
    table.serve(ExpeditionService::challengeRequest, challenge);
    table.serve(ExpeditionService::resetRequest, reset);
    table.serve(ExpeditionService::openBoxRequest, openChest);
    table.serve(ExpeditionService::exchangeRequest, exchange);
    table.serve(ExpeditionService::refreshStageRequest, [](Player& player) {
        player.pay(&PlayerInfo::expeditionCard, newOffersPrice, notEnoughCards);
        drawOffers(player);
        return posthouse(player);
    });

    table.eachDay([](Player& player) {
        if (player.state<Expedition>().offers.empty()) return;  // who has never been there
        drawOffers(player);
        player.tell(StageRefreshNotify{});
    });

    table.example("rich", [](Player& player) {
        auto& run = player.state<Expedition>();
        run.stage = 5;
        run.openChests = {1, 2};
    });
});

}  // namespace

}  // namespace server
