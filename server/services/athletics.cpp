/*
 * Runs the arena as one shared list of ids in which the position is the rank, so climbing means
 * swapping two entries. infoFor shows the places around the player and notes who stood there;
 * challenge and challengeOften accept only a noted place whose holder is still the same, so the
 * info request has to come first. Duels are paid for before they are fought or counted as won, and
 * the winnings follow. In the evening payPlaces turns the standing into rewards, and exchange lets
 * players spend their prestige on goods.
 */
#include "protocol/services/athletics.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/data/ArenaTables.h"
#include "game/data/DataCache.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "protocol/services/gift_bag.h"
#include "server/activities.h"
#include "server/arena.h"
#include "server/duels.h"
#include "server/fights.h"
#include "server/game.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int arenaSection = 8001;
constexpr int prestigeWon = 10, prestigeLost = 5;
constexpr std::size_t entriesShown = 12, bestShown = 10;
constexpr int mostAbove = 8;
constexpr int stepsInArena = 20;  // from one entry to the next it is a part of the place
constexpr int mostAtOnce = 5;
constexpr int mostPrizesWaiting = 30;
// Both the countdown shown to players and the hour at which payPlaces runs come from this value,
// so they can't drift apart.
const Hours settlement = "22:00";

/// Who stands where, the best first.
struct Arena {
    static constexpr auto className = "Arena";
    // Index 0 holds place 1, hence the "- 1" wherever a place is used as an index.
    std::vector<Id> places;
};
BOOST_DESCRIBE_STRUCT(Arena, (), (places))

/// Whom the player's last record showed at which places: he challenges nobody else.
struct ArenaRivals {
    static constexpr auto className = "ArenaRivals";
    // From place to id. infoFor clears and refills it, so a place known only from an older listing
    // is refused.
    std::map<int, Id> seen;
    // Once true it stays true; until then challenge passes 0.6 instead of 1 to defenders.
    bool won = false;  // against any of them, ever
};
BOOST_DESCRIBE_STRUCT(ArenaRivals, (), (seen, won))

struct ArenaExchanges {
    static constexpr auto className = "ArenaExchanges";
    std::map<int, int> times;  // by row
};
BOOST_DESCRIBE_STRUCT(ArenaExchanges, (), (times))

struct ArenaExchangesToday {
    static constexpr auto className = "ArenaExchangesToday";
    static constexpr bool daily = true;
    // By row as well: exchange counts rows with a dayLimitTimes here and the others in
    // ArenaExchanges.
    std::map<int, int> times;
};
BOOST_DESCRIBE_STRUCT(ArenaExchangesToday, (), (times))

/// At first the server's own people have it for themselves.
std::vector<Id>& placesOf(Game& game)
{
    // Filled on first use, from the best of the people down. Go through this function and not the
    // state itself, or the list may still be empty.
    auto& places = game.state<Arena>().places;
    if (places.empty())
        for (int place = 1; place <= game.people().count(); ++place) places.push_back(game.people().idAt(place));
    return places;
}

/// Newcomers take the place behind the last.
int placeOf(Player& player)
{
    // arenaPlaceOf answers one past the end for an id that isn't listed: with 50 entries a
    // newcomer reads 51, and the append makes that true. Since appending can move the storage,
    // don't hold a reference to a single entry across this call.
    auto& places = placesOf(player.game);
    const int place = arenaPlaceOf(player);
    if (place > int(places.size())) places.push_back(player.info.id);
    return place;
}

void standAmongEquals(Player& player)
{
    auto& places = placesOf(player.game);
    // Erased before the insert, so that the id stands on the list only once. A placeFor of 5 then
    // inserts at index 4, and whoever stood there and below moves down by one.
    std::erase(places, player.info.id);
    places.insert(places.begin() + player.game.people().placeFor(player.info.level) - 1, player.info.id);
}

/// What the place brings this evening, if anything.
std::optional<AthleticsRewardData> prizeOf(Game& game, int place)
{
    const auto& rows = DataCache::getDataList<AthleticsRewardData>();
    // Both ends of the range belong to it, and the first matching row wins. A place outside the
    // ranges brings nothing.
    const auto row = std::ranges::find_if(rows, [&](const auto& each) { return each.minRank <= place && place <= each.maxRank; });
    if (row == rows.end()) return {};
    // A copy, so that the doubling leaves the shared table row as it was. Only prestige is
    // doubled, not silver.
    AthleticsRewardData prize = *row;
    if (runOf(game, Activity::doubleArena)) prize.prestige *= 2;
    return prize;
}

AthleticsRivalVo entryAt(Game& game, int place)
{
    // The place must lie between 1 and the size of the list; callers see to that, as nothing is
    // checked here.
    const Id& id = placesOf(game)[std::size_t(place - 1)];
    AthleticsRivalVo entry;
    entry.id = id;
    entry.rank = place;
    // For an id that find doesn't know, the entry keeps its place and prize but has no name, level
    // or heroes. Empty slots are skipped, so the position in heroDataIds is not the slot number.
    if (const Player* player = game.find(id)) {
        entry.level = player->info.level;
        entry.name = player->info.name;
        entry.vipLevel = player->info.vipLevel;
        for (int slot = 1; slot <= rules::mainSlots; ++slot)
            if (const PlayerHeroPtr hero = player->heroes.inSlot(slot)) entry.heroDataIds.push_back(hero->heroId);
    }
    // True for people's places 1, 4, 7 and so on; a placeOf of 0 gives false.
    entry.robot = game.people().placeOf(id) % 3 == 1;  // some keep their line-up to themselves
    if (const auto prize = prizeOf(game, place)) entry.relativePrizeVo = {prize->silver, prize->prestige};
    return entry;
}

/// From one entry to the next, up to the first place.
int stepFrom(int place) { return std::max(1, place / stepsInArena); }

/// Up to eight above him, each a step further off, and the rest below.
std::vector<int> placesAround(int own, int last)
{
    // Place 200 has a step of 10 and shows 190, 180 and so on up to 120; below place 40 the step
    // is 1, so the nearest neighbours are shown.
    const int step = stepFrom(own);
    std::vector<int> shown{own};
    // The player's own place is already in the list, so "<=" leaves room for eight more.
    for (int above = own - step; above >= 1 && shown.size() <= mostAbove; above -= step) shown.push_back(above);
    // At most 9 places are taken by now, so at least 3 are left and the division below can't be by
    // zero.
    const int left = int(entriesShown - shown.size());
    // Near the end of the list the step shrinks to fit more entries in: for place 200 of 215, 15 /
    // 3 gives 5 and shows 205, 210 and 215. With 1000 places the clamp holds it at 10. The lower
    // bound of 1 keeps the loop moving.
    const int stepBelow = std::clamp((last - own) / left, 1, step);
    for (int below = own + stepBelow; below <= last && shown.size() < entriesShown; below += stepBelow) shown.push_back(below);
    // The places above were added from the nearest upwards, after the player's own.
    std::ranges::sort(shown);
    return shown;
}

std::vector<AthleticsExchangeRecordVo> exchangesOf(const Player& player)
{
    std::vector<AthleticsExchangeRecordVo> records;
    for (const auto& [row, times] : player.state<ArenaExchanges>().times) records.push_back({row, times});
    for (const auto& [row, times] : player.state<ArenaExchangesToday>().times) records.push_back({row, times});
    return records;
}

AthleticsInfoVo infoFor(Player& player)
{
    Game& game = player.game;
    AthleticsInfoVo info;
    // placeOf has to come first: it may append the player, and last must count him.
    const int own = placeOf(player), last = int(placesOf(game).size());
    auto& seen = player.state<ArenaRivals>().seen;
    seen.clear();
    for (int place : placesAround(own, last)) {
        info.athleticsRivals.push_back(entryAt(game, place));
        seen[place] = info.athleticsRivals.back().id;
    }
    // These are not noted in seen, so one of the best can be challenged only if placesAround
    // listed him too.
    for (int place = 1; place <= std::min<int>(last, bestShown); ++place) info.frontTenRanking.push_back(entryAt(game, place));
    info.countDown = settlement.next(game.now()) - game.now();
    info.exchangeRecords = exchangesOf(player);
    return info;
}

/// Whoever stood there when the player was told.
const Player& rivalAt(Player& player, int place)
{
    const auto& places = placesOf(player.game);
    const auto& seen = player.state<ArenaRivals>().seen;
    const auto known = seen.find(place);
    // Being in seen also proves that the place is at least 1; the size is tested before the list
    // is indexed.
    require(known != seen.end() && place <= int(places.size()), placeTaken);
    // Somebody else may have moved there since the listing; then the player is refused rather than
    // matched with a stranger.
    require(known->second == places[std::size_t(place - 1)], placeTaken);
    // placesAround includes the player's own place, so the note alone would let him challenge
    // himself.
    require(known->second != player.info.id, ownPlace);
    const Player* rival = player.game.find(known->second);
    require(rival, placeTaken);
    return *rival;
}

void changePlaces(Player& player, const Player& rival, int own, int his)
{
    auto& places = placesOf(player.game);
    // From here on the rival stands at the player's old place, which is why the mail names own.
    // The server's own people get no mail.
    std::swap(places[std::size_t(own - 1)], places[std::size_t(his - 1)]);
    if (player.game.people().placeOf(rival.info.id)) return;
    player.game.change(rival).mail(
        "竞技场战报", fmt::format("{}在竞技场击败了您，您的名次降到了第{}名。", player.info.name, own), Const::MailVo_OPT_TYPE_ATHLETICS);
}

AthleticsPrizeVo challenge(Player& player, int place)
{
    const int own = placeOf(player);
    // Checked before payDuels, so a place that has changed hands costs the player nothing.
    const Player& rival = rivalAt(player, place);
    payDuels(player);
    bool& everWon = player.state<ArenaRivals>().won;
    constexpr double toBeginners = 0.6;  // whom the guide sends here
    // The distance is given in steps: from place 200 against 170 it is 3, against 210 it is -1.
    // everWon is still the value from before this fight, so the first win itself counts as a
    // beginner's.
    Duel duel = fightOut(player, defenders(player, rival, (own - place) / stepFrom(own), everWon ? 1 : toBeginners), arenaSection);
    const bool won = duel.battle.outcome().won;
    everWon |= won;

    AthleticsPrizeVo prize;
    prize.fight = std::make_shared<FightVo>(std::move(duel.record));
    if (won) {
        const DuelChests chests = drawChests(player, DuelPlace::arena);
        // The counter runs along with the items, so the one at index chests.won is marked as won.
        for (int chest = 0; const DropItemVo& item : chests.items) prize.prizes.push_back({item.itemDataId, item.count, chest++ == chests.won});
        // Beating somebody below brings the chests but leaves the standing alone; a swap would
        // move the winner down.
        if (place < own) changePlaces(player, rival, own, place);
    }
    const DuelPay pay = payFor(player, won);
    give(player, pay);
    prize.silver = pay.silver;
    prize.exp = pay.exp;
    prize.prestige = won ? prestigeWon : prestigeLost;
    // A lost fight brings prestige too, 5 instead of 10.
    player.info.prestige += prize.prestige;
    player.did(Task::challengeArena);
    prize.power = player.info.power;
    prize.rivalPower = rival.info.power;
    prize.rivalName = rival.info.name;
    // Read only after give has run, so the answer shows the player as he is after his pay.
    prize.playerLevel = player.info.level;
    prize.playerExp = player.info.exp;
    player.answerBringsExp();
    return prize;
}

/// Against somebody below: that is won without a fight.
AthleticsMultiResultVo challengeOften(Player& player, int place, int times)
{
    require(times > 0 && times <= mostAtOnce, notPossible);
    // Called for its checks alone; the rival himself isn't needed.
    rivalAt(player, place);
    require(place > placeOf(player), notPossible);
    AthleticsMultiResultVo result;
    // What follows counts with the number payDuels returns, not with the number asked for.
    result.times = payDuels(player, times);
    const DuelPay each = payFor(player, true);
    // Silver, exp and prestige are told per duel but given in total: with 3 duels at 100 silver
    // the answer says 100 and the player gets 300. The drops, however, are drawn for the whole
    // number. The standing doesn't change.
    result.silver = each.silver;
    result.exp = each.exp;
    result.energy = rules::duelEnergy;
    result.prestige = prestigeWon;
    result.dropItems = drawPrizes(player, DuelPlace::arena, result.times);
    give(player, {each.silver * result.times, each.exp * result.times});
    player.info.prestige += result.prestige * result.times;
    player.did(Task::challengeArena, result.times);
    return result;
}

std::vector<AthleticsExchangeRecordVo> exchange(Player& player, int rowId, int count)
{
    const auto row = DataCache::getAthleticsExchangeData(rowId);
    require(row && count > 0 && count < 100'000, noSuchGoods);
    require(player.info.level >= row->needLevel, levelTooLowFor, {row->needLevel});
    // Widened before multiplying, since the product can outgrow an int: 99,999 pieces at 30,000
    // prestige come to 2,999,970,000.
    player.pay(&PlayerInfo::prestige, std::int64_t{row->needPrestige} * count, notEnoughPrestige);
    // A row without a daily limit falls under allLimitTimes. A row exchanged for the first time
    // starts at 0, as the map creates its entry here.
    int& times = row->dayLimitTimes ? player.state<ArenaExchangesToday>().times[rowId] : player.state<ArenaExchanges>().times[rowId];
    times += count;
    // The total includes this exchange: with a limit of 10 and 8 taken, 2 more pass and 3 are
    // refused.
    require(times <= (row->dayLimitTimes ? row->dayLimitTimes : row->allLimitTimes), noExchangesLeft);
    player.stow({{row->itemId, row->amount * count}});
    return exchangesOf(player);
}

/// Whoever stays away for long finds the last evenings together in the newest one.
void awardPrize(Player& player, const AthleticsRewardData& prize)
{
    constexpr int type = Const::RewardVo_TYPE_ATHLETICS_DAILY;
    auto& waiting = player.state<RewardListVo>().rewards;
    if (std::ranges::count(waiting, type, &RewardVo::type) < mostPrizesWaiting)
        return player.award(type, {{rules::prestige, prize.prestige}, {rules::silver, prize.silver}});
    // Searched from the back for the last one of this type. It is certain to be found, because at
    // least 30 are waiting when this is reached.
    RewardVo& newest = *std::ranges::find(waiting.rbegin(), waiting.rend(), type, &RewardVo::type);
    // Whatever isn't silver is taken for prestige, so these rewards must hold just those two
    // items. A newest reward with 500 silver and a prize of 200 becomes 700.
    for (DropItemVo& item : newest.items) item.count += item.itemDataId == rules::silver ? prize.silver : prize.prestige;
    newest.rewardAt = player.now();
}

void payPlaces(Game& game)
{
    // Walks the live list, so nothing called from here may add or remove places. The place is
    // raised before anyone is skipped: the server's own people are paid nothing but still take up
    // their ranks.
    for (int place = 0; const Id& id : placesOf(game)) {
        const auto prize = prizeOf(game, ++place);
        if (!prize || game.people().placeOf(id)) continue;
        if (const Player* player = game.find(id)) awardPrize(game.change(*player), *prize);
    }
}

const Service athleticsService([](ServiceTable& table) {
    table.serve(AthleticsService::athleticsInfoRequest, infoFor);
    table.serve(AthleticsService::challengeRequest, challenge);
    table.serve(AthleticsService::multiChallengeRequest, challengeOften);
    table.serve(AthleticsService::exchangeRequest, exchange);
    table.at(settlement, payPlaces);

    table.example("middle", standAmongEquals);
    table.example("rich", standAmongEquals);
});

}  // namespace

// For an id that isn't listed the search ends at the end of the list, and the result is its size
// plus one; placeOf relies on that to spot newcomers.
int arenaPlaceOf(const Player& player)
{
    const auto& places = placesOf(player.game);
    return int(std::ranges::find(places, player.info.id) - places.begin()) + 1;
}

void standAbove(Player& player, Player& rival)
{
    // Both are looked up before the swap, as either call may append to the list.
    const int own = placeOf(player), his = placeOf(rival);
    auto& places = placesOf(player.game);
    // Puts the rival one step above the player and sends whoever stood there to the rival's old
    // place: for a player at 200 that is place 190, index 189. At place 1 nothing is above, and
    // max keeps the index at 0.
    std::swap(places[std::size_t(std::max(0, own - stepFrom(own) - 1))], places[std::size_t(his - 1)]);
}

}  // namespace server
