#pragma once
#include "game/data/DataCache.h"
#include "publicUi/IconPanel.h"

/// One of two props in a row of the shop's shelf.
class PropsListItem : ViewPart {
public:
    explicit PropsListItem(stage::Widget& cell);
    void setData(const ShopPropsData* goods);

private:
    void showOffer();
    void buy();

    const std::shared_ptr<IconPanel> icon_;
    const ShopPropsData* goods_ = nullptr;
};
