#pragma once
#include "game/data/DataCache.h"
#include "manager/PackageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/pve/PVEManager.h"
#include "protocol/game_model_const.h"
#include "tests/city/city_test.h"

using Const = protocol::GameModelConst;

/// A player before the list of chapters; "middle" has passed four of them.
class ChaptersTest : public CityTest {
protected:
    void enter(const std::string& likeness = "middle")
    {
        CityTest::enter(likeness);
        app.until([] { return PackageManager::getInstance().getEquipDebrisListData() != nullptr; });
    }
    std::string tip() { return app.textOf("text_tishineirong"); }
    protocol::PlayerInfo& player() { return *PlayerManager::getInstance().getPlayerInfo(); }
};
