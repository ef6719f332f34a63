#pragma once
#include <functional>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"

/// Tells the player of a new level: at once in the main city, otherwise when the next result screen or reward window asks.
class PlayerLevelUpgradeManager : public Singleton<PlayerLevelUpgradeManager>, public PlayerState {
public:
    static void levelUpgrade();
    /// Shows the window that waits, if there is one; `closed` is called only then.
    static void checkUpgradeView(std::function<void()> closed = {});
    static bool ifNeedUpgradeShow() { return getInstance().waiting_; }

    void forget() override { waiting_ = false; }

private:
    bool waiting_ = false;
};
