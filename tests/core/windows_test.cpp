#include "core_test.h"
#include "manager/TouchManager.h"
#include "protocol/services/player.h"
#include "scenes/BusyScene.h"
#include "stage/draw/pictures.h"
#include "stage/puppets/figures.h"
#include "stage/widgets/image.h"

namespace {

std::shared_ptr<TestView> window(const std::string& name = "TestWindow") { return std::make_shared<TestView>(name); }

/// Waits for everything that a window can wait for.
class WaitingView : public View {
public:
    static constexpr Event<> news{"NEWS"};

    WaitingView(EventDispatcher& dispatcher, int& calls) : View("Waiting")
    {
        const auto call = [&calls] { ++calls; };
        listen(dispatcher, news, call);
        listen("news", call);
        every(0.1, call);
        after(0.1, call);
        ask(protocol::PlayerService::randomNameRequest(1), {}, [call](const protocol::AppException*) { call(); });
    }
};

/// Closes when the player taps beside its box.
class BoxWindow : public Window {
public:
    BoxWindow() : Window("BoxWindow", "TiShi02") { TouchManager::addTouchNode(*this, find("bg_tishikuang")); }
};

}  // namespace

TEST_F(CoreTest, WhatAWindowWaitsForEndsWithIt)
{
    EventDispatcher dispatcher;
    int open = 0, closed = 0;
    const auto first = std::make_shared<WaitingView>(dispatcher, open), second = std::make_shared<WaitingView>(dispatcher, closed);
    SceneManager::addUI(first);
    SceneManager::addUI(second);
    SceneManager::removeUI(*second);
    play.step(0.15);
    dispatcher.dispatchEvent(WaitingView::news);
    play.app().events().send("news");
    EXPECT_EQ(open, 5);
    EXPECT_EQ(closed, 0);
}

TEST_F(CoreTest, ATapBesideItsFrameClosesAWindow)
{
    const auto touch = [&](stage::Vec2 from, stage::Vec2 to) {
        play.app().touches().begin(*play.app().scene(), 1, from);
        play.app().touches().end(1, to);
        play.frame();
        return play.look("BoxWindow") != nullptr;
    };
    const stage::Vec2 inside = GameScreen::centre(), beside{20, 20};
    SceneManager::addUI(std::make_shared<BoxWindow>());
    EXPECT_TRUE(touch(inside, beside));
    EXPECT_FALSE(touch(beside, inside));
}

TEST_F(CoreTest, AWindowClosedByATapLetsGoOfItsPictures)
{
    SceneManager::addUI(std::make_shared<BoxWindow>());
    stage::App& app = play.app();
    const std::weak_ptr<const stage::Picture> picture = app.pictures().get("images/NewUi/Icon/icon_paiming01.png");
    SceneManager::getUIByName("BoxWindow")->addChild(std::make_shared<stage::Image>())->setPicture(picture.lock());
    app.touches().begin(*app.scene(), 1, {20, 20});
    app.touches().end(1, {20, 20});
    play.step(0.2);
    EXPECT_TRUE(picture.expired());
}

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

TEST_F(CoreTest, AClosingWindowLeavesTheFiguresOfAViewUnderWay)
{
    stage::Figures& figures = play.app().figures();
    const auto close = [&] {
        const auto open = window();
        SceneManager::addUI(open);
        SceneManager::removeUI(*open);
        return figures.held("actor_1112");
    };
    figures.loadNow("actor/actor_1112/actor_1112");
    SceneManager::setLoadFinish(false);
    EXPECT_TRUE(close());
    SceneManager::setLoadFinish(true);
    EXPECT_FALSE(close());
}

TEST_F(CoreTest, HoweverAWindowEndsTheViewGetsItsTouchesBack)
{
    const auto first = window(), second = window();
    SceneManager::addUI(first);
    SceneManager::addUI(second);
    second->dispose();
    tapMiddle();
    EXPECT_EQ(view->taps, 0) << "another one is open";
    EXPECT_EQ(SceneManager::uiCount(), 1);
    first->dispose();
    tapMiddle();
    EXPECT_EQ(view->taps, 1);
    EXPECT_EQ(SceneManager::uiCount(), 0);
}
