#pragma once
#include <functional>
#include <vector>

#include "protocol/services/common.h"

/// A list of rewards: what the player has received, or what waits to be claimed.
struct AttainPropsWindow {
    enum Title {
        TITLE_TYPE_DEFAULT,
        TITLE_TYPE_DECOMPOSE,
        TITLE_TYPE_REBORM,
        TITLE_TYPE_ONLINE_GIFT,
        TITLE_TYPE_REGISTRATION,
        TITLE_TYPE_OPEN_SERVER,
        TITLE_TYPE_LEVEL,
        TITLE_TYPE_TRIALTOWER,
        TITLE_TYPE_DAILYTASK  // stays open after its button, until its caller closes it
    };
    enum State { AWARD_STATE_NONE, AWARD_STATE_GOT, AWARD_STATE_CANGET, AWARD_STATE_CANNOTGET };

    /// `confirm` runs before the window closes, and only for its button.
    static void showWindow(const std::vector<protocol::DropItemVo>& rewards, Title title = TITLE_TYPE_DEFAULT, std::function<void()> confirm = {},
        State state = AWARD_STATE_NONE);
};
