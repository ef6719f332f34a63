/*
 * A gift list whose first rows can be targets of the guide.
 */
#pragma once
#include "modules/gift/GiftListView.h"

class LevelGiftView : public GiftListView {
public:
    LevelGiftView();

private:
    void rowShown(stage::Node& row, int index) override;
    void claimed(int index) override;
};
