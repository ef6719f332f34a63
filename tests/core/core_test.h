// The client up to its first view, with a view and windows to play with.
#pragma once
#include <gtest/gtest.h>

#include "client.h"
#include "game/base/GameScreen.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "test_app.h"

/// Counts the taps that reach its middle.
class TestView : public View {
public:
    explicit TestView(std::string cname) : View(std::move(cname))
    {
        const auto area = addChild(std::make_shared<stage::Widget>());
        area->setSize({300, 300});
        area->setAnchor({0.5, 0.5});
        area->onTap([this] { ++taps; });
    }
    int taps = 0;
};

class CoreTest : public testing::Test {
protected:
    CoreTest()
    {
        Client::prepare();
        SceneManager::showUiScene(view);
    }
    void tapMiddle()
    {
        play.app().touches().begin(*play.app().scene(), 1, GameScreen::centre());
        play.app().touches().end(1, GameScreen::centre());
    }

    TestApp play;
    std::shared_ptr<TestView> view = std::make_shared<TestView>("TestView");
};
