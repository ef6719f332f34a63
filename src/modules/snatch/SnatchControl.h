#pragma once
#include <functional>

#include "libs/Singleton.h"
#include "protocol/message.h"
#include "protocol/services/snatch.h"

/// What the raids ask the server. A fight goes on when the window that began it has closed, so no window asks for it itself.
class SnatchControl : public Singleton<SnatchControl> {
public:
    /// The answer reaches whoever listens to the SnatchModel.
    static void getPetDebrisData();

    // One at a time, until the fight is over. They go for the fragment that the model holds.
    /// Raids that target. `settled` runs when it needed no fight; `again` says that the last battle still stands.
    static void snatchRequest(const protocol::SnatchPlayerVo& target, std::function<void(bool gotFragment)> settled, bool again = false);
    static void snatchMultiTimesRequest(const protocol::SnatchPlayerVo& target, std::function<void(const protocol::SnatchMultiResultVo&)> done);

    static bool underWay() { return getInstance().busy_; }
    /// Whatever was under way keeps nobody back any more: a window of the raids opens or closes, or the line is there again.
    static void free() { getInstance().busy_ = false; }

private:
    struct Raid;
    static void send(const Raid& raid);
    static void failed(const protocol::AppException* error);

    bool busy_ = false;
};
