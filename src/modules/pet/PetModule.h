#pragma once
#include "modules/lineup/HeroLineUpMainView.h"
#include "protocol/services/item.h"

struct PetModule {
    enum class Page { Treasures, Props };
    /// The bag of treasures and props.
    static void openPetView(Page page);
    /// The card of one treasure. `carried`: what it offers when it is opened from the hero who carries the treasure.
    static void openPetInfoView(const protocol::PackItemPtr& treasure, HeroLineUpMainView::DATA_TYPE whose, CarriedActions carried = {});
    /// The bag as a picker for one carry slot, 5 or 6. It closes once the player has chosen.
    static void openPetSelectView(int carrySlot, std::function<void(const protocol::PackItemPtr&)> choose);
};
