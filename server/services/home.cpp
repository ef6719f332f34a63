/*
 * Runs a garden in which the player plants what is on offer, lights the wanted plants among it and
 * earns harmony, which opens the places of a prize chest. Every request handler goes through
 * enter, which refuses players for whom the garden is closed and draws the lists that are still
 * empty, so the rest can rely on them being filled. Garden lasts beyond the day, while GardenToday
 * holds the daily counters and the chest. Planting raises harmony, placesReached turns harmony
 * into a number of places, and claim hands out those between claimed and that number.
 */
#include "protocol/services/home.h"

#include <algorithm>

#include "game/data/DataCache.h"
#include "game/data/LeisureTables.h"
#include "game/data/ShopTables.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

/// What grows there. It outlives the day, so that a garden that is open at midnight goes on.
struct Garden {
    static constexpr auto className = "Garden";
    std::vector<int> plants;  // on offer
    std::vector<IllumePlantVo> targets;
};
BOOST_DESCRIBE_STRUCT(Garden, (), (plants, targets))

struct GardenToday {
    static constexpr auto className = "GardenToday";
    static constexpr bool daily = true;
    int harmony = 0;
    int plantings = 30, freeRefreshes = 5;  // left
    int prizeRefreshes = 0;                 // used
    // Places are claimed in order from the first, so this is also the index in prizes of the next
    // one to hand out.
    int claimed = 0;                        // places of the chest
    std::vector<int> prizes;                // rows of HomeAwardData, place by place
};
BOOST_DESCRIBE_STRUCT(GardenToday, (), (harmony, plantings, freeRefreshes, prizeRefreshes, claimed, prizes))

constexpr std::size_t plantsOffered = 6, plantsWanted = 5;
// Comes on top of the 1 that a planting gives, once all the wanted plants are lit. It is also sent
// to the client as rewardHarmony4.
constexpr int harmonyOfGroup = 25;

/// So many different ones.
std::vector<int> drawPlants(Game& game, std::size_t count, int HomeSelectData::*weight)
{
    std::vector<int> drawn;
    while (drawn.size() < count) {
        // A plant that is drawn already weighs 0, which keeps the result free of duplicates. The
        // table needs at least count plants with a weight above 0, because the result of the draw
        // is used at once.
        const auto left = [&](const HomeSelectData& plant) { return std::ranges::count(drawn, plant.id) ? 0 : plant.*weight; };
        drawn.push_back(game.chance().draw(DataCache::getDataList<HomeSelectData>(), left)->id);
    }
    return drawn;
}

// Offer and wishes come from the same table but with different weights, and neither looks at the
// other. An offer may thus hold none of the wanted plants.
void offerOthers(Player& player) { player.state<Garden>().plants = drawPlants(player.game, plantsOffered, &HomeSelectData::slotWeight); }

void wishAnew(Player& player)
{
    auto& targets = player.state<Garden>().targets;
    targets.clear();
    for (int plant : drawPlants(player.game, plantsWanted, &HomeSelectData::packWeight)) targets.push_back({plant, false});
}

/// For every place that is not claimed yet.
void drawPrizes(Player& player)
{
    GardenToday& today = player.state<GardenToday>();
    const auto& rows = DataCache::getDataList<HomeAwardData>();
    // The chest is as long as the highest pos in the table, so the table must not be empty, and
    // each pos from 1 up to it needs a row that can be drawn.
    const int places = std::ranges::max_element(rows, {}, &HomeAwardData::pos)->pos;
    // An empty list is filled from place 1, whatever is claimed. Otherwise claimed places keep
    // their rows: with claimed = 2 the draw starts at place 3, which is index 2.
    const int first = today.prizes.empty() ? 1 : today.claimed + 1;
    today.prizes.resize(places);
    for (int place = first; place <= places; ++place)
        today.prizes[place - 1] = player.game.chance().draw(rows, [&](const auto& row) { return row.pos == place ? row.weight : 0; })->id;
}

int placesReached(int harmony)
{
    // Several rows share a pos, one for each prize that could lie there. Taking the highest pos
    // makes the order of the rows irrelevant, and 0 means that not even the first place is
    // reached.
    int reached = 0;
    for (const HomeAwardData& prize : DataCache::getDataList<HomeAwardData>())
        if (prize.harmony <= harmony) reached = std::max(reached, prize.pos);
    return reached;
}

// Call this before reading either state. Empty lists mean that nothing has been drawn yet; the
// returned reference is to the player's own state, so changes through it count.
GardenToday& enter(Player& player)
{
    require(isOpen(Const::ModuleOpenData_ID_HOME, player.info.level), notPossible);
    if (player.state<Garden>().plants.empty()) {
        offerOthers(player);
        wishAnew(player);
    }
    GardenToday& today = player.state<GardenToday>();
    if (today.prizes.empty()) drawPrizes(player);
    return today;
}

std::vector<PlantVo> offer(const Garden& garden)
{
    // The flag beside each plant says that planting it now would light a target, so it is false
    // for a plant that is wanted but already lit.
    std::vector<PlantVo> plants;
    for (int plant : garden.plants)
        plants.push_back(
            {plant, std::ranges::any_of(garden.targets, [&](const IllumePlantVo& target) { return target.id == plant && !target.light; })});
    return plants;
}

int prizeRefreshesLeft(const Player& player)
{
    const auto vip = DataCache::getVipData(player.info.vipLevel);
    // A missing row for the VIP level counts as no refreshes. With 3 allowed and 1 used, 2 are
    // left, and the result does not drop below 0.
    return std::max(0, (vip ? vip->homeRewardRefresh : 0) - player.state<GardenToday>().prizeRefreshes);
}

HomeVo homeOf(Player& player)
{
    const GardenToday& today = enter(player);
    const Garden& garden = player.state<Garden>();
    return {.harmony = today.harmony,
        .selects = today.plantings,
        .freeRefreshTimes = today.freeRefreshes,
        .freeRefreshAwardTimes = prizeRefreshesLeft(player),
        .rewardHarmony4 = harmonyOfGroup,
        .plants = offer(garden),
        .illumePlants = garden.targets,
        .getAwardNumber = placesReached(today.harmony),
        .getAwardTimes = today.claimed,
        .awardList = today.prizes};
}

std::vector<DropItemVo> prizeOfGroup(Player& player)
{
    // Both ends of the level range belong to it. If no row fits the level, the group brings
    // harmony but no item.
    const int level = player.info.level;
    const HomeLightAwardData* prize = player.game.chance().draw(DataCache::getDataList<HomeLightAwardData>(),
        [&](const HomeLightAwardData& row) { return row.minLevel <= level && level <= row.maxLevel ? row.weight : 0; });
    if (!prize) return {};
    return player.stow({{prize->itemId, prize->count}}).dropItems;
}

HomeLightVo plant(Player& player, int plantId)
{
    GardenToday& today = enter(player);
    Garden& garden = player.state<Garden>();
    require(today.plantings > 0, noPlantingsLeft);
    // The offer is replaced after each planting, so a plant from an earlier offer is refused here,
    // before a planting is spent.
    require(std::ranges::count(garden.plants, plantId) > 0, plantIsGone);
    --today.plantings;
    // Taken before harmony rises, so that the end of the method can tell whether this planting
    // opened a new place.
    const int reached = placesReached(today.harmony);
    ++today.harmony;

    // Stays -1 when the planting lights nothing.
    HomeLightVo answer{.index = -1};
    auto& targets = garden.targets;
    const auto lit = std::ranges::find_if(targets, [&](const auto& target) { return target.id == plantId && !target.light; });
    if (lit != targets.end()) {
        lit->light = true;
        // The position must be worked out before wishAnew, which clears the list. It therefore
        // refers to the targets as they were before this planting.
        answer.index = int(lit - targets.begin());
        answer.allLight = std::ranges::all_of(targets, [](const auto& target) { return target.light; });
    }
    if (answer.allLight) {
        // Lighting the last target at harmony 40 gives 40 + 1 + 25 = 66.
        today.harmony += harmonyOfGroup;
        answer.lightAward = prizeOfGroup(player);
        wishAnew(player);
    }
    // The cap comes after both gains and before the places are counted, so that the answer matches
    // the harmony that is kept.
    today.harmony = std::min(today.harmony, rules::mostHarmony);
    if (const int now = placesReached(today.harmony); now != reached) answer.awardNumber = now;
    offerOthers(player);
    answer.plants = offer(garden);
    player.did(Task::plant);
    return answer;
}

std::vector<PlantVo> refreshPlants(Player& player)
{
    GardenToday& today = enter(player);
    // Another offer is of no use without a planting, so nothing is charged for one.
    require(today.plantings > 0, noPlantingsLeft);
    // The cheapest means goes first: a free refresh, then a token, and gold only if no token could
    // be taken.
    if (today.freeRefreshes > 0) --today.freeRefreshes;
    else if (!player.bag.take(rules::plantToken, 1)) player.payGold(rules::otherPlantsPrice);
    offerOthers(player);
    return offer(player.state<Garden>());
}

std::vector<int> refreshPrizes(Player& player)
{
    GardenToday& today = enter(player);
    require(prizeRefreshesLeft(player) > 0, noRefreshesLeft);
    player.payGold(rules::otherHarvestPrice);
    // Counted after the payment, so that a refusal to pay does not use up a refresh.
    ++today.prizeRefreshes;
    drawPrizes(player);
    return today.prizes;
}

void claim(Player& player)
{
    GardenToday& today = enter(player);
    const int reached = placesReached(today.harmony);
    require(reached > today.claimed, tooLittleIntimacy);
    std::vector<DropItemVo> prizes;
    // With claimed = 2 and reached = 4 this hands out indices 2 and 3, which are places 3 and 4,
    // and leaves claimed at 4. A repeated claim is then refused until harmony opens another place.
    for (; today.claimed < reached; ++today.claimed) {
        const HomeAwardData& prize = *DataCache::getHomeAwardData(today.prizes[today.claimed]);
        prizes.push_back({prize.itemId, prize.amount});
    }
    player.stow(std::move(prizes));
}

/// Plantings that are left, and prizes that wait.
int somethingToDo(const Player& player)
{
    if (!isOpen(Const::ModuleOpenData_ID_HOME, player.info.level)) return 0;
    const GardenToday& today = player.state<GardenToday>();
    // With 12 plantings left, 3 places reached and 2 claimed this gives 12 + 3 - 2 = 13. The
    // player is const here, so nothing is drawn for him.
    return today.plantings + placesReached(today.harmony) - today.claimed;
}

const Service homeService([](ServiceTable& table) {
    table.serve(HomeService::getHomeRequest, homeOf);
    table.serve(HomeService::refreshPlantRequest, refreshPlants);
    table.serve(HomeService::lightRequest, plant);
    table.serve(HomeService::refreshAwardRequest, refreshPrizes);
    table.serve(HomeService::prizeRequest, claim);
    table.redPoint(Const::RedPointNotify_ID_HOME, somethingToDo);
    table.example("rich", [](Player& player) {
        GardenToday& today = player.state<GardenToday>();
        // No prizes are set, so the first call of enter draws the whole chest, the two claimed
        // places included.
        today.harmony = 70, today.plantings = 12, today.claimed = 2;
    });
});

}  // namespace

}  // namespace server
