#pragma once
#include <string>

/// The territory.
struct SiteModule {
    /// Says so when the territory is still closed for the player.
    static void openSiteView(bool afterVictory = false);
    /// What to tell the player after the attack under way, if it is won.
    static inline std::string tips;
};
