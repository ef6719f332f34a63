#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "protocol/services/expedition.h"
#include "protocol/services/fight.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/qiu.h"
#include "protocol/services/trial.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;

namespace {

class ChallengesTest : public ServerTest {
protected:
    void play(const char* likeness) { client.login(server.loginToken("tester", likeness)); }
    void say(const std::string& line) { server.command(line); }

    TestClient client{server};
};

TEST_F(ChallengesTest, ASweepHoldsAllAttemptsAndEachFloorUsesOneUpAndIsAwarded)
{
    using Tower = TrialService;
    play("rich");
    TrialInfoVo tower = client.ask(Tower::sweepRequest());
    EXPECT_EQ(std::tuple(tower.currentFloor, tower.maxFloor, tower.challengeTimes, tower.sweepStatus), std::tuple(1, 45, 0, 1));
    EXPECT_EQ(std::pair(tower.countDown, tower.recoverCountDown), std::pair(45 * 2 * minute, 46 * 2 * minute)) << "it leaves no attempts";
    EXPECT_EQ(client.refusal(Tower::challengeRequest(1)), 30013);
    EXPECT_EQ(client.refusal(Tower::resetRequest()), 30013);

    now += 11 * minute;
    EXPECT_EQ(client.ask(Tower::getTrialInfoRequest()).currentFloor, 6);
    tower = client.ask(Tower::cancelSweepRequest());
    EXPECT_EQ(std::tuple(tower.currentFloor, tower.challengeTimes, tower.sweepStatus, tower.recoverCountDown), std::tuple(6, 15, 0, 2 * minute));
    const auto rewards = client.ask(RewardService::getRewardsRequest()).rewards;
    EXPECT_EQ(rewards.back().type, Const::RewardVo_TYPE_CLIMB_TOWER);
    EXPECT_EQ(rewards.back().items.front().count, 300 + 600 + 900 + 1200 + 3000 + 10'000) << "five floors and a chest";

    client.ask(Tower::sweepRequest());
    now += day;
    tower = client.ask(Tower::getTrialInfoRequest());
    EXPECT_EQ(std::tuple(tower.currentFloor, tower.sweepStatus), std::tuple(46, 0));
    EXPECT_EQ(client.refusal(Tower::sweepRequest()), 30008) << "nothing above has been passed";
}

TEST_F(ChallengesTest, TheTowerIsClimbedFloorByFloorAndResetAFewTimesADay)
{
    using Tower = TrialService;
    play("middle");
    client.ask(Tower::resetRequest());
    EXPECT_EQ(client.ask(Tower::sweepRequest()).recoverCountDown, 4 * 2 * minute) << "sixteen attempts are left then";
    now += hour;
    EXPECT_EQ(client.refusal(Tower::challengeRequest(4)), 30011);
    EXPECT_EQ(client.refusal(Tower::challengeRequest(6)), 30011);
    client.ask(Tower::challengeRequest(5));
    EXPECT_EQ(client.ask(Tower::getTrialInfoRequest()).challengeTimes, 19);
    say("reach 6080");
    EXPECT_EQ(client.ask(Tower::getTrialInfoRequest()).hasNextFloor, 1);
    EXPECT_EQ(client.refusal(Tower::challengeRequest(81)), 30001);
    for (int left = client.ask(Tower::getTrialInfoRequest()).surplusResetTimes; left > 0; --left)
        EXPECT_EQ(client.ask(Tower::resetRequest()).surplusResetTimes, left - 1);
    EXPECT_EQ(client.refusal(Tower::resetRequest()), 30012);
    const auto ranks = client.ask(Tower::trialRankRequest());
    EXPECT_EQ(std::tuple(ranks[0].maxFloor, ranks[0].rank), std::tuple(80, 1));
}

TEST_F(ChallengesTest, TheBossIsThereForAQuarterOfAnHourAndEachAttackNeedsRest)
{
    using Boss = QiuService;
    play("rich");
    say("clock Sun 21:14");
    EXPECT_FALSE(client.ask(Boss::getQiuRequest()).open);
    EXPECT_EQ(client.refusal(Boss::fightRequest(false)), 30014);
    EXPECT_EQ(client.ask(Boss::joinRequest()).qiuEndCd, 0);
    now += minute;
    client.listen();
    EXPECT_TRUE(client.last<QiuStatusNotify>().started);
    EXPECT_EQ(client.ask(Boss::joinRequest()).qiuEndCd, 15 * minute);

    const auto hit = client.ask(Boss::fightRequest(false));
    EXPECT_GT(hit.damage, 0);
    EXPECT_EQ(client.refusal(Boss::fightRequest(true)), 30016);
    say("set gold " + std::to_string(rules::bossRevivalPrice(0) + rules::bossRevivalPrice(1) - 1));
    EXPECT_TRUE(client.ask(Boss::reviveRequest()).success);
    EXPECT_FALSE(client.ask(Boss::fightRequest(true)).fightVo);
    EXPECT_EQ(client.refusal(Boss::reviveRequest()), 10005) << "one is missing for the second one";
    now += 45'000;
    client.ask(Boss::fightRequest(true));

    say("set gold " + std::to_string(rules::inspirationPrice));
    EXPECT_DOUBLE_EQ(client.ask(Boss::inspireRequest(Const::QiuInspireVo_TYPE_GOLD)).attackRate, 0.1);
    client.ask(Boss::inspireRequest(Const::QiuInspireVo_TYPE_SILVER));
    EXPECT_EQ(client.refusal(Boss::inspireRequest(Const::QiuInspireVo_TYPE_SILVER)), 10011);
}

TEST_F(ChallengesTest, WhoHasFoughtTheBossIsRewardedAlsoWhenHeIsAway)
{
    TestClient other{server};
    play("rich");
    other.login(server.loginToken("other", "middle"));
    say("clock Sun 21:15");
    const std::int64_t damage = client.ask(QiuService::fightRequest(true)).damage;
    for (int attack = 0; attack < 20; ++attack) now += 4000, other.listen();
    const auto ranks = other.ask(QiuService::getHurtARankRequest());
    EXPECT_GT(ranks.size(), 3) << "others attack, too";
    EXPECT_EQ(ranks[0].name, "tester");
    EXPECT_EQ(ranks[0].damage, damage);
    EXPECT_LE(client.ask(QiuService::joinRequest()).hp, 3'000'000 - damage);

    now += 15 * minute;
    client.listen();
    const QiuStatusNotify end = client.last<QiuStatusNotify>();
    ASSERT_TRUE(!end.started && end.qiuEndVo);
    EXPECT_EQ(std::tuple(end.qiuEndVo->ranking, end.qiuEndVo->silver, end.qiuEndVo->prestige), std::tuple(1, 400'000, 1000));
    EXPECT_EQ(client.ask(RewardService::getRewardsRequest()).rewards.back().type, Const::RewardVo_TYPE_QIU_RANKING);
    other.listen();
    EXPECT_FALSE(other.last<QiuStatusNotify>().qiuEndVo) << "he has only watched";
}

TEST_F(ChallengesTest, AnExpeditionGoesOnFromRivalToRival)
{
    using Journey = ExpeditionService;
    play("rich");  // four stages won, two chests opened
    EXPECT_EQ(client.refusal(Journey::challengeRequest(6)), 30011);
    const auto stage = [this] { return client.ask(Journey::getExpeditionRequest()).expeditionLevel; };
    for (int attempt = 0; attempt < 20 && stage() == 5; ++attempt) client.ask(Journey::challengeRequest(5));
    EXPECT_EQ(stage(), 6);
    EXPECT_EQ(client.refusal(Journey::openBoxRequest(6)), 30005);
    EXPECT_EQ(client.refusal(Journey::openBoxRequest(2)), 30006);

    const auto cards = [](const DropItemsVo& spoils) {
        int sum = 0;
        for (const DropItemVo& item : spoils.dropItems) sum += item.itemDataId == 10 ? item.count : 0;
        return sum;
    };
    EXPECT_EQ(cards(client.ask(Journey::openBoxRequest(3))), 150) << "100, and half as much for the VIP level";
    EXPECT_EQ(client.refusal(Journey::resetRequest()), 30019);
    for (int chest : {4, 5}) client.ask(Journey::openBoxRequest(chest));
    for (int left : {1, 0}) EXPECT_EQ(client.ask(Journey::resetRequest()).resetTimes, left);
    EXPECT_EQ(client.refusal(Journey::resetRequest()), 30012);
    EXPECT_EQ(stage(), 1);
}

TEST_F(ChallengesTest, ThePosthouseSellsEachOfferOnce)
{
    using Journey = ExpeditionService;
    play("middle");
    const ExpeditionStageVo offers = client.ask(Journey::getExpeditionRequest()).stageVo;
    ASSERT_EQ(offers.allStages.size(), 12u);
    const int first = offers.allStages[0][1];
    EXPECT_EQ(client.refusal(Journey::exchangeRequest(first)), 30017);
    say("give 10 320");
    EXPECT_EQ(client.ask(Journey::exchangeRequest(first)).stageRecords, std::vector{first});
    EXPECT_EQ(client.refusal(Journey::exchangeRequest(first)), 30018);
    EXPECT_TRUE(client.ask(Journey::refreshStageRequest()).stageRecords.empty());
    EXPECT_EQ(client.refusal(Journey::refreshStageRequest()), 30017);
    now += day;
    client.listen();
    client.last<StageRefreshNotify>();
}

}  // namespace
