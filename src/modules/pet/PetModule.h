#pragma once
#include "modules/lineup/HeroLineUpMainView.h"
#include "protocol/services/item.h"

struct PetModule {
    enum class Page { Treasures, Props };
    /// The bag of treasures and props.
    static void openPetView(Page page);
    static void openPetInfoView(const protocol::PackItemPtr& treasure, HeroLineUpMainView::DATA_TYPE whose);
};
