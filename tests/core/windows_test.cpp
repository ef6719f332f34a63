#include "core_test.h"
#include "scenes/BusyScene.h"
#include "scenes/LoadingScene.h"

namespace {

std::shared_ptr<TestView> window(const std::string& name = "TestWindow") { return std::make_shared<TestView>(name); }

}  // namespace

TEST_F(CoreTest, TheMaskKeepsTouchesFromTheViewWhileAWindowIsOpen)
{
    tapMiddle();
    EXPECT_EQ(view->taps, 1);
    const auto open = window();
    SceneManager::addUI(open);
    tapMiddle();
    EXPECT_EQ(view->taps, 1);
    EXPECT_EQ(open->taps, 1);
    MainScene::setSwalowTouches(false);
    open->setVisible(false);
    tapMiddle();
    EXPECT_EQ(view->taps, 2);
    SceneManager::removeUI(*open);
    EXPECT_TRUE(open->disposed());
    tapMiddle();
    EXPECT_EQ(view->taps, 3);
}

TEST_F(CoreTest, TheBusyOverlayStopsEveryTouchAndOnlyWhileItIsShown)
{
    const auto open = window();
    SceneManager::addUI(open, MainScene::Layer::SYSMSG_LAYER);
    BusyScene::show();
    tapMiddle();
    EXPECT_EQ(open->taps, 0);
    BusyScene::hide();
    tapMiddle();
    EXPECT_EQ(open->taps, 1);
}

TEST_F(CoreTest, TwoWindowsOfAClassAreBothKnown)
{
    const auto first = window(), second = window();
    SceneManager::addUI(first);
    SceneManager::addUI(second);
    EXPECT_EQ(SceneManager::getUIByName("TestWindow"), second.get());
    SceneManager::removeUI(*second);
    EXPECT_EQ(SceneManager::getUIByName("TestWindow"), first.get());
    SceneManager::addUI(window());
    SceneManager::removeAllUI();
    EXPECT_TRUE(first->disposed());
    EXPECT_EQ(SceneManager::getUIByName("TestWindow"), nullptr);
    EXPECT_EQ(SceneManager::uiCount(), 0);
}

TEST_F(CoreTest, WindowsOpenedDuringAChangeOfViewAppearWithTheNextOne)
{
    SceneManager::setLoadFinish(false);
    const auto waiting = window("Waiting"), closed = window("Closed");
    SceneManager::addUI(waiting, MainScene::Layer::MSG_LAYER);
    SceneManager::addUI(closed);
    EXPECT_EQ(SceneManager::uiCount(), 2);
    EXPECT_EQ(SceneManager::getUIByName("Waiting"), nullptr);
    SceneManager::removeUI(*closed);

    SceneManager::showScene(std::make_shared<TestView>("Loading"));
    EXPECT_FALSE(waiting->onStage());
    EXPECT_TRUE(view->disposed());

    SceneManager::setLoadFinish(true);
    SceneManager::showScene(std::make_shared<TestView>("City"));
    EXPECT_TRUE(waiting->shown());
    EXPECT_EQ(waiting->parent(), &MainScene::getMsgLayer());
    EXPECT_EQ(SceneManager::getUIByName("Waiting"), waiting.get());
    EXPECT_EQ(SceneManager::uiCount(), 1);
    EXPECT_EQ(SceneManager::getUIByName("Closed"), nullptr);
    EXPECT_EQ(SceneManager::getCurrentSceneName(), "City");
}

TEST_F(CoreTest, TheLoadingScreenReplacesTheViewOnceItIsReadyAndItsBarNeverGoesBack)
{
    bool ready = false;
    SceneManager::addUI(window());
    LoadingSceneFactory::show([&] { ready = true; }, SceneManager::sceneType::MAINCITY_SCENE);
    EXPECT_FALSE(SceneManager::isLoadFinish());
    EXPECT_FALSE(view->disposed());
    ASSERT_TRUE(play.until([&] { return ready; }, 5));
    EXPECT_EQ(SceneManager::getCurrentSceneName(), "LoadingScene");
    EXPECT_EQ(SceneManager::uiCount(), 0);
    for (const auto& [reported, shown] : {std::pair{30.0, "30%"}, std::pair{50.5, "50%"}, std::pair{40.0, "50%"}, std::pair{130.0, "100%"}}) {
        LoadingSceneFactory::progress(reported);
        EXPECT_NE(play.textOf("Label_5_0").find(shown), std::string::npos) << reported;
    }
}
