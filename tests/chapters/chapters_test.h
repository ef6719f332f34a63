#pragma once
#include <gmock/gmock.h>

#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerManager.h"
#include "modules/pve/PVEManager.h"
#include "protocol/game_model_const.h"
#include "scenes/SceneManager.h"
#include "stage/log.h"
#include "test_app.h"

using testing::HasSubstr;
using testing::Not;
using Const = protocol::GameModelConst;

/// A player in the main city; "middle" has passed four chapters.
class ChaptersTest : public testing::Test {
protected:
    ChaptersTest()
    {
        stage::setLogSink([this](std::string_view line) { log.append(line).append("\n"); });
    }
    ~ChaptersTest() override { stage::setLogSink({}); }

    void enter(const std::string& likeness = "middle")
    {
        app.login("行者", likeness);
        app.wait("MainView3");
        app.until([] { return PackageManager::getInstance().getEquipDebrisListData() != nullptr; });
        app.step(1);
        log.clear();
    }
    void say(const std::string& command)
    {
        app.server().command(command);
        app.step(0.2);
    }
    bool shown(std::string_view name) { return app.look(name) != nullptr; }
    std::string tip() { return app.textOf("text_tishineirong"); }
    protocol::PlayerInfo& player() { return *PlayerManager::getInstance().getPlayerInfo(); }

    TestApp app;
    std::string log;
};
