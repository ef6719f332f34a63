#pragma once

/// The arena.
struct SportsModule {
    enum class Page { Challenge = 1, Exchange };
    /// Tells from which level on it is open while it is not.
    static void openSports(Page page = Page::Challenge);
};
