#pragma once
#include "modules/lineup/HeroLineUpMainView.h"
#include "protocol/services/item.h"

struct EquipModule {
    /// The equipment bag.
    static void showEquipView();
    static void showEquipInfoView(const protocol::PackItemPtr& equipment, HeroLineUpMainView::DATA_TYPE whose);
};
