#pragma once
#include "game/data/DataCache.h"
#include "scenes/View.h"

/// One of two VIP gift bags in a row of the shop's list.
class GiftListItem : ViewPart {
public:
    explicit GiftListItem(stage::Widget& cell);
    void setData(const VipGiftBagData* bag);

private:
    void showState();

    const VipGiftBagData* bag_ = nullptr;
};
