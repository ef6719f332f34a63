#pragma once
#include "protocol/services/shop.h"

/// Presents a hero who was just won, with a flash, a voice and the way to one more.
struct GetHeroWindow {
    static void showRecruited(const protocol::RecruitedResultVo& recruited);
    /// From the limited-time draw. An open window shows this hero too, instead of another one.
    static void showDrawn(int heroId, bool canContinue);
    /// The player's own hero, whom the stars have made nobler.
    static void showRisen();
};
