#include <algorithm>

#include "game/data/ArenaTables.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "protocol/services/athletics.h"
#include "protocol/services/fight.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/item.h"
#include "protocol/services/mail.h"
#include "protocol/services/snatch.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;

class DuelsTest : public ServerTest {
protected:
    void SetUp() override
    {
        now = at(12);
        client.login(server.loginToken("tester", "middle"));
    }
    AthleticsInfoVo arena() { return client.ask(AthleticsService::athleticsInfoRequest()); }
    int ownPlace(const AthleticsInfoVo& info)
    {
        const Id own = client.last<PlayerNotify>().player.id;
        const auto entry = std::ranges::find(info.athleticsRivals, own, &AthleticsRivalVo::id);
        return entry == info.athleticsRivals.end() ? 0 : entry->rank;
    }
    int countOf(int packType, int itemId)
    {
        int sum = 0;
        for (const auto& item : client.ask(ItemService::getPackRequest(packType)).items) sum += item->itemId == itemId ? item->count : 0;
        return sum;
    }
    std::vector<RewardVo> prizes()
    {
        client.listen();
        auto waiting = client.ask(RewardService::getRewardsRequest()).rewards;
        std::erase_if(waiting, [](const RewardVo& reward) { return reward.type != Const::RewardVo_TYPE_ATHLETICS_DAILY; });
        return waiting;
    }
    int fragments(int itemId) { return countOf(Const::GridPackVo_PACK_TYPE_PET_DEBRIS, itemId); }

    TestClient client{server};
};

TEST_F(DuelsTest, WhoBeatsSomebodyAboveTakesHisPlace)
{
    AthleticsInfoVo info = arena();
    ASSERT_EQ(info.athleticsRivals.size(), 12u);
    EXPECT_EQ(info.countDown, 10 * hour);
    int own = ownPlace(info);
    EXPECT_EQ(info.athleticsRivals[8].rank, own) << "eight above, the rest below";
    EXPECT_EQ(client.refusal(AthleticsService::challengeRequest(own)), 31002);
    EXPECT_EQ(client.refusal(AthleticsService::challengeRequest(1)), 31001) << "the list has not shown him";

    bool won = false, lost = false;
    for (int fight = 0; fight < 60 && !(won && lost); ++fight) {
        server.command("set energy 20");
        info = arena();
        own = ownPlace(info);
        const int rival = info.athleticsRivals[own > 8 ? 7 : 0].rank;
        client.heard();
        const AthleticsPrizeVo prize = client.ask(AthleticsService::challengeRequest(rival));
        const auto told = client.heard();
        EXPECT_EQ(std::ranges::count(told, "PlayerExpNotify"), 0) << "the answer brings it";
        const bool victory = !prize.prizes.empty();
        (victory ? won : lost) = true;
        EXPECT_EQ(std::tuple(prize.prestige, prize.silver, prize.exp),
            (victory ? std::tuple(10, 20 * prize.playerLevel, 5 * prize.playerLevel)
                     : std::tuple(5, 10 * prize.playerLevel, 5 * prize.playerLevel / 2)));
        EXPECT_EQ(ownPlace(arena()), victory ? rival : own);
    }
    EXPECT_TRUE(won && lost);

    server.command("set energy " + std::to_string(4 * rules::duelEnergy - 1));
    server.command("set prestige 100");
    info = arena();
    const AthleticsMultiResultVo many = client.ask(AthleticsService::multiChallengeRequest(info.athleticsRivals.back().rank, 5));
    EXPECT_EQ(many.times, 3) << "as many as the energy pays for";
    EXPECT_EQ(many.prestige, 10);
    server.command("set exp 0");
    client.listen();
    EXPECT_EQ(client.last<PlayerNotify>().player.prestige, 130);
    EXPECT_EQ(client.refusal(AthleticsService::multiChallengeRequest(info.athleticsRivals.back().rank, 5)), 10008);
    EXPECT_EQ(client.refusal(AthleticsService::multiChallengeRequest(info.athleticsRivals.front().rank, 5)), 10000) << "only below";
}

TEST_F(DuelsTest, WhoeverLosesHisPlaceIsTold)
{
    client.login(server.loginToken("below", "rich"));
    TestClient above(server);
    above.login(server.loginToken("above", "rich"));
    above.heard();
    for (bool won = false; !won;) {
        server.command("set energy 20");
        const int own = ownPlace(arena());
        won = !client.ask(AthleticsService::challengeRequest(own - 1)).prizes.empty();
    }
    above.listen();
    EXPECT_EQ(std::ranges::count(above.heard(), "NewMailNotify"), 1);
}

TEST_F(DuelsTest, PlacesArePaidInTheEvening)
{
    const AthleticsInfoVo info = arena();
    const auto prize = info.athleticsRivals[8].relativePrizeVo;
    client.heard();
    now = at(22) + minute;
    client.listen();
    EXPECT_EQ(std::ranges::count(client.heard(), "NewRewardNotify"), 1);
    const auto rewards = client.ask(RewardService::getRewardsRequest()).rewards;
    ASSERT_EQ(rewards.size(), 1u);
    EXPECT_EQ(rewards[0].type, Const::RewardVo_TYPE_ATHLETICS_DAILY);
    EXPECT_EQ(rewards[0].items[0].count, prize.prestige);
    EXPECT_EQ(arena().countDown, day - minute);
}

TEST_F(DuelsTest, TheEveningsPrestigeIsDoubledWhileThatIsOnOffer)
{
    std::vector<std::int64_t> shown, paid;
    for (const char* activity : {"activity 3 off", "activity 3 on"}) {
        server.command(activity);
        shown.push_back(arena().athleticsRivals[8].relativePrizeVo.prestige);
        now += day;
        client.listen();
    }
    for (const RewardVo& prize : prizes()) paid.push_back(prize.items[0].count);
    EXPECT_EQ(paid, shown);
    EXPECT_EQ(shown[1], 2 * shown[0]);
}

TEST_F(DuelsTest, OfManyEveningsThirtyPrizesWaitAndHoldThemAll)
{
    server.command("activity 3 off");
    const auto prize = arena().athleticsRivals[8].relativePrizeVo;
    const auto silver = [&](const RewardVo& reward) { return int(reward.items[1].count / prize.silver); };
    now += 33 * day;
    auto waiting = prizes();
    ASSERT_EQ(waiting.size(), 30u);
    EXPECT_EQ(std::pair(silver(waiting[28]), silver(waiting[29])), std::pair(1, 4));
    EXPECT_EQ(waiting[29].items[0].count, 6 * prize.prestige) << "two of the four evenings were a weekend's";
    EXPECT_EQ(waiting[29].rewardAt, now - 14 * hour);

    client.ask(RewardService::getRequest(waiting[0].id));
    now += day;
    waiting = prizes();
    ASSERT_EQ(waiting.size(), 30u);
    EXPECT_EQ(std::pair(silver(waiting[28]), silver(waiting[29])), std::pair(4, 1)) << "there was room for a new one";
}

TEST_F(DuelsTest, PrestigeBuysUpToALimit)
{
    const auto exchange = [](int row, int count) { return AthleticsService::exchangeRequest(row, count); };
    server.command("set prestige 20000");
    EXPECT_EQ(client.refusal(exchange(1, 1)), 10013);
    EXPECT_EQ(client.refusal(exchange(6, 2)), 10017);
    EXPECT_EQ(client.refusal(exchange(99, 1)), 50004);
    EXPECT_EQ(client.refusal(exchange(9, -1)), 50004);
    EXPECT_EQ(client.refusal(exchange(9, 4)), 31003) << "three a day";
    EXPECT_EQ(client.ask(exchange(9, 3)).size(), 1u);
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value, 20'000 - 3 * DataCache::getAthleticsExchangeData(9)->needPrestige);
    EXPECT_EQ(client.refusal(exchange(9, 1)), 31003);
    now += day;
    client.listen();
    EXPECT_EQ(client.refusal(exchange(9, 1)), 0);
}

TEST_F(DuelsTest, ABeginnerCompletesHisFirstTreasureInTwoRaids)
{
    client.login(server.loginToken("beginner", "new"));
    server.command("set level 10");
    const auto overview = client.ask(SnatchService::getSnatchPetsRequest());
    const auto first = std::ranges::min_element(overview.pets, {}, &SnatchPetVo::descNumber);
    EXPECT_EQ(first->petDataId, 3511);
    EXPECT_EQ(first->debrisItems[0].count, 1);
    EXPECT_EQ(client.refusal(ItemService::petCompoundRequest(3511)), 20011);

    for (int fragment : {35112, 35113}) {
        const auto targets = client.ask(SnatchService::refreshTargetsRequest(fragment));
        ASSERT_EQ(targets.size(), 8u);
        EXPECT_EQ(client.refusal(SnatchService::snatchRequest(targets[0].id, 35111)), 10000) << "not what the list was made for";
        EXPECT_EQ(client.refusal(SnatchService::snatchRequest(1, fragment)), 10000) << "nobody on the list";
        const auto raid = client.ask(SnatchService::snatchRequest(targets[2].id, fragment));
        EXPECT_EQ(raid.firstSnatch, fragment == 35112);
        EXPECT_EQ(raid.fight.has_value(), raid.firstSnatch);
        EXPECT_EQ(raid.petDebrisDataId, fragment);
        EXPECT_EQ(raid.dropItems.size(), 3u);
    }
    EXPECT_EQ(client.ask(ItemService::petCompoundRequest(3511)).itemId, 3511);
    EXPECT_EQ(countOf(Const::GridPackVo_PACK_TYPE_PET, 3511), 1);
    EXPECT_EQ(fragments(35111), 0);
}

TEST_F(DuelsTest, AFragmentIsTakenFromItsOwnerUnlessHeHasATruce)
{
    constexpr int fragment = 36091;
    client.ask(ItemService::petCompoundRequest(3609));
    ASSERT_EQ(fragments(fragment), 0);
    TestClient owner(server);
    owner.login(server.loginToken("owner", "middle"));
    const Id his = owner.last<PlayerNotify>().player.id;
    const auto offered = [&] {
        const auto targets = client.ask(SnatchService::refreshTargetsRequest(fragment));
        return std::ranges::count_if(targets, [&](const SnatchPlayerVo& target) { return !target.robot; });
    };
    now = at(rules::safeUntil - 1) + day;
    EXPECT_EQ(offered(), 0) << "players are safe in the morning";
    now = at(12) + day;
    EXPECT_EQ(offered(), 2) << "he and the ready-made one";

    EXPECT_EQ(owner.ask(SnatchService::noFightRequest(Const::SnatchPlayerVo_NO_FIGHT_CONSUME_TYPE_GOLD)), rules::truceHours * hour);
    EXPECT_EQ(owner.refusal(SnatchService::noFightRequest(Const::SnatchPlayerVo_NO_FIGHT_CONSUME_TYPE_PROPS)), 20012);
    EXPECT_EQ(client.refusal(SnatchService::snatchRequest(his, fragment)), 31005);
    EXPECT_EQ(offered(), 1);
    now += rules::truceHours * hour;
    EXPECT_EQ(offered(), 2);

    client.ask(SnatchService::noFightRequest(Const::SnatchPlayerVo_NO_FIGHT_CONSUME_TYPE_GOLD));
    owner.heard();
    for (int raid = 0; raid < 100 && fragments(fragment) == 0; ++raid) {
        server.command("set energy 20");
        client.ask(SnatchService::snatchRequest(his, fragment));
        EXPECT_EQ(client.ask(SnatchService::getSnatchPetsRequest()).noFightCd, 0) << "the own truce is over";
    }
    owner.listen();
    EXPECT_EQ(std::ranges::count(owner.heard(), "NewMailNotify"), 1);
    EXPECT_EQ(fragments(fragment), 1);
    for (const auto& item : owner.ask(ItemService::getPackRequest(Const::GridPackVo_PACK_TYPE_PET_DEBRIS)).items) EXPECT_NE(item->itemId, fragment);
    EXPECT_EQ(client.refusal(SnatchService::snatchRequest(his, fragment)), 31004);
}

TEST_F(DuelsTest, TenRaidsEndWithTheFragment)
{
    constexpr int fragment = 36091;
    client.ask(ItemService::petCompoundRequest(3609));
    const auto targets = client.ask(SnatchService::refreshTargetsRequest(fragment));
    const auto robot = std::ranges::find(targets, true, &SnatchPlayerVo::robot);
    EXPECT_EQ(client.refusal(SnatchService::snatchMultiTimesRequest(robot->id, fragment)), 10013);
    server.command("set level " + std::to_string(rules::manyRaidsLevel));
    server.command("set energy 100");
    SnatchMultiResultVo result;
    for (int series = 0; series < 10 && !result.petDebrisDataId; ++series)
        result = client.ask(SnatchService::snatchMultiTimesRequest(robot->id, fragment));
    EXPECT_EQ(result.petDebrisDataId, fragment);
    EXPECT_LT(result.rewards.size(), 10u);
    EXPECT_EQ(fragments(fragment), 1);
}
