#pragma once
#include "libs/Singleton.h"

/// How the last fight in the tower went, until the tower has told it.
class TrialTowerModel : public Singleton<TrialTowerModel> {
public:
    void setIsWin(bool won) { isWin_ = won; }
    bool getIsWin() const { return isWin_; }
    /// Won, but the floor's condition was not met.
    void setIsFloorWin(bool won) { isFloorWin_ = won; }
    bool getIsFloorWin() const { return isFloorWin_; }

private:
    bool isWin_ = false, isFloorWin_ = false;
};

/// The trial tower.
struct TrialTower {
    static void show();
};
