#pragma once
#include "protocol/services/player.h"

/// The line-up window.
struct HeroLineUpMainView {
    static void showOtherPlayer(const protocol::ShowPlayerVo& player);
};
