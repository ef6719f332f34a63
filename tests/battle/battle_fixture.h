// Hand-written fights on a clock that the test steps.
#pragma once
#include <gmock/gmock.h>
#include <set>

#include "modules/fight1/Battle.h"
#include "modules/fight1/FightFactory.h"
#include "protocol/game_model_const.h"
#include "stage/draw/digits.h"
#include "test_app.h"

using namespace protocol;
using Const = GameModelConst;

template <class Kind> InstPtr inst(Kind kind) { return std::make_shared<const Inst>(std::move(kind)); }

/// The player's fighters have the numbers 1 to 6, the enemies 11 to 16; each stands on the seat of his last digit.
inline FightUnitVo unit(int id, int heroDataId, std::int64_t hp = 1000) { return {id, id > 10, id % 10, heroDataId, hp, hp, 0, 100, "", false}; }

inline UnitHitInst hit(int target, std::int64_t damage, std::int64_t hp) { return {target, 2, damage, hp, false, false, 0, 0}; }

inline AttackInst attack(int attacker, int skill, std::vector<UnitHitInst> hits) { return {attacker, skill, false, 0, std::move(hits), {}}; }

class BattleTest : public testing::Test {
protected:
    BattleTest()
    {
        app.login("hero");
        app.wait("MainView3", 20);
    }

    /// The end of the fight leads straight back to the city.
    void play(std::vector<InstPtr> instructions, int mode = Const::FightVo_MODE_DEMO)
    {
        const auto fight = std::make_shared<FightVo>();
        fight->mode = mode, fight->sectionDataId = 1, fight->instructions = std::move(instructions);
        FightFactory::getFightSceneController().startFight(fight, [this](const FightPtr& played, const std::function<void()>& leave) {
            won = played->winCamp;
            leave();
            leave();  // a second tap
        });
    }

    bool backInTheCity()
    {
        const bool back = app.until([this] { return app.look("MainView3") && !app.look("FightScene"); }, 60);
        app.app().drawScene();  // lets go of the pictures of the battle
        return back;
    }
    static Battle& battle() { return *FightFactory::getFightSceneController().battle(); }
    static Actor& actor(int id) { return *battle().units.getActorById(id); }
    static bool away(int id) { return actor(id).position() != actor(id).seat(); }

    TestApp app;
    std::optional<int> won;
};
