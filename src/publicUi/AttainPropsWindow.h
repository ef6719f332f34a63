#pragma once
#include <vector>

#include "protocol/services/common.h"

/// Shows what the player has received.
struct AttainPropsWindow {
    enum Title { TITLE_TYPE_DEFAULT, TITLE_TYPE_REGISTRATION, TITLE_TYPE_OPEN_SERVER, TITLE_TYPE_LEVEL };
    static void showWindow(const std::vector<protocol::DropItemVo>& rewards, Title title = TITLE_TYPE_DEFAULT);
};
