// What happens when the connection is lost: the game stands still, the player is asked, and either the link comes back or the
// way leads to the login view.
#pragma once
#include <string>

#include "libs/Singleton.h"
#include "stage/scheduler.h"

class ReconnectModule : public Singleton<ReconnectModule> {
public:
    /// The connection is lost, or the login has expired. False, and harmless, on the login view and while it is being dealt with.
    bool offlineProc();
    bool getIsStart() const { return isStart_; }
    /// Nothing leads back into this game: the player reads why, a battle stands still meanwhile, and then he is on the login view.
    void endGame(const std::string& reason);

    void openReconnectHintUI();
    /// The only way back to the login view: ends the link, the tries to get it back, the battle, all windows, and what is known of the player.
    void openLoginUI();

    /// Tries that the player has started since the last success.
    void setReconnectTimes(int times) { times_ = times; }
    int getReconnectTimes() const { return times_; }

    /// The player is back in: a battle is left, and everything is asked for again. When it has come, the screens are told.
    void conneSucRefreshGameState();

private:
    void showHintUI();
    void endBattleToMainCity();
    void endWait();

    int times_ = 0;
    bool isStart_ = false;
    stage::Scheduler::Id battleLoading_ = 0;
    stage::Lifetime life_;
};
