#pragma once
#include <functional>

#include "libs/Singleton.h"
#include "protocol/message.h"
#include "protocol/services/athletics.h"

/// What the arena asks the server. A fight goes on when the window that began it has closed, so no window asks for it itself.
class SportsControl : public Singleton<SportsControl> {
public:
    /// The answer reaches whoever listens to the SportsModel.
    static void getAthleticsInfoRequest();

    // One at a time, until the fight is over; while one is under way these do nothing.
    static void challengeRequest(int rank);
    static void multiChallengeRequest(int rank, std::function<void(const protocol::AthleticsMultiResultVo&)> done, int times = 5);
    /// Whatever was under way keeps nobody back any more: a window of the arena opens or closes, or the line is there again.
    static void free() { getInstance().busy_ = false; }

    static void exchangeRequest(int rowId, int count, std::function<void()> done);

private:
    static void failed(const protocol::AppException* error);

    bool busy_ = false;
};
