/*
 * Plays the feast, garden and star windows through the running app, mostly by tapping widgets and
 * reading their texts. A test logs in with enter(), tells the server with say() how to treat a
 * coming request, opens a window and lets time pass with step(). Answers that are refused or lost
 * must leave the windows usable and in step with the server. Once listen() has been called, the
 * actions sent are gathered in asked, so it comes after the opening if the window's own requests
 * are not to count.
 */
#include "modules/feast/FeastModule.h"
#include "modules/home/HomeModel.h"
#include "modules/home/HomeModule.h"
#include "modules/starGuy/StarGuyModule.h"
#include "scenes/BusyScene.h"
#include "tests/city/city_test.h"

class LeisureTest : public CityTest {
protected:
    std::string tip() { return app.textOf("text_tishineirong"); }
    // Waits until the window stands and then half a second more, so a test can tap at once after
    // this returns.
    void open(void (*opener)(), const char* window)
    {
        opener();
        app.wait(window);
        app.step(0.5);
    }
    std::vector<std::string> asked;
    void listen()
    {
        app.heard = [this](const std::string& action) { asked.push_back(action); };
    }
    auto count(const std::string& action) { return std::ranges::count(asked, action); }
};

TEST_F(LeisureTest, WithoutAGuestNobodyIsFed)
{
    enter();
    // Has to be said before the window opens, since opening it is what asks for the list. The taps
    // below then have nobody to act on and must send nothing.
    say("refuse feast.getFeastHeroList 10000");
    open(FeastModule::openFeastView, "FeastView");
    listen();
    app.tap("Panel_liebiao/ic_icon");
    app.tap("btn_yijianzengsong");
    EXPECT_FALSE(BusyScene::shown());
    app.tap("btn_yingxiong");
    EXPECT_FALSE(shown("Panel_yingxiong"));
    app.tap("btn_xianshishuxing");
    app.tap("btn_yincang");
    EXPECT_THAT(asked, testing::IsEmpty());
    app.tap("FeastView/btn_close_nor");
    EXPECT_FALSE(shown("FeastView"));
}

TEST_F(LeisureTest, WhoWasFedKeepsItWhenTheNextOneIsShownMeanwhile)
{
    enter();
    open(FeastModule::openFeastView, "FeastView");
    // Ten points are too short for a swipe, so the same guest stays; the 60 points further down do
    // change the guest.
    app.drag("ic_juese", {-10, 0});
    app.step(0.5);
    EXPECT_THAT(app.textOf("FeastView/text_xingshu"), "9 ") << "that was no swipe";
    app.drag("ic_juese", {-60, 0});
    // No time passes between the swipe and this tap, so the gift falls into the change of guests.
    // The newcomer still shows 0, and the first guest, found again with btn_zuo, has gone from 9
    // to 10.
    app.tap("Panel_liebiao/ic_icon");
    app.step(1);
    EXPECT_THAT(app.textOf("FeastView/text_xingshu"), "0 ");
    app.tap("btn_zuo");
    app.step(1);
    EXPECT_THAT(app.textOf("FeastView/text_xingshu"), "10 ");
}

TEST_F(LeisureTest, AfterACutTheWindowsShowWhatTheServerKnows)
{
    enter("rich");
    open(FeastModule::openFeastView, "FeastView");
    app.tap("btn_zuo");
    app.step(1);
    const std::string before = app.textOf("FeastView/text_xingshu");
    say("lose feast.oneKeyGive");
    app.tap("btn_yijianzengsong");
    reconnect();
    EXPECT_FALSE(BusyScene::shown());
    // The answer was lost, so the new number has to come from what is loaded after the reconnect.
    EXPECT_NE(app.textOf("FeastView/text_xingshu"), before);
    app.tap("FeastView/btn_close_nor");

    open(HomeModule::openHomeView, "HomeView");
    say("lose home.refreshPlant");
    // The refresh may or may not ask for a confirmation, so each button is tapped only if it is
    // there.
    for (const char* button : {"HomeView/Btn_ShuaXin", "CommonHintWindow/Button_QueDing"})
        if (shown(button)) app.tap(button);
    reconnect();
    EXPECT_THAT(app.textOf("HomeView/Text_ShuaXin"), "4 ");
    app.tap("HomeView/Btn_GuanBi");

    open(StarGuyModule::openStarGuyView, "StarGuyView");
    say("lose player.constellationUpgrade");
    app.tap("eff_huiseqiu01");
    reconnect();
    EXPECT_THAT(app.textOf("eff_lvseqiu"), "天罡 ");
    // The same tap without a loss moves one star further, which shows that the window went on from
    // the server's state.
    app.tap("eff_huiseqiu01");
    app.step(3);
    EXPECT_THAT(app.textOf("eff_lvseqiu"), "天魁 ");
    EXPECT_FALSE(shown("Panel_tishi"));
    EXPECT_FALSE(shown("eff_huiseguangbo"));
}

TEST_F(LeisureTest, AnOpenGardenFollowsPaymentsAndTheDay)
{
    enter();
    say("set level 60");
    // Clears whatever windows the jump in level has left open, so that the garden stands alone.
    SceneManager::removeAllUI();
    open(HomeModule::openHomeView, "HomeView");
    // A copy of the record, not the shared pointer, so that later changes in the model cannot
    // alter what is compared.
    const protocol::HomeVo before = *HomeModel::getInstance().getHomeVo();
    say("pay gold_10000");
    EXPECT_GT(HomeModel::getInstance().getHomeVo()->freeRefreshAwardTimes, before.freeRefreshAwardTimes);
    app.tap("Panel_KeXuan/Btn_ZhiWu01");
    if (shown("CommonHintWindow/Button_QueDing")) app.tap("CommonHintWindow/Button_QueDing");
    app.step(2);
    EXPECT_EQ(HomeModel::getInstance().getHomeVo()->selects, before.selects - 1);
    const stage::DateTime time = stage::Clock::local(app.app().clock().seconds());
    // Jumps in one frame to the next local midnight. At 22:30:15 that is 86400 - (22 * 60 + 30) *
    // 60 - 15 = 5385 seconds. The steps after it leave time for the new day's numbers to arrive.
    app.frame(24 * 3600 - (time.hour * 60 + time.minute) * 60 - time.second);
    app.step(7);
    EXPECT_EQ(app.textOf("HomeView/Text_CiShu"), "30 ");
}

TEST_F(LeisureTest, ARefusedGardenCanBeLeftAndARefusedPlantingTriedAgain)
{
    enter("rich");
    say("refuse home.getHome 10000");
    open(HomeModule::openHomeView, "HomeView");
    listen();
    app.tap("Panel_KeXuan/Btn_ZhiWu01");
    app.tap("Btn_LingQuJiangLi");
    EXPECT_FALSE(shown("Panel_LingQuJiangLi"));
    EXPECT_THAT(asked, testing::IsEmpty()) << "there is no plant yet";
    app.tap("HomeView/Btn_GuanBi");
    EXPECT_FALSE(shown("HomeView"));

    say("seed 22");  // the first plant is wanted
    open(HomeModule::openHomeView, "HomeView");
    const int before = HomeModel::getInstance().getHomeVo()->selects;
    say("refuse home.light 10000");
    // Each round taps twice but may send one request. The first round is refused and the second
    // succeeds, so two requests are counted and selects falls by one.
    for (int planting = 0; planting < 2; ++planting) {
        app.tap("Panel_KeXuan/Btn_ZhiWu01");
        app.tap("Panel_KeXuan/Btn_ZhiWu01");
        app.step(2);
    }
    EXPECT_EQ(count("home.light"), 2) << "one at a time";
    EXPECT_EQ(HomeModel::getInstance().getHomeVo()->selects, before - 1);
}
