/*
 * Spends a simulated player's day on the side activities of the game, by requests to its services.
 * Two entry points choose by his level, and the second also by his habits, which helpers run and
 * in what order. A helper typically reads the current state, picks a target, sends a request and
 * goes round again until a request fails or nothing is left to pick. The arena and the raids draw
 * on the same energy, so the order of the calls decides how it is shared.
 */
#include <fmt/format.h>

#include "game/data/ArenaTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Limits.h"
#include "game/rules/Treasures.h"
#include "protocol/game_model_const.h"
#include "protocol/services/adventure.h"
#include "protocol/services/athletics.h"
#include "protocol/services/expedition.h"
#include "protocol/services/feast.h"
#include "protocol/services/friend.h"
#include "protocol/services/guild.h"
#include "protocol/services/home.h"
#include "protocol/services/interval.h"
#include "protocol/services/item.h"
#include "protocol/services/snatch.h"
#include "protocol/services/trial.h"
#include "server/arena.h"
#include "server/fights.h"
#include "server/month/habits.h"
#include "server/story.h"

namespace month {

using namespace server;
using namespace protocol;
using Const = GameModelConst;

namespace {

// Each pass feeds the hero in the main slots with the lowest friendlyLevel; on a tie the first one
// found stays. Guests and food are looked up anew every time, since the feeding before may have
// changed both.
void feedAll(Gamer& me)
{
    for (;;) {
        const auto feast = me.answerTo(FeastService::getFeastHeroListRequest());
        const PackItemPtr* food = nullptr;
        const auto& props = me.bag().pack(Const::GridPackVo_PACK_TYPE_PROPS).items;
        // The search does not stop at a match, so the last fitting item of the pack is the one
        // used.
        for (const PackItemPtr& item : props)
            if (DataCache::getItemData(item->itemId)->props().logicId == Const::PropsData_PROPS_LOGIC_ID_FEAST) food = &item;
        if (!feast || !food) return;
        const FeastHeroVo* guest = nullptr;
        for (const FeastHeroVo& hero : feast->feastHeroListVo)
            for (int slot = 1; slot <= mainSlots; ++slot)
                if (const PlayerHeroPtr own = me.heroes().inSlot(slot); own && own->heroId == hero.heroId)
                    if (!guest || hero.friendlyLevel < guest->friendlyLevel) guest = &hero;
        if (!guest || !me.does(FeastService::upgradeFeastHeroRequest(guest->heroId, (*food)->id))) return;
    }
}

// Without the list of friends nothing further is sent, not even the closing request for energy.
void meetFriends(Gamer& me)
{
    const auto known = me.answerTo(FriendService::getFriendsRequest());
    if (!known) return;
    for (const FriendVo& each : known->friends)
        if (!each.giveEnergy) me.does(FriendService::giveEnergyRequest(each.friendPlayerId));
    // With 59 friends he applies to everybody recommended; from 60 on he does not even ask for
    // recommendations.
    if (known->friends.size() < 60)
        if (const auto others = me.answerTo(FriendService::recommendFriendsRequest()))
            for (const FriendVo& other : others->friends) me.does(FriendService::applyFriendRequest(other.friendPlayerId));
    me.does(FriendService::getEnergysAndGiveRequest());
}

void travel(Gamer& me)
{
    // Goes before the reading of the state, so that the walk starts from the stage that holds
    // after a reset. If it is refused, he goes on from where he stands: at expeditionLevel 4 he
    // fights 4, opens box 4, then fights 5.
    me.does(ExpeditionService::resetRequest());
    auto road = me.answerTo(ExpeditionService::getExpeditionRequest());
    for (int stage = road ? road->expeditionLevel : 1; stage <= rules::expeditionStages; ++stage)
        if (!me.does(ExpeditionService::challengeRequest(stage)) || !me.does(ExpeditionService::openBoxRequest(stage))) break;
    // Read again because the walk has changed the state. The last entry of each offer is taken, so
    // no offer may be empty.
    road = me.answerTo(ExpeditionService::getExpeditionRequest());
    if (!road) return;
    for (const std::vector<int>& offer : road->stageVo.allStages) me.does(ExpeditionService::exchangeRequest(offer.back()));
}

void garden(Gamer& me)
{
    // The number of selects left comes from the server after each lighting, so nothing is counted
    // here. While any are left there must be at least one plant, since the first one stands in
    // when none is matching.
    for (auto home = me.answerTo(HomeService::getHomeRequest()); home && home->selects > 0; home = me.answerTo(HomeService::getHomeRequest())) {
        const auto wished = std::ranges::find_if(home->plants, [](const PlantVo& plant) { return plant.matching; });
        const PlantVo& plant = wished == home->plants.end() ? home->plants.front() : *wished;
        if (!me.does(HomeService::lightRequest(plant.id))) break;
    }
    // Asked for even if the loop broke off or the home could not be read.
    me.does(HomeService::prizeRequest());
}

/// Of whatever has the fewest bonuses yet; he keeps what is better than before.
void refine(Gamer& me)
{
    constexpr int times = 5, keep = 0, drop = 1;
    // A cap of twenty rounds, as a large store of stones or silver would otherwise keep this going
    // for long.
    for (int most = 20; most > 0; --most) {
        // Stones are used while a full batch of five is there; with four or fewer he pays silver,
        // and stops once that is below silverToSpare.
        const bool stones = me.bag().count(Const::EquipRefinedVo_REFINED_STONE_ID) >= times;
        if (!stones && me.info().silver < silverToSpare) return;
        const EquipExtensionVo* least = nullptr;
        // A piece without enhanceEffects counts as 0, so it comes before any with a positive sum.
        const auto bonus = [](const EquipExtensionVo& piece) {
            double sum = 0;
            for (const EffectVo& each : piece.enhanceEffects.value_or(std::vector<EffectVo>{})) sum += each.value;
            return sum;
        };
        for (int slot = 1; slot <= mainSlots; ++slot)
            if (const PlayerHeroPtr hero = me.heroes().inSlot(slot))
                for (const PackItemPtr& item : hero->carry.items)
                    if (const auto* piece = item ? std::get_if<EquipExtensionVo>(&item->extension) : nullptr)
                        if (!least || bonus(*piece) < bonus(*least)) least = piece;
        if (!least) return;
        // Taken out before the request, because least points into a carried item that the refining
        // may alter, and the id is needed once more afterwards.
        const Id id = least->id;
        const auto result = me.answerTo(ItemService::equipRefinedRequest(
            id, stones ? Const::EquipRefinedVo_ORDINARY_REFINED_TYPE : Const::EquipRefinedVo_SILVER_REFINED_TYPE, times));
        if (!result) return;
        // The changes are weighed as one sum: +6 and -4 make 2 and are kept, +3 and -3 make 0 and
        // are dropped.
        double change = 0;
        for (const RefinedAttrVo& each : result->refinedAttrs) change += each.changeValue;
        me.does(ItemService::replaceRefinedRequest(id, change > 0 ? keep : drop));
    }
}

/// Each day from below, as far as he has been by a sweep; then on until he is beaten.
void climb(Gamer& me)
{
    // A reset and a sweep that both succeed are enough for this call; if either is refused, he
    // fights floor by floor.
    if (me.does(TrialService::resetRequest()) && me.does(TrialService::sweepRequest())) return;
    for (int floor = 0;;) {
        const auto tower = me.answerTo(TrialService::getTrialInfoRequest());
        // The exchange stores the new floor and hands back the one of the pass before. Floors 7
        // and then 8 go on; 8 and then 8 mean that the last fight gained nothing, which ends the
        // climb.
        if (!tower || tower->currentFloor == std::exchange(floor, tower->currentFloor)) return;
        if (!me.does(TrialService::challengeRequest(floor))) return;
        settleFight(me);
        me.does(TrialService::challengeResultRequest());
    }
}

/// The hardest that he can win.
void fightElite(Gamer& me)
{
    // A copy of the list, so that the iterators stay valid whatever the fights do to the player's
    // own state.
    const auto chapters = me.player().state<Adventure>().eliteChapters;
    for (auto chapter = chapters.rbegin(); chapter != chapters.rend(); ++chapter)
        while (me.does(AdventureService::eliteFightRequest((*chapter)->sections.front()->sectionDataId))) {
            // The reward request follows a lost fight too; a loss then leads on to the chapter
            // before.
            const bool won = settleFight(me);
            me.does(AdventureService::fightRewardRequest());
            if (!won) break;
        }
}

/// Those of the activities: the hardest of each kind that he can win.
void fightInterval(Gamer& me)
{
    // Two series of six sections, 4006 to 4011 and 4012 to 4017, each tried from its highest
    // number down.
    for (const int first : {4006, 4012})
        for (int section = first + 5; section >= first; --section)
            while (me.does(IntervalService::fightRequest(section))) {
                const bool won = settleFight(me);
                me.does(IntervalService::fightRewardRequest());
                if (!won) break;
            }
}

/// Colts for whoever advances with them, a book and a mount for everybody, then food for these, and rarer ones of which he has found a part.
int treasureToRaid(const Gamer& me)
{
    constexpr int coltsNeeded = 4, advancesWithColts = 4;
    // The colt he has fewest of. Once even this one reaches four, he has enough of each kind and
    // the search moves on.
    const int colt = std::ranges::min(colts, {}, [&](int each) { return me.bag().count(each); });
    // Slot 1 is left out: its hero never calls for colts.
    for (int slot = 2; slot <= mainSlots; ++slot)
        if (const PlayerHeroPtr hero = me.heroes().inSlot(slot); hero && hero->advanceLevel < advancesWithColts && me.bag().count(colt) < coltsNeeded)
            return colt;
    // Place 4 is checked in all slots before place 5. An empty place or a rarity below blue is
    // reason enough to raid for that treasure.
    for (const auto& [place, treasure] : {std::pair(4U, 3510), std::pair(5U, 3611)})
        for (int slot = 1; slot <= mainSlots; ++slot)
            if (const PlayerHeroPtr hero = me.heroes().inSlot(slot)) {
                const PackItemPtr& worn = hero->carry.items[place];
                if (!worn || DataCache::getItemData(worn->itemId)->rarity() < Const::ItemData_RARITY_BLUE) return treasure;
            }
    const auto& parts = me.bag().pack(Const::GridPackVo_PACK_TYPE_PET_DEBRIS).items;
    const auto rare = std::ranges::find_if(
        parts, [](const PackItemPtr& part) { return DataCache::getItemData(part->itemId)->rarity() == Const::ItemData_RARITY_PURPLE; });
    // A purple part decides on every third day only. On day 9 he goes for its treasure, or for
    // 3515 if he has no such part; on day 8 it is 3615 either way.
    if (rare != parts.end() && me.today % 3 == 0) return DataCache::getItemData((*rare)->itemId)->debris().petDataId;
    return me.today % 2 ? 3515 : 3615;
}

void raid(Gamer& me)
{
    me.does(SnatchService::getSnatchPetsRequest());
    while (me.info().energy >= rules::duelEnergy) {
        const int treasure = treasureToRaid(me);
        // Part ids are the treasure's id with a digit appended. For 3510, holding 35101 and 35102
        // leads to 35103; the walk stops at the last id that has item data, even if he owns that
        // part as well.
        int missing = treasure * 10 + 1;
        while (me.bag().count(missing) && DataCache::getItemData(missing + 1)) ++missing;
        const auto targets = me.answerTo(SnatchService::refreshTargetsRequest(missing));
        if (!targets || targets->empty() || !me.does(SnatchService::snatchRequest(targets->front().id, missing))) return;
        // Tried after each successful snatch; while it fails, the loop goes for the next part.
        if (!me.does(ItemService::petCompoundRequest(treasure))) continue;
        // Comes before the next choice, because treasureToRaid looks at what the heroes carry.
        for (int slot = 1; slot <= mainSlots; ++slot) me.does(FormationService::equipOneKeyRequest(slot));
    }
}

/// Treasures that nobody carries make those stronger that somebody does, by turns.
void feedTreasures(Gamer& me)
{
    for (const int place : {4, 5}) {
        std::string food;
        // The count rises only for items that pass as food, so others in the pack do not use up
        // the limit. The ids are joined with a comma after each, as in "12,15,".
        for (int count = 0; const PackItemPtr& item : me.bag().pack(Const::GridPackVo_PACK_TYPE_PET).items)
            if (rules::feeds(*item, place + 1) && count++ < rules::mostMaterials) food += fmt::format("{},", int(item->id));
        // The carried treasure of lowest level at this place, colts excepted; it stays empty if
        // there is none, and then nothing is fed.
        PackItemPtr least;
        for (int slot = 1; slot <= mainSlots; ++slot)
            if (const PlayerHeroPtr hero = me.heroes().inSlot(slot))
                if (const PackItemPtr& worn = hero->carry.items[std::size_t(place)]; worn && !std::ranges::count(colts, worn->itemId))
                    if (!least || worn->extension->level < least->extension->level) least = worn;
        if (least && !food.empty()) me.does(ItemService::petUpgradeRequest(least->extension->id, food));
    }
}

/// Half of his energy: whoever stands next above him, until he is beaten, then those below for their chests.
void rise(Gamer& me)
{
    // Fixed at the start and rounded down: from 31 energy, 15 are kept for what comes later.
    const int kept = me.info().energy / 2;
    for (bool won = true; won && me.info().energy > kept;) {
        const auto arena = me.answerTo(AthleticsService::athleticsInfoRequest());
        if (!arena) return;
        const int own = arenaPlaceOf(me.player());
        // A smaller rank is better, so the nearest rival above has the largest rank still under
        // his own: at 50, with rivals at 44, 47 and 53, it is 47. Zero means nobody is above and
        // ends the loop.
        int above = 0;
        for (const AthleticsRivalVo& rival : arena->athleticsRivals)
            if (rival.rank < own) above = std::max(above, rival.rank);
        // An accepted challenge is not yet a victory; what counts is whether his place has
        // improved.
        won = above && me.does(AthleticsService::challengeRequest(above)) && arenaPlaceOf(me.player()) < own;
    }
    const auto arena = me.answerTo(AthleticsService::athleticsInfoRequest());
    const int below = arena ? arena->athleticsRivals.back().rank : 0;
    // One fight per request, so that the energy is compared with the reserve before each.
    while (me.info().energy > kept && me.does(AthleticsService::multiChallengeRequest(below, 1))) {}
}

/// Prestige for one kind of thing, or for all in their order: the best come first.
void exchange(Gamer& me, int wanted = 0)
{
    // Each row is bought until it is refused, so earlier rows have first claim on the prestige. A
    // wanted of 0 lets all rows through.
    for (const AthleticsExchangeData& row : DataCache::getDataList<AthleticsExchangeData>())
        while ((!wanted || row.itemId == wanted) && me.does(AthleticsService::exchangeRequest(row.id, 1))) {}
}

/// A guild, its gifts and its inn: what he donates buys him stamina.
void serveGuild(Gamer& me)
{
    constexpr int silverDonation = 3, staminaInInn = 9;
    // He applies to all guilds of the list, and the requests below go out whether or not one has
    // taken him in.
    if (me.info().guildId.none())
        if (const auto guilds = me.answerTo(GuildService::getGuildListRequest(1)))
            for (const GuildSummaryVo& guild : guilds->guildList) me.does(GuildService::applyJoinGuildRequest(guild.id));
    me.does(GuildService::saloonConstructionRequest(silverDonation));
    me.does(GuildService::templeKowtowRequest());
    me.does(GuildService::propsExchangeRequest(staminaInInn));
}

}  // namespace

void playWhereShown(Gamer& me)
{
    if (me.info().level >= 14) {
        // Ahead of raid, which would spend energy until too little for a duel is left; rise stops
        // at half.
        rise(me);
        climb(me);
        // Here just the rows with a limit in allLimitTimes are bought, once each per call.
        for (const AthleticsExchangeData& row : DataCache::getDataList<AthleticsExchangeData>())
            if (row.allLimitTimes) me.does(AthleticsService::exchangeRequest(row.id, 1));
    }
    if (me.info().level >= 10) raid(me), fightElite(me);
    if (me.info().level >= 17) rule(me), feedAll(me);
    if (me.info().level >= 14) meetFriends(me);
    if (me.info().level >= 25) fightInterval(me);
    // After the raids, so that treasures won there can serve as food.
    feedTreasures(me);
}

void playElsewhere(Gamer& me)
{
    if (me.plays(tower) && me.info().level >= 19) climb(me);
    if (me.plays(arena) && me.info().level >= 14) {
        rise(me);
        // Stones to refine with, and pills when they run short; then whatever is left.
        constexpr int fewPills = 500;
        // The stones come first because refine, further down, uses them up.
        exchange(me, Const::EquipRefinedVo_REFINED_STONE_ID);
        // The threshold only decides whether pills are bought; once begun, buying goes on until it
        // is refused.
        if (me.bag().count(advancePill) < fewPills) exchange(me, advancePill);
        exchange(me);
    }
    if (me.info().level >= 10) raid(me);
    if (me.plays(dungeons) && me.info().level >= 25) fightInterval(me);
    if (me.plays(feast) && me.info().level >= 18) feedAll(me);
    if (me.plays(friends)) meetFriends(me);
    if (me.info().level >= 28) travel(me);
    if (me.info().level >= 33) garden(me);
    feedTreasures(me);
    refine(me);
    // Left until treasures and equipment have been improved, so that he fights with the better
    // ones.
    fightElite(me);
    if (me.info().level >= rules::guildLevel) serveGuild(me);
}

}  // namespace month
