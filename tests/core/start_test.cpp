/*
 * Runs the client from its start to a scene and through a second login, and checks how errors are
 * reported. Platform, configuration and log sink are set from outside the app, so the tests set
 * them before the step that depends on them. The login test compares what the managers hold after
 * each player has entered.
 */
#include "conf.h"
#include "core_test.h"
#include "game/base/GameSystem.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/login/LoginFactory.h"
#include "net/kt9/ServiceManager.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"
#include "stage/devices.h"
#include "stage/log.h"

TEST(Start, UpdatesResourcesWhereThisBuildHasSome)
{
    // A loading screen comes first on android with split 1 while the second pack is not set, and
    // on ios with split 0 while it is set. The other two cases go straight to the login.
    const struct {
        const char* platform;
        int split;
        bool secondPack;
        const char* first;
    } cases[] = {
        {"unknown", 1, true, "LoginView"},
        {"android", 1, false, "LoadingScene"},
        {"mac", 0, false, "LoginView"},
        {"ios", 0, true, "LoadingScene"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(std::string(each.platform) + (each.secondPack ? " with the second pack" : ""));
        TestApp play;
        // Platform, split and flag have to stand before start(), which chooses the first scene.
        GameSystem::pretend(each.platform);
        conf::getCurrent().split = each.split;
        play.app().devices().preferences->setFlag("DOWNLOAD_SPILT_PACKET", each.secondPack);
        play.start();
        EXPECT_TRUE(play.until([] { return SceneManager::getCurrentScene() != nullptr; }));
        EXPECT_EQ(SceneManager::getCurrentSceneName(), each.first);
    }
    // The pretended platform outlives the TestApp, so the real one is put back for later tests.
    GameSystem::pretend(stage::platformName());
}

TEST(Start, ASecondLoginBringsTheOtherPlayersThings)
{
    TestApp play;
    const auto things = [&] {
        // Waits for the city and for the item list, since the list may arrive after the view.
        EXPECT_TRUE(play.until([] { return SceneManager::getCurrentSceneName() == "MainView3" && PackageManager::getInstance().getPropListData(); }));
        return std::pair(PlayerHeroManager::getInstance().getUseSize(), PackageManager::getInstance().getPropListData()->items.size());
    };
    play.login("林冲", "rich");
    const auto rich = things();
    EXPECT_EQ(Client::loginNumber(), 1);

    ServiceManager::getInstance().closeSocket();
    LoginFactory::showLoginView();
    // The token has to be set before enterGame(), which logs in with it.
    LoginFactory::getLoginModel().setToken(play.server().loginToken("武松", "middle"));
    LoginFactory::getLoginControler().enterGame();
    const auto middle = things();
    EXPECT_EQ(Client::loginNumber(), 2);
    EXPECT_EQ(PlayerManager::getInstance().getPlayerInfo()->name, "武松");
    // Pairs are compared by heroes first, and by items only if the heroes are equally many.
    EXPECT_LT(middle, rich);
}

TEST_F(CoreTest, ErrorsAreShownInTheTestEnvironmentOnly)
{
    stage::reportError("no such hero");
    EXPECT_FALSE(play.look("NewTest"));
    conf::getInstance().use("test");
    stage::reportError("no such hero");
    stage::reportError("no such item");
    play.show("error");
    // Two errors open two windows, and "#2" names the second of them. It is closed first, then the
    // one below.
    EXPECT_NE(play.textOf("NewTest#2").find("no such item"), std::string::npos);
    play.tap("NewTest#2/关闭");
    play.tap("NewTest/关闭");
    EXPECT_FALSE(play.look("NewTest"));
}

// Kept out of line so that it has a frame of its own, whose name can appear in the log. at(3) on
// an empty string throws std::out_of_range.
[[gnu::noinline]] void openAnItemThatIsGone() { std::ignore = std::string().at(3); }

TEST_F(CoreTest, AnErrorTellsWhoThrewItUnlessAChannelReadsTheLog)
{
    for (const bool channel : {false, true}) {
        conf::getInstance().useSdk(channel);
        std::string log;
        stage::setLogSink([&log](std::string_view line) { log += line; });
        stage::guard(openAnItemThatIsGone);
        stage::setLogSink({});
        // Without a channel the name must be in the log, with one it must be missing.
        EXPECT_EQ(log.find("openAnItemThatIsGone") == std::string::npos, channel) << log;
    }
}
