#pragma once
#include <gmock/gmock.h>

#include "game/base/GameScreen.h"
#include "manager/PlayerManager.h"
#include "modules/mainCity/MainView3.h"
#include "modules/mainCity/mainCityFactory.h"
#include "scenes/SceneManager.h"
#include "stage/log.h"
#include "test_app.h"

using testing::HasSubstr;
using testing::Not;

/// A player in the main city. Features that are not there yet write their name to the log when they are opened.
class CityTest : public testing::Test {
protected:
    CityTest()
    {
        stage::setLogSink([this](std::string_view line) { log.append(line).append("\n"); });
    }
    ~CityTest() override { stage::setLogSink({}); }

    void enter(const std::string& likeness = "middle")
    {
        app.login("城里人", likeness);
        app.wait("MainView3");
        app.step(1);
        log.clear();
    }
    void say(const std::string& command)
    {
        app.server().command(command);
        app.step(0.2);
    }
    bool shown(std::string_view name) { return app.look(name) != nullptr; }
    /// The window stands open, or the feature has written its name to the log.
    bool opened(std::string_view view) { return SceneManager::getUIByName(view) || log.find(view) != std::string::npos; }
    std::string tipAfterTap(const std::string& button)
    {
        app.step(3);  // the former tip goes
        log.clear();
        app.tap(button);
        return shown("text_tishineirong") ? app.textOf("text_tishineirong") : "";
    }
    MainView3& city() { return *mainCityFactory::getMainViewController().view(); }

    TestApp app;
    std::string log;
};
