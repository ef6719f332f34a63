#pragma once
#include <cstdint>
#include <optional>

/// The arena.
struct SportsModule {
    enum class Page { Challenge = 1, Exchange, Ranking };
    /// Tells from which level on it is open while it is not. After a fight it tells the prestige won. Without any number, not even 0, the
    /// list of rivals opens at the player's own place.
    static void openSports(Page page = Page::Challenge, std::optional<std::int64_t> prestigeWon = {});
};
