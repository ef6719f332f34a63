/*
 * Plays the activity pages, the daily tasks and the award centre as a player would, through a
 * client and a server held by one TestApp. A test bends the server with text commands, opens a
 * page by its key, lets time pass with step or frame, taps widgets by name and reads what they
 * show. Server state has to be set up before the page or tap that depends on it, and answers need
 * some steps to arrive. The last test goes through the pages with ready-made players instead of
 * the fixture's own.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "game/rules/Prices.h"
#include "manager/PlayerManager.h"
#include "modules/activity/ActivityModule.h"
#include "modules/activity/ActivityPages.h"
#include "modules/activity/cornucopia/GeodeBoxView.h"
#include "modules/dailyTask/DailyTaskModule.h"
#include "modules/gift/AwardCenterView.h"
#include "scenes/SceneManager.h"
#include "server/game.h"
#include "server/inbox.h"
#include "stage/widgets/list_view.h"
#include "test_app.h"

/// Somebody has won a hundred fights.
struct Luck {
    static constexpr auto className = "HundredFights";
    std::string account;
};
// The description lists the fields by hand, so a field added to the struct has to be added here as
// well to be seen by code that goes through it.
BOOST_DESCRIBE_STRUCT(Luck, (), (account))

namespace {

using testing::HasSubstr;
using testing::Not;

// Lives at namespace scope and not in a test, since it belongs to the program's statics. The two
// tests that dig switch activity 6 on and then post a Luck; the hundred wins booked here are what
// gives them digs to spend.
const server::Service luck([](server::ServiceTable& table) {
    table.receive<Luck>([](server::Game& game, const Luck& who) { game.change(*game.role(who.account, 1)).did(server::Task::winSection, 100); });
});

class ActivitiesTest : public testing::Test {
protected:
    // Waits for the main window, so that a test starts with a player who is logged in and has
    // something to tap.
    ActivitiesTest()
    {
        app.login("时迁", "middle");
        app.wait("MainView3");
    }
    // Asks for a widget that is in the tree now and does not wait. A name ending in "#2" means the
    // second widget of that name, so a missing "#2" says that there is one at most.
    bool shown(std::string_view name) { return app.look(name) != nullptr; }

    TestApp app;
};

TEST_F(ActivitiesTest, EachTaskLeadsToWhereItIsDone)
{
    // Written straight into the client's player data; the server is not told, unlike with the "set
    // level" command further down.
    PlayerManager::getInstance().getPlayerInfo()->level = 60;
    app.server().command("clock Sat 5:00");  // a new day: nothing is done, and what brings most comes first
    const char* places[] = {"AdventureList", "TrialTower", "EquipmentView", "AdventureList", "SportsView", "SnatchView", "AdventureList", "QiuView",
        "FeastView", "FriendsView", "StarStoneView", "HomeView"};
    int place = 0;
    for (const char* opened : places) {
        DailyTaskModule::openDailyTaskView();
        ASSERT_TRUE(app.until([&] { return shown("btn_qianwang"); }));
        // place still counts from 0 here: twelve rows spread over 0 to 100 percent, so the third
        // round jumps to about 18 and the last to 100. That brings the row's button into sight.
        // The tap below raises place first, because the numbers in names start at 1.
        dynamic_cast<stage::ListView&>(app.wait("ListView_renwuneirong")).jumpTo(100.0 * place / 11);
        app.frame();
        app.tap("btn_qianwang#" + std::to_string(++place));
        EXPECT_TRUE(app.opened(opened)) << place;
        EXPECT_FALSE(shown("DailyTaskView"));
        SceneManager::removeAllUI();
        app.frame();
    }
}

TEST_F(ActivitiesTest, ADotStaysUntilWhatWaitsIsTaken)
{
    // Looks the icon up anew at each call, because the view is opened again in between and a kept
    // pointer could be stale.
    const auto vipGiftWaits = [this] { return stage::find(*app.look("Panel_TuBiao#4"), "icon_tishi").visible(); };
    const auto open = [this](int page) {
        ActivityModule::openView(page);
        app.step(0.5);
    };
    open(1);
    EXPECT_TRUE(vipGiftWaits());
    // Opening the page hides its dot, and leaving it unclaimed brings the dot back. Just the claim
    // further down puts it out for good.
    open(7);
    EXPECT_FALSE(vipGiftWaits()) << "he has it before him";
    open(1);
    EXPECT_TRUE(vipGiftWaits());
    open(7);
    app.tap("ActivityView/Btn_LingQu");
    app.step(0.5);
    open(1);
    EXPECT_FALSE(vipGiftWaits());
}

TEST_F(ActivitiesTest, TheDigCanBeLeftAtAnyTime)
{
    app.server().command("activity 6 on");
    app.server().inbox().post("luck", Luck{"时迁"});
    app.step(0.1);
    // Each delay closes the window at another moment of the dig, from right after the tap to well
    // into the results. The three seconds that follow let pending steps run out while their
    // widgets are gone.
    for (const double after : {0.05, 0.5, 1.0, 1.5, 2.0, 3.5}) {
        GeodeBoxView2::open({50, 0, 5, "", "", {}, 0});
        app.step(0.1);
        app.tap("Icon_TanBao03");
        app.step(after);
        SceneManager::removeAllUI();
        app.step(3);
        // The log is not emptied between rounds, so once an error is in it the later delays fail
        // too. The first delay reported is the one to look into.
        EXPECT_EQ(app.log.find("ERROR"), app.log.npos) << after;
    }
    GeodeBoxView2::open({50, 0, 5, "", "", {}, 0});
    app.tap("Icon_TanBao03");
    app.step(1.5);
    EXPECT_TRUE(shown("GeodeBoxView2/IconPanel") || shown("GeodeBoxView2/text_shuzi03"));
    EXPECT_FALSE(shown("text_shuzi03#2")) << "the others follow a second later";
    app.step(3);
    EXPECT_TRUE(shown("text_shuzi03#6"));
    app.tap("Btn_JiXuTanBao");
    EXPECT_FALSE(shown("text_shuzi03"));
    // Digs once, waits until the results are out and returns how many digs are left. The button
    // for going on is tapped between digs but not after the last, so it is still there to be
    // checked. The loop ends because the count falls with each dig.
    const auto dig = [this] {
        app.tap("Icon_TanBao03");
        app.step(5);
        return std::stoi(app.textOf("Text_TanBaoCiShu"));
    };
    while (dig() > 0) app.tap("Btn_JiXuTanBao");
    EXPECT_FALSE(dynamic_cast<stage::Widget&>(app.wait("Btn_JiXuTanBao")).enabled()) << "none is left";
}

TEST_F(ActivitiesTest, ADigWhoseAnswerWasLostIsCounted)
{
    app.server().command("activity 6 on");
    app.server().inbox().post("luck", Luck{"时迁"});
    app.step(0.1);
    ActivityModule::openView(10);
    ASSERT_TRUE(app.until([&] { return shown("Btn_TanBao"); }));
    app.step(0.5);
    app.tap("Btn_TanBao");
    const int before = std::stoi(app.textOf("Text_TanBaoCiShu"));
    // The dig is booked while its answer gets lost, so the client still shows the old number.
    // After the reconnection it must show one less.
    app.server().command("lose playerActivite.cornucopiaInfo");
    app.tap("Icon_TanBao03");
    app.wait("ReconnectHintUI", 2);
    app.step(0.5);
    app.tap("ReconnectHintUI/Btn_ChongXinLianJie");
    app.waitGone("ReconnectUI");
    app.step(0.5);
    EXPECT_EQ(std::stoi(app.textOf("Text_TanBaoCiShu")), before - 1);
}

TEST_F(ActivitiesTest, TheMarketStaysInSightForWhoRefreshesItWhileHeBuys)
{
    app.server().command("set level 60");
    app.step(0.5);
    SceneManager::removeAllUI();
    ActivityModule::openView(ActivityModule::KEY_BLACK_STORE);
    ASSERT_TRUE(app.until([&] { return shown("ListView_lieBiao/Btn_LingQu"); }));
    // The purchase is answered half a second late, so the refresh tapped next falls into the time
    // when it is still under way. Once both are through, the list has to be fully opaque again.
    app.server().command("delay decompose.blackMarketExchange 0.5");
    app.tap("ListView_lieBiao/Btn_LingQu");
    app.tap("Btn_ShuaXin");
    app.step(1);
    EXPECT_EQ(app.look("ListView_lieBiao")->opacity(), 255);
}

TEST_F(ActivitiesTest, APageThatIsOpenWhenItsActivityEndsTellsSo)
{
    app.server().command("activity 4 on");
    app.server().command("pay gold_100");
    ActivityModule::openView(8);
    ASSERT_TRUE(app.until([&] { return shown("ActivityView/Btn_LingQu"); }));
    // The page stays open and still offers its button. The claim must then be turned down with a
    // message and without an award window, while the reward that was already earned moves to the
    // award centre.
    app.server().command("activity 4 off");
    app.step(1.2);
    app.tap("ActivityView/Btn_LingQu");
    EXPECT_TRUE(app.until([&] { return shown("text_tishineirong") && app.textOf("text_tishineirong").find("活动已经结束") != std::string::npos; }));
    EXPECT_FALSE(shown("UsePropGetAwardWindow"));
    EXPECT_TRUE(app.until([&] { return shown("btn_lingjiangzhongxing_nor"); })) << "what was reached waits in the award centre";
}

TEST_F(ActivitiesTest, AfterMidnightTheOpenPageTellsOfTheNewDay)
{
    // Goes to one second before midnight in a single frame: from 12:30:00 that is 86400 - 45000 -
    // 1 = 41399 seconds. Half a second later it keeps the page's text, then crosses midnight and
    // returns the kept text. Callers compare that with what the page says afterwards.
    const auto passMidnight = [this] {
        const stage::DateTime time = stage::Clock::local(app.app().clock().seconds());
        app.frame(24 * 3600 - (time.hour * 60 + time.minute) * 60 - time.second - 1);
        app.step(0.5);
        const std::string before = app.textOf("ActivityView");
        app.step(2);
        return before;
    };
    for (const char* activity : {"10", "11"}) app.server().command(std::string("activity ") + activity + " on");
    app.server().command("pay gold_100");
    ActivityModule::openView(15);
    ASSERT_TRUE(app.until([&] { return shown("ActivityView/Btn_LingQu"); }));
    EXPECT_THAT(passMidnight(), HasSubstr("(1/2)"));
    EXPECT_THAT(app.textOf("ActivityView"), HasSubstr("(2/2)")) << "another day counts";

    ActivityModule::openView(16);
    app.step(0.5);
    passMidnight();
    // This is the third midnight since the activity was switched on: one passed on page 15 and one
    // just before. The text from before it still shows the full count, the text after it no longer
    // does.
    EXPECT_THAT(passMidnight(), HasSubstr("(100/100)"));
    EXPECT_THAT(app.textOf("ActivityView"), Not(HasSubstr("(100/100)"))) << "after three days it is over";
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("活动已经结束"));
    // One more midnight, which would show an award that is handed over again with each new day.
    // Equal results from find and rfind mean that the name occurs once.
    passMidnight();
    AwardCenterView::open();
    app.step(0.5);
    const std::string awards = app.textOf("AwardCenterView"), name = "单笔充值";
    EXPECT_NE(awards.find(name), awards.npos) << "what was reached waits in the award centre";
    EXPECT_EQ(awards.find(name), awards.rfind(name)) << "once";
}

TEST_F(ActivitiesTest, WhatWasRecommendedAndBoughtIsRecommendedNoLonger)
{
    app.login("小乙", "new");
    app.wait("MainView3");
    // Gold for exactly one plan, taken from the rules, so the test follows when the price changes.
    app.server().command("set gold " + std::to_string(rules::growthPlanPrice));
    ActivityModule::openView(2);
    ASSERT_TRUE(app.until([&] { return shown("icon_tuijian#2"); })) << "the first payment, and the plan";
    app.tap("Btn_GouMai");
    EXPECT_TRUE(app.until([&] { return !shown("icon_tuijian#2"); }));
    app.server().command("pay gold_100");
    EXPECT_TRUE(app.until([&] { return !shown("icon_tuijian"); }));
    EXPECT_TRUE(shown("ActivityView/ListView_LieBiao")) << "the page of the plan stays";
}

/// How many buttons of that name can be pressed.
int usable(TestApp& app, const std::string& name)
{
    // Goes through "#1", "#2" and so on until a number has no widget. Disabled buttons do not end
    // the count: of three with the middle one greyed out, two are usable.
    int count = 0, number = 1;
    while (const auto* button = dynamic_cast<stage::Widget*>(app.look(fmt::format("ActivityView/{}#{}", name, number++)))) count += button->enabled();
    return count;
}

/// Each page is there to be tried.
TEST(ReadyMadePlayers, HaveSomethingToClaimOnEachPage)
{
    const std::set<int> tellOnly{11, 12, 17}, forOthers{1};
    for (const std::string likeness : {"middle", "rich"}) {
        // A fresh app for each likeness, so the second player does not find what the first left
        // behind. Clock and activities are set before he logs in.
        TestApp app;
        app.server().command("clock Sat 12:30");  // there is a cake
        for (int activity = 1; activity <= 11; ++activity) app.server().command(fmt::format("activity {} on", activity));
        app.login("武松", likeness);
        app.wait("MainView3");
        for (const ActivityEntry& entry : activityEntries()) {
            if (tellOnly.contains(entry.key) || forOthers.contains(entry.key)) continue;
            ActivityModule::openView(entry.key);
            app.step(0.5);
            // Digs are shown as a number and not as buttons, so a page with that text starts from
            // its number and other pages from 0.
            int waiting = app.look("Text_KeTanBao") ? std::stoi(app.textOf("Text_KeTanBao")) : 0;
            for (const char* claim : {"Btn_LingQu", "Btn_Chi", "btn_mianfeichouqu"}) waiting += usable(app, claim);
            EXPECT_GT(waiting, 0) << likeness << ", page " << entry.key;
            EXPECT_LE(waiting, likeness == "rich" ? 2 : 9) << likeness << ", page " << entry.key << ": he has claimed most";
        }
    }
}

}  // namespace
