#pragma once
#include <functional>

#include "game/data/DataCache.h"
#include "modules/lineup/HeroLineUpMainView.h"
#include "protocol/services/common.h"

struct HeroModule {
    /// The list of the player's heroes.
    static void openHeroView();
    /// For who comes from the city: where its dot waits. The guide begins with the heroes.
    static void openWhatWaits();

    /// The items that his bonds name: part of a plain sentence, underlined, or leading to where they are found.
    enum class Links { None, Off, On };
    /// One hero's card. `exchange` is what its change button does before the card closes.
    static void showHeroInfo(
        const protocol::PlayerHeroPtr& hero, HeroLineUpMainView::DATA_TYPE whose, std::function<void()> exchange = {}, Links links = Links::Off);
    /// The same for the hero that fragments make, with bonds in plain sentences.
    static void showDebrisInfo(const HeroDebrisData& debris);

    /// Lets the player choose one of those heroes that `filter` lets through. The picker stays until `chosen` closes it.
    using Heroes = std::vector<protocol::PlayerHeroPtr>;
    static void selectHero(
        std::function<Heroes(const Heroes&)> filter, std::function<void(const protocol::PlayerHeroPtr& hero, View& picker)> chosen);

    static void openAdvance(const protocol::PlayerHeroPtr& hero);
    static void openUpgrade(const protocol::PlayerHeroPtr& hero);
};
