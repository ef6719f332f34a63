#pragma once
#include "modules/lineup/HeroLineUpMainView.h"
#include "protocol/services/common.h"

struct PetModule {
    enum class Page { Props, Treasures };
    /// The bag of props and treasures.
    static void openPetView(Page page);
    /// The bag as a picker for one carry slot, 5 or 6. It closes once the player has chosen.
    static void openPetSelectView(int carrySlot, std::function<void(const protocol::PackItemPtr&)> choose);
    /// The card of one treasure. `carried`: what it offers when it is opened from the hero who carries the treasure.
    static void openPetInfoView(const protocol::PackItemPtr& treasure, HeroLineUpMainView::DATA_TYPE whose, CarriedActions carried = {});

    /// Where a treasure learns from others. The player is told when it can't.
    static void openPetStrengthenView(const protocol::PackItemPtr& treasure);
    /// Where it is tamed, step by step. The server is asked first what the next step takes.
    static void openTreasureStrengthenView(const protocol::PackItemPtr& treasure);
};
