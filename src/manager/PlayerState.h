#pragma once
#include <algorithm>
#include <vector>

#include "sys/eventSystem/event_dispatcher.h"

/// A manager or model that holds something of the player who is logged in.
class PlayerState : public EventDispatcher {
public:
    /// Another player has logged in: whatever it holds of the former one goes. Its listeners stay.
    virtual void forget() = 0;

    static void forgetAll()
    {
        for (PlayerState* each : std::vector(all())) each->forget();
    }

protected:
    PlayerState() { all().push_back(this); }
    virtual ~PlayerState() { std::erase(all(), this); }

private:
    static std::vector<PlayerState*>& all()
    {
        static std::vector<PlayerState*> states;
        return states;
    }
};
