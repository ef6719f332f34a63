#pragma once
#include "game/data/DataCache.h"

/// Tells that something new is open. The guide goes on when the player has read it.
struct NewSystemView {
    static void showView(const GuideStepData& step);
};
