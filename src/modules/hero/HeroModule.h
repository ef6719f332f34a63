#pragma once
#include "modules/lineup/HeroLineUpMainView.h"
#include "protocol/services/hero.h"

struct HeroModule {
    /// The list of the player's heroes.
    static void openHeroView();
    /// One hero's card.
    static void showHeroInfo(const protocol::PlayerHeroPtr& hero, HeroLineUpMainView::DATA_TYPE whose);
};
