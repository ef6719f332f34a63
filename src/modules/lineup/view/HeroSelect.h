#pragma once

/// Puts one of the heroes who stand nowhere into a place of the line-up: 1 to 6, or 11 to 16 for backups.
struct HeroSelect {
    static void showHeroSelectView(int place);
};
