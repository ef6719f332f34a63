#pragma once
#include <string>

/// The territory.
struct SiteModule {
    /// Says so when the territory is still closed for the player. One map is open at a time.
    static void openSiteView(bool afterVictory = false);
    /// What to tell the player after the attack under way, if it is won.
    static inline std::string tips;

    // The dialogs of a city that the map shows.
    static void openAttackCityView(int siteId);
    static void openCityUpgradeView(int siteId);
    static void openCitySpecialtyInfoView(int siteId);
};
