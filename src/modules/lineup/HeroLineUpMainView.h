#pragma once
#include "protocol/services/player.h"

/// The line-up window.
struct HeroLineUpMainView {
    /// Whose heroes and items a window shows: those of others can only be looked at.
    enum class DATA_TYPE { myPlayer = 1, otherPlayer = 2 };

    static void show();
    static void showOtherPlayer(const protocol::ShowPlayerVo& player);
};
