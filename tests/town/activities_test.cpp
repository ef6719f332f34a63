#include <gmock/gmock.h>

#include "manager/PlayerManager.h"
#include "modules/activity/ActivityModule.h"
#include "modules/activity/cornucopia/GeodeBoxView.h"
#include "modules/dailyTask/DailyTaskModule.h"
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
BOOST_DESCRIBE_STRUCT(Luck, (), (account))

namespace {

const server::Service luck([](server::ServiceTable& table) {
    table.receive<Luck>([](server::Game& game, const Luck& who) { game.change(*game.role(who.account, 1)).did(server::Task::winSection, 100); });
});

class ActivitiesTest : public testing::Test {
protected:
    ActivitiesTest()
    {
        app.login("时迁", "middle");
        app.wait("MainView3");
    }
    bool shown(std::string_view name) { return app.look(name) != nullptr; }

    TestApp app;
};

TEST_F(ActivitiesTest, EachTaskLeadsToWhereItIsDone)
{
    PlayerManager::getInstance().getPlayerInfo()->level = 60;
    app.server().command("clock Sat 5:00");  // a new day: nothing is done, and what brings most comes first
    const char* places[] = {"AdventureList", "TrialTower", "EquipmentView", "AdventureList", "SportsView", "SnatchView", "AdventureList", "QiuView",
        "FeastView", "FriendsView", "StarStoneView", "HomeView"};
    int place = 0;
    for (const char* opened : places) {
        DailyTaskModule::openDailyTaskView();
        ASSERT_TRUE(app.until([&] { return shown("btn_qianwang"); }));
        dynamic_cast<stage::ListView&>(app.wait("ListView_renwuneirong")).jumpTo(100.0 * place / 11);
        app.frame();
        app.tap("btn_qianwang#" + std::to_string(++place));
        EXPECT_TRUE(app.opened(opened)) << place;
        EXPECT_FALSE(shown("DailyTaskView"));
        SceneManager::removeAllUI();
        app.frame();
    }
}

TEST_F(ActivitiesTest, TheDigCanBeLeftAtAnyTime)
{
    app.server().command("activity 6 on");
    app.server().inbox().post("luck", Luck{"时迁"});
    app.step(0.1);
    for (const double after : {0.05, 0.5, 1.0, 1.5, 2.0, 3.5}) {
        GeodeBoxView2::open({50, 0, 5, "", "", {}, 0});
        app.step(0.1);
        app.tap("Icon_TanBao03");
        app.step(after);
        SceneManager::removeAllUI();
        app.step(3);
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
}

TEST_F(ActivitiesTest, APageThatIsOpenWhenItsActivityEndsTellsSo)
{
    app.server().command("activity 4 on");
    app.server().command("pay gold_100");
    ActivityModule::openView(8);
    ASSERT_TRUE(app.until([&] { return shown("ActivityView/Btn_LingQu"); }));
    app.server().command("activity 4 off");
    app.step(1.2);
    app.tap("ActivityView/Btn_LingQu");
    EXPECT_TRUE(app.until([&] { return shown("text_tishineirong") && app.textOf("text_tishineirong").find("活动已经结束") != std::string::npos; }));
    EXPECT_FALSE(shown("UsePropGetAwardWindow"));
    EXPECT_TRUE(app.until([&] { return shown("btn_lingjiangzhongxing_nor"); })) << "what was reached waits in the award centre";
}

}  // namespace
