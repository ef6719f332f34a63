/*
 * Follows the loading screen from its request to the view after it: when it takes over, what its
 * bar and tips show, and that unreadable files do not stop it. Loading runs over frames, so the
 * tests wait with until() for a callback before they look at the result.
 */
#include "core_test.h"
#include "manager/LoadResourceManager.h"
#include "modules/login/LoginFactory.h"
#include "scenes/LoadingScene.h"
#include "scenes/LoadingTipsData.h"

TEST_F(CoreTest, TheLoadingScreenReplacesTheViewOnceItIsReadyAndItsBarNeverGoesBack)
{
    bool ready = false;
    SceneManager::addUI(std::make_shared<TestView>("TestWindow"));
    LoadingSceneFactory::show([&] { ready = true; }, SceneManager::sceneType::MAINCITY_SCENE);
    // Nothing has been replaced yet: the old view stays alive until the loading screen is ready.
    EXPECT_FALSE(SceneManager::isLoadFinish());
    EXPECT_FALSE(view->disposed());
    ASSERT_TRUE(play.until([&] { return ready; }, 5));
    EXPECT_EQ(SceneManager::getCurrentSceneName(), "LoadingScene");
    EXPECT_EQ(SceneManager::uiCount(), 0);
    // The order matters: 40 comes after 50.5 and must leave 50% standing, and 130 is capped at
    // 100%.
    for (const auto& [reported, shown] : {std::pair{30.0, "30%"}, std::pair{50.5, "50%"}, std::pair{40.0, "50%"}, std::pair{130.0, "100%"}}) {
        LoadingSceneFactory::progress(reported);
        EXPECT_NE(play.textOf("Label_5_0").find(shown), std::string::npos) << reported;
    }
}

TEST_F(CoreTest, AMissingOrBrokenFileHoldsNothingBack)
{
    std::vector<double> shares;
    const auto onEach = [&](double share) { shares.push_back(share); };
    // An empty table must report nothing, or its share would stand in front of the four expected
    // below.
    LoadResourceManager::loadAssetsTable({}, onEach);
    LoadResourceManager::loadAssetsTable({"actor_1112", "actor_nobody", "effs_nothing", "actor_1111"}, onEach);
    ASSERT_TRUE(play.until([&] { return !shares.empty() && shares.back() == 1; }, 5));
    // Four names give steps of 1/4, and a name without a file counts as done like the others.
    EXPECT_EQ(shares, (std::vector{0.25, 0.5, 0.75, 1.0}));
}

TEST(LoadingScreen, TellsOnlyWhatFitsThePlayer)
{
    TestApp play({}, {{"res/loading_tips.tsv", "20\t战\n0\t酒\n10\t马\n"}});
    const auto told = [](int level) {
        std::set<std::string> tips;
        // choose() may give another tip at each call, so fifty calls gather what can come up.
        for (int i = 0; i < 50; ++i) tips.insert(LoadingTipsData::choose(level));
        return tips;
    };
    EXPECT_EQ(told(0), std::set<std::string>{""});
    // The level has to be above the number in the first column: at 10 the tip marked 10 is still
    // left out, and at 0 there is none, not even the one marked 0.
    EXPECT_EQ(told(10), std::set<std::string>{"酒"});
    EXPECT_EQ(told(20), (std::set<std::string>{"酒", "马"}));
}

TEST(LoadingScreen, ComesUpWithoutItsPictures)
{
    TestApp play({}, {{"res/images/hero/big/161.png", "?"}, {"res/actor/actor_1111/actor_1111.puppet", "?"}});
    Client::prepare();
    bool ready = false;
    LoadingSceneFactory::show([&] { ready = true; });
    EXPECT_TRUE(play.until([&] { return ready; }, 5));
    LoadingSceneFactory::progress(10);
}

TEST_F(CoreTest, WindowsOpenOnTheLoginViewAfterALoadingScreen)
{
    // The login view is opened by the callback, once the loading screen is ready.
    LoadingSceneFactory::show(LoginFactory::showLoginView);
    play.wait("LoginView");
    SceneManager::addUI(std::make_shared<TestView>("TestWindow"));
    EXPECT_TRUE(play.look("TestWindow"));
}
