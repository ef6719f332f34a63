#pragma once
#include <gmock/gmock.h>

#include "game/base/GameScreen.h"
#include "manager/PlayerManager.h"
#include "modules/mainCity/MainView3.h"
#include "modules/mainCity/mainCityFactory.h"
#include "scenes/SceneManager.h"
#include "test_app.h"

using testing::HasSubstr;
using testing::Not;

/// A player in the main city.
class CityTest : public testing::Test {
protected:
    void enter(const std::string& likeness = "middle")
    {
        app.login("城里人", likeness);
        app.wait("MainView3");
        app.step(1);
        app.log.clear();
    }
    void say(const std::string& command)
    {
        app.server().command(command);
        app.step(0.2);
    }
    /// After a cut.
    void reconnect()
    {
        app.wait("ReconnectHintUI", 2);
        app.step(0.5);
        app.tap("ReconnectHintUI/Btn_ChongXinLianJie");
        app.waitGone("ReconnectUI", 10);
        app.step(0.5);
    }
    bool shown(std::string_view name) { return app.look(name) != nullptr; }
    std::string tipAfterTap(const std::string& button)
    {
        app.step(3);  // the former tip goes
        app.tap(button);
        return shown("text_tishineirong") ? app.textOf("text_tishineirong") : "";
    }
    MainView3& city() { return *mainCityFactory::getMainViewController().view(); }

    TestApp app;
};
