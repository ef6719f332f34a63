#include "battle_fixture.h"
#include "manager/FightEntryManager.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/adventure.h"
#include "scenes/BusyScene.h"
#include "stage/widgets/button.h"

namespace {

class CourseTest : public BattleTest {
protected:
    /// As the server decides it, round by round.
    void playSection(int sectionDataId)
    {
        won.reset();
        app.server().command("set stamina 100");
        ServiceAction::makeRequest(AdventureService::fightRequest(sectionDataId, 1), [this](const FightVo& fight) {
            FightFactory::getFightSceneController().startFight(std::make_shared<FightVo>(fight), [this](const FightPtr& played, const auto& leave) {
                won = played->winCamp;
                leave();
            });
        });
        ASSERT_TRUE(app.until([this] { return app.look("FightScene"); }, 20));
    }

    static constexpr int section = 38, endless = 1;  // one takes several rounds, the other may be played any number of times
};

}  // namespace

TEST_F(CourseTest, ARefusedRoundIsAskedForAgainOrTheBattleIsLeft)
{
    for (const bool again : {true, false}) {
        SCOPED_TRACE(again);
        app.server().command("refuse fight.nextRound 10006");
        playSection(section);
        app.wait("CommonHintWindow", 40);
        app.step(3);
        EXPECT_FALSE(BusyScene::shown());
        app.tap(again ? "CommonHintWindow/Button_QueDing" : "CommonHintWindow/Button_QuXiao");
        ASSERT_TRUE(backInTheCity());
        EXPECT_EQ(won.has_value(), again);
    }
}

TEST_F(CourseTest, ALateRoundIsWaitedForBehindTheBusyOverlay)
{
    app.server().command("delay fight.nextRound 4");
    playSection(section);
    EXPECT_TRUE(app.until([] { return BusyScene::shown(); }, 40));
    EXPECT_TRUE(app.until([] { return !BusyScene::shown(); }, 4));
    ASSERT_TRUE(backInTheCity());
}

TEST_F(CourseTest, SkippingEndsTheFightAtOnce)
{
    playSection(section);
    app.step(3);
    app.tap("btn_tiaoguo");
    EXPECT_TRUE(app.until([this] { return won.has_value(); }, 5));
    EXPECT_EQ(won, 0);
    ASSERT_TRUE(backInTheCity());
}

TEST_F(CourseTest, WhoIsCutOffAtAnyMomentGetsBackAndIntoANewFight)
{
    int reconnected = 0;
    const stage::Lifetime listening;
    app.app().events().listen(
        "RECONNECT_SUC_EVENT", [&](const std::any&) { ++reconnected; }, listening);
    for (int second = 0; !HasFatalFailure(); ++second) {
        SCOPED_TRACE(second);
        playSection(endless);
        app.step(second);
        if (won) break;
        app.server().command("drop");
        app.wait("ReconnectHintUI", 10);
        app.tap("ReconnectHintUI/Btn_ChongXinLianJie");
        ASSERT_TRUE(app.until([&] { return reconnected > second; }));
        ASSERT_TRUE(backInTheCity());
        EXPECT_FALSE(BusyScene::shown());
        EXPECT_FALSE(FightModel::getAllFightVo());
    }
}

TEST_F(CourseTest, AnOrderOutlastsItsWaveAndTheLastRoundTakesNone)
{
    constexpr int threeWaves = 4015;  // each of them is won in one round
    app.login("strong", "rich");
    app.wait("MainView3", 20);
    app.server().command("clock Thu 12:00");
    FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_ACTIVEFB, threeWaves);
    const auto lit = [this] {
        const auto* button = dynamic_cast<stage::Button*>(app.look("btn_skill01"));
        return button && button->enabled();
    };
    ASSERT_TRUE(app.until(lit, 20));
    app.tap("btn_skill01");
    app.wait("btn_kaizhan", 20);
    EXPECT_FALSE(battle().greatSkill);
    app.tap("btn_kaizhan");
    EXPECT_TRUE(app.until([] { return battle().greatSkill; }, 10));
    app.wait("btn_kaizhan", 20);
    app.tap("btn_kaizhan");
    ASSERT_TRUE(app.until([] { return battle().instructions.decided(); }, 10));
    EXPECT_FALSE(app.until([&] { return lit() || app.look("RunescapeFifhtWinResultView"); }, 5));
}
