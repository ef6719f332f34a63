#pragma once
#include <cstdint>

/// The arena.
struct SportsModule {
    enum class Page { Challenge = 1, Exchange };
    /// Tells from which level on it is open while it is not. After a fight it tells the prestige won.
    static void openSports(Page page = Page::Challenge, std::int64_t prestigeWon = 0);
};
