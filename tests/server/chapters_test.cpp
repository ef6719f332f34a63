#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "protocol/services/adventure.h"
#include "protocol/services/fight.h"
#include "protocol/services/interval.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int section = 31;  // 10 fights a day

class StoryTest : public ServerTest {
protected:
    void play(const char* likeness) { client.login(server.loginToken("tester", likeness)); }
    std::int64_t gold() { return client.last<PlayerCurrencyNotify>().value; }

    TestClient client{server};
};

TEST_F(StoryTest, NewAttemptsTakeTheItemOrElseGold)
{
    play("middle");
    for (const char* line : {"set stamina 500", "set gold 100", "give 1215 1"}) server.command(line);
    const auto fightAll = [this] {
        for (int i = 0; i < 10; ++i) client.ask(AdventureService::fightRequest(section, 1));
    };
    EXPECT_EQ(client.refusal(AdventureService::resetSectionTimesRequest(section)), 10000) << "there are some left";
    for (int round = 0; round < 2; ++round) {
        fightAll();
        EXPECT_EQ(client.refusal(AdventureService::fightRequest(section, 1)), 30002);
        EXPECT_EQ(client.ask(AdventureService::resetSectionTimesRequest(section))->dailyTimes, 0);
    }
    EXPECT_EQ(gold(), 100 - rules::sectionResetPrice) << "the item was enough for the first time";
    fightAll();
    server.command("set gold " + std::to_string(rules::sectionResetPrice - 1));
    EXPECT_EQ(client.refusal(AdventureService::resetSectionTimesRequest(section)), 10005);
}

TEST_F(StoryTest, EliteFightsAreSoldUpToTheLimitOfTheVipLevel)
{
    play("rich");
    for (const char* line : {"set vipLevel 2", "set gold 1000"}) server.command(line);
    const int before = client.ask(AdventureService::getAdventureRequest()).eliteTimesLeft;
    for (std::int64_t bought = 0, left = 1000; bought < 2; ++bought) {
        client.ask(AdventureService::addEliteTimesRequest());
        EXPECT_EQ(gold(), left -= rules::eliteFightPrice(int(bought)));
    }
    EXPECT_EQ(client.last<EliteTimesNotify>().timesLeft, before + 2);
    EXPECT_EQ(client.refusal(AdventureService::addEliteTimesRequest()), 30009);
}

TEST_F(StoryTest, AChaptersSceneWaitsUntilItsLastLineWasHeard)
{
    play("new");
    server.command("reach 11");
    client.ask(AdventureService::getAdventureRequest());
    EXPECT_EQ(client.last<QuestScenarioNotify>().scenarioId, 102201);
    for (const int line : {102106, 102203}) client.ask(ScenarioService::submitRequest(line));  // another scene's last one, and not the last
    EXPECT_EQ(client.last<QuestScenarioNotify>().scenarioId, 102201);
    client.ask(ScenarioService::submitRequest(102204));
    EXPECT_EQ(client.last<QuestScenarioNotify>().scenarioId, 0);
    EXPECT_TRUE(client.last<QuestScenarioNotify>().execImmediately);
}

TEST_F(StoryTest, AStarChestOpensOnceAndNotTooEarly)
{
    play("middle");
    const auto open = [](int chapter, int chest) { return AdventureService::getNormalChapterTreasureRequest(chapter, chest); };
    client.ask(open(4, 2));
    EXPECT_EQ(client.refusal(open(4, 2)), 30006);
    EXPECT_EQ(client.refusal(open(5, 0)), 10007);
    EXPECT_EQ(client.refusal(open(8, 0)), 30001);
    for (const int chest : {-1, 3}) EXPECT_EQ(client.refusal(open(4, chest)), 10000);
    EXPECT_EQ(client.ask(AdventureService::getAdventureRequest()).chapters[3]->treasureStatus, (std::vector<int>{1, 1, 2}));
}

TEST_F(StoryTest, ActivitiesHaveTheirDaysAndTwoFightsOnEach)
{
    play("rich");
    const auto state = [this] {
        const IntervalVo town = client.ask(IntervalService::getIntervalRequest());
        return std::vector{town.warlordsOpenStatus, town.warlordsSurplusTimes, town.outlineOpenStatus, town.outlineSurplusTimes};
    };
    EXPECT_EQ(state(), (std::vector{1, 4, 1, 4})) << "on Fridays the town opens all of them, twice as often";
    for (const char* offer : {"activity 2 off", "activity 9 off"}) server.command(offer);
    EXPECT_EQ(state(), (std::vector{1, 2, 0, 2})) << "a Friday";
    client.ask(IntervalService::fightRequest(4006));
    EXPECT_EQ(state(), (std::vector{1, 1, 0, 2}));
    EXPECT_EQ(client.refusal(IntervalService::fightRequest(4012)), 30010);
    now += 2 * day;
    EXPECT_EQ(state(), (std::vector{1, 2, 1, 2})) << "a Sunday";
    EXPECT_EQ(client.ask(IntervalService::getMonsterIdsRequest(4006)).monsterIds, (std::vector<int>{214, 214, 602, 602, 667, 0})) << "the last wave";
    EXPECT_EQ(client.refusal(IntervalService::getMonsterIdsRequest(-1)), 30001);
}

}  // namespace
