/*
 * Cuts the connection in different places and follows the player from the hint to a new connection
 * or back to the login view. Commands to the test server cause the trouble: it drops, delays,
 * refuses or loses an answer. Taps answer the windows, and time passes through app.step, app.wait
 * and app.until, so the seconds given there are part of what is tested. A trouble has to be
 * prepared before the tap or the cut that is to meet it. The fixture enters the city first and
 * counts the reconnections that succeed.
 */
#include "link_test.h"
#include "modules/fight1/FightFactory.h"
#include "modules/hero/HeroModule.h"
#include "modules/mainCity/mainCityFactory.h"
#include "modules/reconnect/ReconnectModule.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/store/StoreControl.h"
#include "protocol/services/player.h"
#include "publicUi/CentralErrorWindows.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/GetHeroWindow.h"
#include "stage/devices.h"
#include "stage/draw/pictures.h"

namespace {

constexpr const char* hint = "ReconnectHintUI";
// A path is a window and a control in it. A second window of the same name is found with "#2"
// after the name.
constexpr const char* again = "ReconnectHintUI/Btn_ChongXinLianJie";

// The listener is set before entering, yet a single cut later leaves the count at exactly 1:
// entering the game is not counted as a reconnection.
class ReconnectTest : public LinkTest {
protected:
    ReconnectTest()
    {
        app.app().events().listen(NetStateModel::RECONNECT_SUC_EVENT, [this](const std::any&) { ++reconnected; });
        enter();
    }
    /// Nothing listens at this port.
    void unplug()
    {
        // Changes a copy and puts it back. The open connection is not touched, so a drop() has to
        // follow before the port matters.
        ServerData server = LoginFactory::getLoginModel().getCurrentServerData();
        server.port = 1;
        LoginFactory::getLoginModel().setCurrentServerData(server);
    }
    void drop(const std::string& reason = "") { app.server().command("drop " + reason); }
    static std::string view() { return SceneManager::getCurrentSceneName(); }
    // The flag in the fight model that holds a battle still while there is no connection.
    static bool frozen() { return FightFactory::getFightModel().getDisconnect(); }
    /// In again from the login view, as far as the loading screen that does not stand yet.
    void beginToEnter()
    {
        // Leaves the game at the moment when loading has begun and the login view is still the
        // current one. A failed ASSERT ends this helper only; the test that called it goes on.
        ReconnectModule::getInstance().openLoginUI();
        LoginFactory::getLoginControler().enterGame();
        ASSERT_TRUE(app.until([] { return !SceneManager::isLoadFinish(); }));
        ASSERT_EQ(view(), "LoginView");
    }

    int reconnected = 0;
};

TEST_F(ReconnectTest, ACutConnectionComesBackInTheCity)
{
    drop();
    app.wait(hint, 1);
    // Another button than the one for trying again, and the attempt begins all the same.
    app.tap("ReconnectHintUI/Btn_GuanBi");
    EXPECT_THAT(app.textOf("ReconnectUI"), testing::StartsWith("正在连接"));
    // A different pointer later means that the pack was loaded again. Holding the old list keeps
    // its address from being given to the new one.
    const PackPtr before = PackageManager::getInstance().getPropListData();
    ASSERT_TRUE(app.until([&] { return reconnected > 0; }, 5));
    EXPECT_FALSE(ReconnectModule::getInstance().getIsStart());
    app.waitGone("ReconnectUI", 2);
    EXPECT_TRUE(app.until([&] { return PackageManager::getInstance().getPropListData() != before; }));
    EXPECT_EQ(view(), "MainView3");
    EXPECT_EQ(reconnected, 1);
}

TEST_F(ReconnectTest, ASlowLineHasTheTimeThatItNeeds)
{
    drop();
    app.wait(hint, 1);
    app.tap(again);
    const auto line = [this](double seconds) {  // on which the server says nothing meanwhile
        // Runs frames of the client alone, 150 of them for 5 seconds. The socket's own address
        // then tells one connection from another.
        for (int frame = 0; frame < seconds * 30; ++frame) app.app().frame(1.0 / 30);
        return app.app().devices().socket->info().ownAddress;
    };
    // Not empty means that a connection is open. The same address after 10 seconds in all shows
    // that it is still the first try, which then succeeds as soon as the server answers.
    const std::string first = line(5);
    EXPECT_NE(first, "");
    EXPECT_EQ(line(5), first) << "the next try would end the one under way";
    EXPECT_TRUE(app.until([&] { return reconnected > 0; }, 1));
}

TEST_F(ReconnectTest, ACutOnTheWayIntoTheCityIsToldThere)
{
    beginToEnter();
    // The cut falls into the loading. The hint must wait for the city and not appear over the
    // login view.
    drop();
    app.wait(hint);
    EXPECT_EQ(view(), "MainView3");
    SceneManager::removeAllUI();
    app.tap(again);  // it stays until it has been answered
    EXPECT_TRUE(app.until([&] { return reconnected > 0; }, 5));
}

TEST_F(ReconnectTest, NothingFollowsThePlayerOutOfTheGame)
{
    // Three things are left behind on purpose: an open box, a loading that has not finished and a
    // window put off until the next view. The open box is why the message about the login is "#2"
    // below.
    CommonHintWindow::showWindow({}, {}, "?");
    SceneManager::setLoadFinish(false);
    FriendFullTipWindow::showWindow();  // would come up with the next view
    drop("duplicate_login");
    app.tap("CommonHintWindow#2/Button_QueDing");
    mainCityFactory::getMainViewController().showView();  // from a battle that he had just left
    app.step(1);
    EXPECT_EQ(view(), "LoginView");
    EXPECT_FALSE(app.look("CommonHintWindow"));

    // The same once more, with the cut during loading. The 3 seconds give the loading time to
    // finish, and it must not carry the player into the city after all.
    beginToEnter();
    drop("duplicate_login");
    app.tap("CommonHintWindow/Button_QueDing");
    app.step(3);
    EXPECT_EQ(view(), "LoginView");
    // Entering would bring up whatever was still waiting for a view, so the count has to be 0.
    enter();
    EXPECT_EQ(SceneManager::uiCount(), 0);
}

/// And the window with the last one, which offers another, is not: that has been paid.
TEST_F(ReconnectTest, AHeroWonJustBeforeTheCutIsThere)
{
    const auto heroes = [] { return PlayerHeroManager::getInstance().getHeroListWithoutSort()->heroVos.size(); };
    const auto reconnect = [&] {
        app.wait(hint, 1);
        app.tap(again);
        // exchange() reads the counter and sets it back to 0, so the next round does not take this
        // success for its own.
        EXPECT_TRUE(app.until([&] { return std::exchange(reconnected, 0) > 0; }, 5));
        app.waitGone("ReconnectUI", 2);
    };
    // Both parts count: the badge must be visible and must show this very picture.
    const auto saysWhoIsNew = [&] {
        const auto& badge = stage::find<stage::Image>(*app.look("btn_hero_nor"), "icon_tishi");
        return badge.visible() && badge.picture() == app.app().pictures().get("images/NewUi/Text/text_new.png");
    };
    // Given once for the whole loop, so it has to last for the draws of all three cases.
    for (const char* prepare : {"activity 1 on", "set gold 99999", "give 5501 60"}) app.server().command(prepare);
    // `action` is the request whose answer is to be lost, and `won` is the number of heroes it
    // must add.
    const struct {
        const char *window, *action;
        std::function<void()> open;
        std::size_t won;
    } cases[] = {
        {"GetHeroWindow", "shop.recruited", [] { StoreControl::getInstance().recruitedRequest(Const::PlayerShopVo_CONSTSTAR, 1); }, 1},
        {"EnlistOutcome10View", "shop.recruited", [] { StoreControl::getInstance().recruitedRequest(Const::PlayerShopVo_CONSTSTAR, 10); }, 10},
        {"GetHeroWindow", "activite.extractHero", [] { GetHeroWindow::showDrawn(504, true); }, 1},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.action + std::string(" with ") + each.window);
        each.open();
        app.wait(each.window);
        // Looking at the heroes takes the badge away. Without this, the heroes from open() would
        // still count as new and hide what the lost draw does.
        HeroModule::openHeroView();
        ASSERT_TRUE(app.opened("HeroView"));  // whoever was new has been seen
        // First a cut while no draw is under way: the window must survive it.
        drop();
        reconnect();
        EXPECT_TRUE(app.look(each.window)) << "nothing was lost";
        EXPECT_FALSE(saysWhoIsNew());

        const std::size_t before = heroes();
        // No drop() follows, as losing the answer also brings the hint. The draw counts
        // nevertheless: with 10 won, the list read after the reconnection is 10 longer than
        // `before`, although the client never saw the answer.
        app.server().command(std::string("lose ") + each.action);
        app.tap("btn_jixuzhaohuan");
        reconnect();
        EXPECT_EQ(heroes(), before + each.won);
        EXPECT_FALSE(app.look(each.window));
        EXPECT_TRUE(saysWhoIsNew());
    }
}

TEST_F(ReconnectTest, ThreeFailedRoundsLeadToTheLoginView)
{
    // Has to come before the cut, or the first try would find the server again.
    unplug();
    drop();
    for (int round = 1; round <= 3; ++round) {
        app.wait(hint, 1);
        app.tap(again);
        // Long enough for a try to fail and close its window. The hint then returns twice; after
        // the third round the message box takes its place.
        app.step(11.1);
        EXPECT_FALSE(app.look("ReconnectUI"));
    }
    EXPECT_FALSE(app.look(hint));
    EXPECT_THAT(app.textOf("Txt_TiShi"), testing::StartsWith("抱歉，暂时无法连接游戏"));
    app.tap("CommonHintWindow/Button_QueDing");
    EXPECT_EQ(view(), "LoginView");
    drop();
    app.step(1);
    EXPECT_FALSE(app.look(hint)) << "there is nothing to lose on the login view";
}

TEST_F(ReconnectTest, ANewPlayerIsNeverSentBack)
{
    PlayerManager::getInstance().getPlayerInfo()->newbie = true;
    // More than the three rounds after which the test above ends at the login view. With `newbie`
    // set, a failed try brings the hint again.
    ReconnectModule::getInstance().setReconnectTimes(5);
    unplug();
    drop();
    app.wait(hint, 1);
    app.tap(again);
    app.step(11.1);
    EXPECT_TRUE(app.look(hint));
}

TEST_F(ReconnectTest, AfterGivingUpATryDoesNotSucceedUnseen)
{
    app.server().command("delay player.relogin 10");
    drop();
    app.wait(hint, 1);
    app.tap(again);
    app.step(11.1);
    app.wait(hint, 1);
    // Time for the delayed answer to come in after the try was given up. It must neither count as
    // a success nor leave a connection open.
    app.step(10);
    EXPECT_EQ(reconnected, 0);
    EXPECT_FALSE(ServiceManager::getInstance().connected());
}

TEST_F(ReconnectTest, WhoeverCannotGoOnIsTold)
{
    const struct {
        const char *name, *prepare, *text;
    } cases[] = {{"duplicate login", "drop duplicate_login", "您的帐号已从其它地方登录！"}, {"missing service", "hide", "您选择的服务器还没有开启"}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        // Compared as a string, since two pointers would be compared by address. A missing service
        // is met while reconnecting, so this case needs a cut and a tap first; the other command
        // makes the cut itself.
        if (each.prepare == std::string("hide")) {
            drop();
            app.wait(hint, 1);
            app.tap(again);
        }
        app.server().command(each.prepare);
        ASSERT_TRUE(app.until([this] { return app.look("CommonHintWindow") != nullptr; }, 5));
        // Longer than a try lasts, so a further hint or a second box would have shown up by now.
        app.step(12);
        EXPECT_THAT(app.textOf("CommonHintWindow/Txt_TiShi"), testing::StartsWith(each.text));
        EXPECT_TRUE(frozen()) << "a battle would go on asking";
        EXPECT_FALSE(app.look("CommonHintWindow#2")) << "one box, however often the player has logged in";
        EXPECT_FALSE(app.look(hint));
        EXPECT_FALSE(app.look("ReconnectUI"));
        EXPECT_EQ(reconnected, 0);
        app.tap("CommonHintWindow/Button_QueDing");
        EXPECT_EQ(view(), "LoginView");
        enter();
    }
}

TEST_F(ReconnectTest, ARefusedReloginLeadsToTheLoginView)
{
    for (const char* refusal : {"expire", "refuse player.relogin 99998"}) {
        SCOPED_TRACE(refusal);
        drop();
        app.wait(hint, 1);
        // Set between the cut and the tap, so that it meets the relogin and not the connection
        // before it.
        app.server().command(refusal);
        app.tap(again);
        EXPECT_TRUE(app.until([] { return view() == "LoginView"; }, 5));
        EXPECT_EQ(reconnected, 0);
        EXPECT_FALSE(app.look("ReconnectUI"));
        EXPECT_EQ(LoginFactory::getLoginModel().getToken(), "") << "it would be refused again";
        enter();
    }
}

TEST_F(ReconnectTest, ABattleStandsStillUntilItIsLeft)
{
    // No battle is fought here: scene type and loading state are set by hand, and that is what the
    // hint goes by.
    SceneManager::setCurrentSceneType(SceneManager::sceneType::BATTLE_SCENE);
    SceneManager::setLoadFinish(false);
    drop();
    app.step(2);
    EXPECT_FALSE(app.look(hint)) << "not over the loading screen";
    SceneManager::setLoadFinish(true);
    app.step(1.1);
    EXPECT_TRUE(app.look(hint));
    EXPECT_TRUE(frozen());
    app.tap(again);
    EXPECT_TRUE(app.until([&] { return reconnected > 0; }, 5));
    EXPECT_FALSE(frozen());
    // The reconnection leads out of the battle, and does so once.
    EXPECT_EQ(logged("exitCallback"), 1);

    drop();
    app.wait(hint, 1);
    EXPECT_TRUE(frozen());
    // Giving up must release the battle just as a success does.
    app.tap("ReconnectHintUI/Btn_FanHuiDengLu");
    EXPECT_EQ(view(), "LoginView");
    EXPECT_FALSE(frozen()) << "the next battle would stand still";
}

TEST_F(ReconnectTest, AnExpiredLoginAsksOnce)
{
    // The reload stays without an answer, so a request is still pending when the trouble begins.
    app.server().command("delay item.getPack 60");
    PackageManager::getInstance().reload();
    app.step(1.5);
    // Two refused requests and then a cut are three reasons for a hint, and one hint must come of
    // them. The refusal is ordered again before the second request.
    for (int i = 0; i < 2; ++i) {
        app.server().command("refuse player.randomName 99998");
        ServiceAction::makeRequest(protocol::PlayerService::randomNameRequest(1));
        app.step(0.2);
    }
    drop();
    app.step(0.5);
    EXPECT_TRUE(app.look(hint));
    EXPECT_FALSE(app.look("ReconnectHintUI#2"));
    app.tap(again);  // no waiting tip lies over it
}

}  // namespace
