#pragma once
#include "modules/setting/SettingModel.h"
#include "stage/widgets/panel.h"

/// All things of one rarity in a list of the handbook. What the player has never had is grey.
class HandbookItem : public stage::Panel {
public:
    HandbookItem(const SettingModel::Items& items, int rarity);
    double getContenHeight() const { return size().height + gap; }

    static constexpr double width = 680, gap = 24;
};
