#include "conf.h"
#include "core_test.h"
#include "game/base/GameSystem.h"
#include "modules/login/LoginFactory.h"
#include "scenes/LoadingScene.h"
#include "stage/devices.h"
#include "stage/log.h"

TEST(Start, UpdatesResourcesWhereThisBuildHasSome)
{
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
        GameSystem::pretend(each.platform);
        conf::getCurrent().split = each.split;
        play.app().devices().preferences->setFlag("DOWNLOAD_SPILT_PACKET", each.secondPack);
        play.start();
        EXPECT_TRUE(play.until([] { return SceneManager::getCurrentScene() != nullptr; }));
        EXPECT_EQ(SceneManager::getCurrentSceneName(), each.first);
    }
    GameSystem::pretend(stage::platformName());
}

TEST_F(CoreTest, ErrorsAreShownInTheTestEnvironmentOnly)
{
    stage::reportError("no such hero");
    EXPECT_FALSE(play.look("NewTest"));
    conf::getInstance().use("test");
    stage::reportError("no such hero");
    stage::reportError("no such item");
    play.show("error");
    EXPECT_NE(play.textOf("NewTest#2").find("no such item"), std::string::npos);
    play.tap("NewTest#2/关闭");
    play.tap("NewTest/关闭");
    EXPECT_FALSE(play.look("NewTest"));
}

TEST_F(CoreTest, WindowsOpenOnTheLoginViewAfterALoadingScreen)
{
    LoadingSceneFactory::show(LoginFactory::showLoginView);
    play.wait("LoginView");
    SceneManager::addUI(std::make_shared<TestView>("TestWindow"));
    EXPECT_TRUE(play.look("TestWindow"));
}
