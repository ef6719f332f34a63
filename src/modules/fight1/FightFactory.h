// The way into the battle and out of it.
#pragma once
#include <functional>
#include <memory>

#include "libs/Singleton.h"
#include "protocol/services/common.h"

using protocol::FightPtr;

class Battle;

class FightSceneController : public Singleton<FightSceneController> {
public:
    /// Told the fight with its `winCamp`, and how to leave the battle.
    using EndCallback = std::function<void(const FightPtr& fight, std::function<void()> leave)>;

    /// Shows the loading screen, which hides the busy overlay, and plays the fight behind it.
    void startFight(FightPtr fight, EndCallback ended);
    /// Called when the last instruction has been played.
    void endCall(int winCamp, std::function<void()> leave);

    const FightPtr& fight() const { return fight_; }
    const std::shared_ptr<Battle>& battle() const { return battle_; }
    /// Ends the battle with everything that is under way in it. Its empty field stays until another view comes.
    void close();

private:
    FightPtr fight_;
    EndCallback ended_;
    std::shared_ptr<Battle> battle_;
};

class FightModel : public Singleton<FightModel> {
public:
    /// While the connection is lost the battle stands still.
    void setDisconnect(bool disconnected) { disconnected_ = disconnected; }
    bool getDisconnect() const { return disconnected_; }
    /// The end of a battle switches automatic play off: only who was cut off within one finds it as he left it.
    static void storeAutoFight(bool on);
    static bool storedAutoFight();
    /// Nothing outside a battle.
    static const FightPtr& getAllFightVo() { return FightSceneController::getInstance().fight(); }

private:
    bool disconnected_ = false;
};

struct EndFightInstExcutor2 {
    /// Tears the battle down; the main city follows half a second later. Does nothing when there is no battle.
    void exitCallback();
};

struct FightFactory {
    static FightSceneController& getFightSceneController() { return FightSceneController::getInstance(); }
    static FightModel& getFightModel() { return FightModel::getInstance(); }
    static EndFightInstExcutor2 getEndFightInstExcutor2() { return {}; }
    /// For whoever starts another fight right after this one.
    static void resetFight() { FightSceneController::getInstance().close(); }
};
