/*
 * Gives window tests a running game that is logged in and stands in the main city, with helpers to
 * place a widget, touch an empty corner and ask whether something is on screen.
 */
#pragma once
#include <gmock/gmock.h>

#include "game/data/DataCache.h"
#include "manager/PackageManager.h"
#include "manager/PlayerManager.h"
#include "protocol/game_model_const.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "test_app.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

/// The main city of a player who has got somewhere.
class WindowsTest : public testing::Test {
protected:
    explicit WindowsTest(const std::string& likeness = "middle")
    {
        app.login("wu", likeness);
        app.wait("MainView3");
        // The main view may appear before the bag's data has arrived, so the tests wait for both.
        app.until([] { return PackageManager::getInstance().getEquipDebrisListData() != nullptr; });
        // Drops what the login logged, leaving a test only its own entries.
        app.log.clear();
    }

    template <class T> std::shared_ptr<T> put(std::shared_ptr<T> node)
    {
        // The fixed name lets tests address the widget as "node", for instance to drag it.
        node->setName("node");
        MainScene::getLayerByType(MainScene::Layer::UI_LAYER).addChild(node)->setPosition(300, 200);
        return node;
    }
    void touchBeside()
    {
        app.app().touches().begin(*app.app().scene(), 1, {5, 5});
        app.app().touches().end(1, {5, 5});
        app.frame();
    }
    // Answers for this moment without waiting, so let a frame pass first after a change.
    bool shown(std::string_view name) { return app.look(name) != nullptr; }

    TestApp app;
};
