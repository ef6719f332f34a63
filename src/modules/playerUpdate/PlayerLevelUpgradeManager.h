#pragma once

/// Tells the player of a new level: at once in the main city, otherwise when the next result screen has closed.
struct PlayerLevelUpgradeManager {
    static void levelUpgrade();
    static void checkUpgradeView();
};
