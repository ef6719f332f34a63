#include "game/rules/Tower.h"
#include "modules/trialTower/TrialTower.h"
#include "modules/trialTower/TrialTowerModel.h"
#include "tests/city/city_test.h"

namespace {

class TowerTest : public CityTest {
protected:
    static TrialTowerModel& model() { return TrialTowerModel::getInstance(); }
    void open(const protocol::TrialInfoVo& info)
    {
        SceneManager::removeAllUI();
        TrialTower::show();
        app.step(0.5);
        model().setInfoData(info);
        model().dispatchEvent(TrialTowerModel::UPDATA_FLOOR);
        app.frame();
    }
};

TEST_F(TowerTest, ASweepIsCountedFloorByFloor)
{
    enter();
    int floors = 0, ends = 0;
    const stage::Lifetime life;
    model().addEventListener(
        TrialTowerModel::UPDATA_FLOOR, [&] { ++floors; }, life);
    model().addEventListener(
        TrialTowerModel::SWEEP_OVER, [&] { ++ends; }, life);
    const struct {
        std::int64_t time;
        int floors;
    } cases[] = {{0, 0}, {1500, 0}, {241'500, 2}, {360'000, 2}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.time);
        floors = ends = 0;
        model().setInfoData({.currentFloor = 7, .maxFloor = 9, .challengeTimes = 4, .sweepStatus = 1, .countDown = each.time});
        app.step(double(each.time) / 1000 + 2);
        EXPECT_EQ(std::tuple(floors, ends), std::tuple(each.floors, each.time > 0));
        EXPECT_EQ(model().getInfoData().currentFloor, 7 + each.floors);
        EXPECT_EQ(model().getInfoData().countDown, 0);
    }
}

TEST_F(TowerTest, AttemptsComeBackOneByOneUpToTheirLimit)
{
    enter();
    const std::string most = fmt::format("/{} ", rules::tower::mostAttempts);
    constexpr int missing = 2;
    open({.currentFloor = 7, .maxFloor = 9, .challengeTimes = rules::tower::mostAttempts - missing, .recoverCountDown = 60'000});
    for (int back = 0; back <= missing; ++back) {
        EXPECT_THAT(app.textOf("Label_tiaozhancishu"), HasSubstr(std::to_string(rules::tower::mostAttempts - missing + back) + most));
        app.step(back == 0 ? 61 : 120);
    }
    EXPECT_THAT(app.textOf("Label_tiaozhancishu"), HasSubstr("已满"));
}

TEST_F(TowerTest, ASweepEndsAlsoWhileTheLineIsCut)
{
    enter("rich");
    TrialTower::show();
    ASSERT_TRUE(app.until([&] { return model().getInfoData().challengeTimes > 0; }));
    app.tap("btn_sandang");
    app.tap("CommonHintWindow/Button_QueDing");
    app.wait("btn_quxiaosaodang");
    const std::int64_t left = model().getInfoData().countDown;
    say("drop");
    reconnect();
    EXPECT_GT(model().getInfoData().countDown, 0) << "its clock goes on";
    say("drop");
    app.frame(double(left) / 1000);  // the phone slept
    reconnect();
    EXPECT_TRUE(shown("btn_sandang"));
    EXPECT_FALSE(shown("btn_quxiaosaodang"));
}

TEST_F(TowerTest, ARefusedFightLeavesTheWindowAsItWas)
{
    enter();
    TrialTower::show();
    app.wait("Label_cengshuno");
    app.server().command("refuse trial.trialRank 10000");
    app.tap("btn_paihang");
    app.step(0.5);
    EXPECT_TRUE(shown("Panel_lhmpaihangbang"));
    app.tap("Panel_lhmpaihangbang/btn_close_nor");
    app.waitGone("text_tishineirong");
    app.step(1.5);
    app.server().command("refuse trial.challenge 30002");
    app.tap("icon_jiaose");
    app.tap("TrialTower/btn_guanbi");
    EXPECT_TRUE(shown("TrialTower")) << "the riders are on their way";
    app.wait("text_tishineirong");
    app.step(1.5);
    EXPECT_FALSE(shown("FightScene"));
    app.tap("icon_jiaose");
    app.wait("FightScene");
}

TEST_F(TowerTest, ShowsTheFloorThatWaitsOrTheTopOne)
{
    enter();
    const struct {
        int floor, best, cleared;
        const char* shows;
        bool chest, item;
    } cases[] = {{5, 4, 0, "5 ", true, false}, {5, 9, 0, "5 ", false, false}, {6, 5, 0, "6 ", false, true}, {72, 71, 0, "72 ", false, false},
        {81, 80, 1, "80 ", false, false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.floor);
        open({.currentFloor = each.floor, .maxFloor = each.best, .challengeTimes = 20, .hasNextFloor = each.cleared});
        EXPECT_EQ(app.textOf("Label_cengshuno"), each.shows);
        EXPECT_EQ(shown("btn_baoxiang"), each.chest);
        EXPECT_EQ(shown("bg_icon0"), each.item);
        EXPECT_EQ(shown("text_yitongguan"), each.cleared == 1);
        EXPECT_EQ(shown("text_kaida"), each.cleared == 0);
    }
    model().setIsWin(true);  // the window still shows that floor
    model().dispatchEvent(TrialTowerModel::UPDATA_FLOOR);
    app.frame();
    EXPECT_THAT(app.textOf("AttainPropsWindow"), HasSubstr("x20 呼延灼碎片")) << "the chest of the top floor, not of the one below";
    EXPECT_FALSE(model().getIsWin());
    SceneManager::removeAllUI();

    model().setIsFloorWin(true);
    TrialTower::show();
    app.wait("text_tishineirong");
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("干掉所有怪物")) << "won, but not as the floor asks";
    app.show("tower-condition-missed");
}

}  // namespace
