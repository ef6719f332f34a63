#pragma once
#include "modules/lineup/HeroLineUpMainView.h"
#include "protocol/services/common.h"

struct EquipModule {
    /// The equipment bag.
    static void showEquipView();
    /// For who comes from the city: where its dot waits.
    static void openWhatWaits();
    /// The card of one piece. `carried`: what it offers when it is opened from the hero who wears the piece.
    static void showEquipInfoView(const protocol::PackItemPtr& equipment, HeroLineUpMainView::DATA_TYPE whose, CarriedActions carried = {});

    static void showEquipStrengthenView(const protocol::PackItemPtr& equipment);
    /// Asks first what refining has brought before.
    static void showEquipRefinedView(const protocol::PackItemPtr& equipment);
};
