#include <fmt/format.h>

#include "game/data/ArenaTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "protocol/services/adventure.h"
#include "protocol/services/athletics.h"
#include "protocol/services/expedition.h"
#include "protocol/services/feast.h"
#include "protocol/services/friend.h"
#include "protocol/services/home.h"
#include "protocol/services/interval.h"
#include "protocol/services/item.h"
#include "protocol/services/site.h"
#include "protocol/services/snatch.h"
#include "protocol/services/trial.h"
#include "protocol/services/war_soul.h"
#include "server/arena.h"
#include "server/fights.h"
#include "server/month/habits.h"
#include "server/story.h"

namespace month {

using namespace server;
using namespace protocol;
using Const = GameModelConst;

namespace {

void feedAll(Gamer& me)
{
    for (;;) {
        const auto feast = me.answerTo(FeastService::getFeastHeroListRequest());
        const PackItemPtr* food = nullptr;
        const auto& props = me.bag().pack(Const::GridPackVo_PACK_TYPE_PROPS).items;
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

void meetFriends(Gamer& me)
{
    const auto known = me.answerTo(FriendService::getFriendsRequest());
    if (!known) return;
    for (const FriendVo& each : known->friends)
        if (!each.giveEnergy) me.does(FriendService::giveEnergyRequest(each.friendPlayerId));
    if (known->friends.size() < 40)
        if (const auto others = me.answerTo(FriendService::recommendFriendsRequest()))
            for (const FriendVo& other : others->friends) me.does(FriendService::applyFriendRequest(other.friendPlayerId));
    me.does(FriendService::getEnergysAndGiveRequest());
}

void travel(Gamer& me)
{
    me.does(ExpeditionService::resetRequest());
    auto road = me.answerTo(ExpeditionService::getExpeditionRequest());
    for (int stage = road ? road->expeditionLevel : 1; stage <= rules::expeditionStages; ++stage)
        if (!me.does(ExpeditionService::challengeRequest(stage)) || !me.does(ExpeditionService::openBoxRequest(stage))) break;
    road = me.answerTo(ExpeditionService::getExpeditionRequest());
    if (!road) return;
    for (const std::vector<int>& offer : road->stageVo.allStages) me.does(ExpeditionService::exchangeRequest(offer.back()));
}

void garden(Gamer& me)
{
    for (auto home = me.answerTo(HomeService::getHomeRequest()); home && home->selects > 0; home = me.answerTo(HomeService::getHomeRequest())) {
        const auto wished = std::ranges::find_if(home->plants, [](const PlantVo& plant) { return plant.matching; });
        const PlantVo& plant = wished == home->plants.end() ? home->plants.front() : *wished;
        if (!me.does(HomeService::lightRequest(plant.id))) break;
    }
    me.does(HomeService::prizeRequest());
}

void huntStones(Gamer& me)
{
    me.does(WarSoulService::huntSoulRequest(1));
    for (int most = 5; most > 0 && me.info().silver > silverToSpare && me.does(WarSoulService::huntSoulRequest(10)); --most) {}
    for (int slot = 1; slot <= mainSlots; ++slot) me.does(FormationService::warSoulOneKeyRequest(slot));
    // Those that nobody wears feed the others, by turns.
    std::string rest;
    std::vector<PackItemPtr> worn;
    for (const PackItemPtr& stone : me.bag().pack(Const::GridPackVo_PACK_TYPE_WAR_SOUL).items)
        if (stone->extension->heroId.none()) rest += fmt::format("{},", int(stone->id));
        else worn.push_back(stone);
    if (!rest.empty() && !worn.empty()) me.does(WarSoulService::upgradeRequest(worn[std::size_t(me.today) % worn.size()]->extension->id, rest));
}

/// Of whatever has the fewest bonuses yet; he keeps what is better than before.
void refine(Gamer& me)
{
    constexpr int times = 5, keep = 0, drop = 1;
    for (int most = 20; most > 0; --most) {
        const bool stones = me.bag().count(Const::EquipRefinedVo_REFINED_STONE_ID) >= times;
        if (!stones && me.info().silver < silverToSpare) return;
        const EquipExtensionVo* least = nullptr;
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
        const Id id = least->id;
        const auto result = me.answerTo(ItemService::equipRefinedRequest(
            id, stones ? Const::EquipRefinedVo_ORDINARY_REFINED_TYPE : Const::EquipRefinedVo_SILVER_REFINED_TYPE, times));
        if (!result) return;
        double change = 0;
        for (const RefinedAttrVo& each : result->refinedAttrs) change += each.changeValue;
        me.does(ItemService::replaceRefinedRequest(id, change > 0 ? keep : drop));
    }
}

/// Each day from below, as far as he has been by a sweep; then on until he is beaten.
void climb(Gamer& me)
{
    if (me.does(TrialService::resetRequest()) && me.does(TrialService::sweepRequest())) return;
    for (;;) {
        const auto passed = me.player().state<WonPlaces>().sections;
        const int next = 1 + int(std::ranges::count_if(passed, [](int section) { return section > 6000 && section < 7000; }));
        if (!me.does(TrialService::challengeRequest(next))) return;
        settleFight(me);
        me.does(TrialService::challengeResultRequest());
        if (me.player().state<WonPlaces>().sections.size() == passed.size()) return;
    }
}

/// Half of the energy is for the arena, when he goes there.
void raid(Gamer& me)
{
    me.does(SnatchService::getSnatchPetsRequest());
    for (const std::int64_t keep = me.plays(arena) ? me.info().energy / 2 : 0; me.info().energy > keep + 1;) {
        const int colt = std::ranges::min(colts, {}, [&](int each) { return me.bag().count(each); });
        int rarest = colt * 10 + 1;
        while (me.bag().count(rarest) && rarest < colt * 10 + 3) ++rarest;
        const auto targets = me.answerTo(SnatchService::refreshTargetsRequest(rarest));
        if (!targets || targets->empty() || !me.does(SnatchService::snatchRequest(targets->front().id, rarest))) return;
        me.does(ItemService::petCompoundRequest(colt));
    }
}

/// Whoever stands next above him, until he is beaten; then those below, who give up without a fight.
void rise(Gamer& me)
{
    bool beaten = false;
    while (me.info().energy >= rules::duelEnergy) {
        const auto arena = me.answerTo(AthleticsService::athleticsInfoRequest());
        if (!arena) return;
        const int own = arenaPlaceOf(me.player());
        int above = 0, below = 0;
        for (const AthleticsRivalVo& rival : arena->athleticsRivals)
            (rival.rank < own ? above : below) = rival.rank < own ? std::max(above, rival.rank) : rival.rank;
        if (above && !beaten) beaten = !me.does(AthleticsService::challengeRequest(above)) || arenaPlaceOf(me.player()) == own;
        else if (!below || !me.does(AthleticsService::multiChallengeRequest(below, 5))) return;
    }
}

}  // namespace

void playElsewhere(Gamer& me)
{
    if (me.plays(tower) && me.info().level >= 19) climb(me);
    if (me.info().level >= 10) raid(me);
    if (me.plays(arena) && me.info().level >= 14) {
        rise(me);
        // Pills first.
        auto goods = DataCache::getDataList<AthleticsExchangeData>();
        std::ranges::stable_sort(goods, std::greater(), [](const auto& row) { return row.itemId == advancePill; });
        for (const AthleticsExchangeData& row : goods)
            while (me.does(AthleticsService::exchangeRequest(row.id, 1))) {}
    }
    if (me.plays(dungeons) && me.info().level >= 25)
        for (int first : {4006, 4012})
            for (int section = first + 5; section >= first; --section)
                while (me.does(IntervalService::fightRequest(section))) {
                    const bool won = settleFight(me);
                    me.does(IntervalService::fightRewardRequest());
                    if (!won) break;
                }
    if (me.plays(feast) && me.info().level >= 18) feedAll(me);
    if (me.plays(friends)) meetFriends(me);
    if (me.info().level >= 28) travel(me);
    if (me.info().level >= 33) garden(me);
    if (me.info().level >= 35) huntStones(me);
    refine(me);
    const auto chapters = me.player().state<Adventure>().eliteChapters;
    for (auto chapter = chapters.rbegin(); chapter != chapters.rend(); ++chapter)
        while (me.does(AdventureService::eliteFightRequest((*chapter)->sections.front()->sectionDataId))) {
            const bool won = settleFight(me);
            me.does(AdventureService::fightRewardRequest());
            if (!won) break;
        }
    for (int city = 1; city <= 8; ++city) {
        me.does(SiteService::attackRequest(city));
        me.does(SiteService::harvestRequest(city));
    }
}

}  // namespace month
