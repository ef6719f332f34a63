#pragma once
#include <functional>

#include "protocol/services/common.h"

class View;

/// The line-up window.
struct HeroLineUpMainView {
    /// Whose heroes and items a window shows: those of others can only be looked at.
    enum class DATA_TYPE { myPlayer = 1, otherPlayer = 2 };

    static void show();
    /// Opens with the places for star stones.
    static void showStarStones();
    static void showOtherPlayer(const protocol::ShowPlayerVo& player);
};

/// What an item's card offers when it is opened from the hero who carries the item. Without these it offers neither.
struct CarriedActions {
    std::function<void(View& card)> takeOff;  // closes the card once the server has agreed
    std::function<void()> change;             // the card closes by itself
};
