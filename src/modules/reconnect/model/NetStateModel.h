#pragma once
#include "libs/Singleton.h"
#include "stage/scheduler.h"

/// The tries to get the connection back.
class NetStateModel : public Singleton<NetStateModel> {
public:
    /// Sent over the app's events once the player is in the game again and his packs and heroes have come anew. Screens then draw them and
    /// ask for whatever else they show: what was asked for before the line was cut may have been done.
    static constexpr const char* RECONNECT_SUC_EVENT = "RECONNECT_SUC_EVENT";

    void setReconnectState(bool reconnected) { isConnectSuc_ = reconnected; }
    bool getReconnectState() const { return isConnectSuc_; }

    void startRecNet();  // every three seconds
    void netRecDone();   // no more tries
    /// Drops a try that is under way too: it must not succeed behind the player's back.
    void giveUp();
    /// The server has let the player in again.
    void reconnected();

private:
    void connect();

    bool isConnectSuc_ = false;
    stage::Scheduler::Id timer_ = 0;
    stage::Lifetime life_;
};
