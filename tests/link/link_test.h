/*
 * The common ground of the link tests: a client with its own server in one process. The
 * constructor stops at the login view, so a test may act before the login or call enter() to load
 * a player. After that, tests either push notices through the server or hand them over directly
 * with notice(), and read the managers, the screen or the log.
 */
#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client.h"
#include "game/services/service_notify_listeners.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/PlayerManager.h"
#include "modules/login/LoginFactory.h"
#include "net/kt9/ServiceManager.h"
#include "protocol/game_model_const.h"
#include "protocol/notifications.h"
#include "scenes/SceneManager.h"
#include "test_app.h"

using Const = protocol::GameModelConst;

/// The client and its server, before anybody logs in.
class LinkTest : public testing::Test {
protected:
    LinkTest()
    {
        // The app member is already built here, since members are constructed before the body
        // runs.
        Client::prepare();
        LoginFactory::showLoginView();
    }

    /// Logs in as the login view does, and waits until everything has been loaded.
    void enter(const std::string& name = "middle", const std::string& likeness = "middle")
    {
        ServerData server;
        server.id = server.accessId = 1;
        server.host = "127.0.0.1";
        server.port = app.server().port();
        LoginFactory::getLoginModel().setCurrentServerData(server);
        LoginFactory::getLoginModel().setToken(app.server().loginToken(name, likeness));
        LoginFactory::getLoginControler().enterGame();
        // Being in the main scene is not enough: the data loaded after it is waited for too. A
        // failed wait ends this function but not the test that called it.
        ASSERT_TRUE(app.until([] {
            return SceneManager::getCurrentSceneName() == "MainView3" && PackageManager::getInstance().getEquipDebrisListData() &&
                PlayerAdventureManager::getInstance().getPlayerAdventureVo();
        }));
    }

    /// As if the server had sent it.
    template <class Notice> static void notice(const Notice& record) { handleNotice(protocol::toValue(record)); }

    static protocol::PlayerChatNotify message(int channel, const std::string& text)
    {
        protocol::PlayerChatNotify made;
        made.channel = channel, made.content = text;
        return made;
    }

    /// How often this has been logged.
    int logged(const std::string& text) const
    {
        int count = 0;
        for (auto at = app.log.find(text); at != std::string::npos; at = app.log.find(text, at + 1)) ++count;
        return count;
    }

    TestApp app;
};
