#include "game/data/ActivityTables.h"
#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/services/activite.h"
#include "protocol/services/daily_task.h"
#include "protocol/services/decompose.h"
#include "protocol/services/gift_bag.h"
#include "server/rules.h"
#include "server/task.h"
#include "test_client.h"

using namespace protocol;
using Asked = PlayerActiviteService;

namespace {

/// Somebody has done that.
struct Deed {
    static constexpr auto className = "Deed";
    std::string account;
    int task = 0, times = 0;
};
BOOST_DESCRIBE_STRUCT(Deed, (), (account, task, times))

const server::Service deeds([](server::ServiceTable& table) {
    table.receive<Deed>(
        [](server::Game& game, const Deed& deed) { game.change(*game.role(deed.account, 1)).did(server::Task(deed.task), deed.times); });
});

class ActivitiesTest : public ServerTest {
protected:
    using ServerTest::ServerTest;

    TestClient client{server};

    void play(const char* likeness = "new") { client.login(server.loginToken("tester", likeness)); }
    void run(int activity, const char* state = "on")
    {
        server.command("activity " + std::to_string(activity) + " " + state);
        now += 2000;
        client.listen();
    }
    void did(server::Task task, int times)
    {
        static int number = 0;
        server.inbox().post("deed " + std::to_string(++number), Deed{"tester", int(task), times});
        client.listen();
    }
    /// That wait from this activity.
    int awards(const std::string& name)
    {
        return int(std::ranges::count(client.ask(RewardService::getRewardsRequest()).rewards, name, &RewardVo::typeName));
    }
};

struct LongActivitiesTest : ActivitiesTest {
    LongActivitiesTest() : ActivitiesTest(0) {}
};

}  // namespace

TEST_F(LongActivitiesTest, AtLeastTwoRunOnEachDayOfTheYear)
{
    play();
    for (int number = 0; number < 366; ++number, now += day) {
        now += at(13) > now ? at(13) - now : 0;
        client.listen();
        const auto running = client.ask(ActiviteService::getActivitesRequest()).activites;
        ASSERT_GE(running.size(), 2u) << number << " days after the first of January";
    }
}

TEST_F(ActivitiesTest, AReachedStepIsClaimedOnceOrWaitsInTheAwardCentre)
{
    play();
    EXPECT_EQ(client.refusal(Asked::accumulateInfoRequest(0)), 50005);
    server.command("pay gold_500");  // before it began
    client.ask(RewardService::getAllRequest());
    run(4), run(5), run(10), run(11);
    for (const char* goods : {"gold_100", "gold_500"}) server.command(std::string("pay ") + goods);
    EXPECT_EQ(client.ask(Asked::accumulateInfoRequest(0)).totalRecharge, 600);
    EXPECT_EQ(client.ask(Asked::onceRechargeInfoRequest(0)).maxOnceRecharge, 500);
    EXPECT_EQ(client.refusal(Asked::accumulateInfoRequest(1000)), 50006);
    EXPECT_EQ(client.ask(Asked::accumulateInfoRequest(100)).takeAwards, std::vector<int>{100});
    EXPECT_EQ(client.refusal(Asked::accumulateInfoRequest(100)), 50007);

    client.ask(GiftBagService::buyGrowUpPlanRequest());
    EXPECT_EQ(client.ask(Asked::consumptionInfoRequest(0)).totalConsumption, rules::growthPlanPrice);
    EXPECT_EQ(client.ask(Asked::accumulateLoginInfoRequest(0)).loginDays, 1);
    now += day;
    client.listen();
    EXPECT_EQ(client.ask(Asked::accumulateLoginInfoRequest(0)).loginDays, 2) << "midnight passed while he was there";

    ASSERT_EQ(awards("累计充值"), 0);
    run(4, "off");
    EXPECT_EQ(awards("累计充值"), 1) << "500 was reached, 100 was claimed";
    now += 9 * day;
    client.listen();
    EXPECT_EQ(awards("累计充值"), 1);
    EXPECT_EQ(awards("单笔充值"), 2) << "100 and 500";
    EXPECT_EQ(awards("消费有奖"), 2) << "500 and 1,000";
}

TEST_F(ActivitiesTest, ADayOnWhichNobodyComesIsNoLoginDay)
{
    play();
    run(11);
    server.command("drop");
    client.listen();
    for (int away = 0; away < 2; ++away) now += day, server.step();
    TestClient later{server};
    later.login(server.loginToken("tester"));
    EXPECT_EQ(later.ask(Asked::accumulateLoginInfoRequest(0)).loginDays, 2);
}

TEST_F(ActivitiesTest, TheDrawKeepsItsPromises)
{
    play();
    server.command("set gold 100000");
    run(1);
    const LimitHeroVo first = client.ask(ActiviteService::extractHeroRequest(0));
    EXPECT_EQ(first.freeGetNumber, 0);
    EXPECT_EQ(first.times, 18);
    EXPECT_EQ(client.refusal(ActiviteService::extractHeroRequest(0)), 50006);
    const auto stars = server::numbersIn(DataCache::getTimeLimitHeroData(first.awardId)->starHero, '|', ';');
    for (int number = 2; number < 20; ++number) client.ask(ActiviteService::extractHeroRequest(1));
    const LimitHeroVo last = client.ask(ActiviteService::extractHeroRequest(1));
    EXPECT_TRUE(std::ranges::count(stars, std::vector{client.last<GetHeroNotify>().heroId}));
    EXPECT_EQ(last.integral, 20 * rules::pointsForDraw);
    EXPECT_EQ(last.freeGetNumber, last.integral / rules::pointsForFreeDraw);
    EXPECT_EQ(last.ownRank, 1);
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value, 100000 - 19 * rules::limitedHeroPrice);

    run(1, "off");
    now += day;
    client.listen();
    EXPECT_EQ(awards("限时神将"), 2) << "the present for 60 points, and the prize for the rank";
    now += day;
    client.listen();
    EXPECT_EQ(awards("限时神将"), 2);
}

TEST_F(ActivitiesTest, LuckyPointsBringADig)
{
    play();
    run(6);
    did(server::Task::winSection, 9);
    did(server::Task::feedHero, 9);
    EXPECT_EQ(client.refusal(Asked::cornucopiaInfoRequest(1)), 50008);
    did(server::Task::raid, 11);
    EXPECT_EQ(client.ask(Asked::cornucopiaInfoRequest(0)).haveTimes, 2);
    const GeodeBoxVo box = client.ask(Asked::cornucopiaInfoRequest(1));
    EXPECT_EQ(box.integral, 10);
    ASSERT_EQ(box.dropItems.size(), 6u);
    EXPECT_LT(box.dropIndex, 6);
    did(server::Task::raid, 9999);
    EXPECT_EQ(client.ask(Asked::cornucopiaInfoRequest(0)).integral, 500 - 10) << "500 a day";
    for (int dig = 1; dig < 50; ++dig) client.ask(Asked::cornucopiaInfoRequest(1));
    EXPECT_EQ(client.refusal(Asked::cornucopiaInfoRequest(1)), 50009);
}

TEST_F(ActivitiesTest, FinishedTasksBringPointsForChestsAndForValentine)
{
    play();
    run(7);
    did(server::Task::winSection, 19);
    EXPECT_EQ(client.ask(DailyTaskService::getDailyTaskRequest()).integral, 0);
    EXPECT_EQ(client.refusal(DailyTaskService::getAwardRequest(0)), 50006);
    did(server::Task::winSection, 1);
    did(server::Task::winSection, 20);
    did(server::Task::refineEquip, 5);
    EXPECT_EQ(client.ask(DailyTaskService::getDailyTaskRequest()).integral, 30);
    client.ask(DailyTaskService::getAwardRequest(0));
    EXPECT_EQ(client.refusal(DailyTaskService::getAwardRequest(0)), 50007);
    for (const int chest : {-1, 3}) EXPECT_EQ(client.refusal(DailyTaskService::getAwardRequest(chest)), 10000);

    EXPECT_EQ(client.ask(Asked::valentineInfoRequest(0)).integral, 10);
    EXPECT_EQ(client.refusal(Asked::valentineInfoRequest(1)), 50008);
    client.ask(Asked::valentineInfoRequest(4));
    EXPECT_EQ(client.ask(Asked::valentineInfoRequest(4)).itemList[3].takeTimes, 2);
    EXPECT_EQ(client.refusal(Asked::valentineInfoRequest(4)), 50008);
    now += day;
    client.listen();
    EXPECT_EQ(client.ask(DailyTaskService::getDailyTaskRequest()).integral, 0);
}

TEST_F(ActivitiesTest, TheBlackMarketSellsWhatLiesThere)
{
    play("middle");
    server.command("set jade 100000");
    const BlackMarketInfoVo market = client.ask(DecomposeService::getBlackMarketRequest());
    ASSERT_EQ(market.blackMarketVos.size(), 6u);
    const int bought = market.blackMarketVos[0].id, left = market.blackMarketVos[1].id;
    EXPECT_TRUE(client.ask(DecomposeService::blackMarketExchangeRequest(bought)).exchange);
    EXPECT_EQ(client.refusal(DecomposeService::blackMarketExchangeRequest(bought)), 50004);

    server.command("set gold 100000");
    server.command("give 1005 1");
    client.ask(DecomposeService::blackMarketRefreshRequest(0));
    const auto next = client.ask(DecomposeService::blackMarketRefreshRequest(0)).blackMarketVos;
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value, 100'000 - rules::otherGoodsPrice) << "the token is used up";
    ASSERT_EQ(std::ranges::count(next, left, &BlackMarketVo::id), 0);
    EXPECT_EQ(client.refusal(DecomposeService::blackMarketExchangeRequest(left)), 50004) << "never another thing in its place";

    now += 4 * hour;
    client.listen();
    EXPECT_EQ(client.ask(DecomposeService::getBlackMarketRequest()).freeRefreshNumber, 2);
}
