#pragma once
#include "publicUi/Rewards.h"

/// What a gift holds, side by side in an area that scrolls sideways.
inline void showInStrip(stage::ScrollView& strip, const Rewards::Items& items)
{
    constexpr double iconWidth = 130;
    strip.content().removeAllChildren();
    const auto icons = std::make_shared<stage::Panel>(stage::Size{iconWidth * double(items.size()), strip.size().height});
    Rewards::fillRow(*icons, items, std::max(1, int(items.size())));
    strip.setInnerSize(icons->size());
    strip.content().addChild(icons);
}
