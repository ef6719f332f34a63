#include "modules/setting/HandbookItem.h"

#include "game/data/ItemData.h"
#include "publicUi/IconPanel.h"
#include "utils/DisplayObjectUtils.h"
#include "utils/ItemUtils.h"

namespace {

constexpr int inRow = 5;
constexpr double head = 54, rowHeight = 135, columnStep = 135, rowStep = 128;
constexpr double ends = 20;  // of the ground, that keep their shape

std::shared_ptr<IconPanel> iconOf(const ItemData& item)
{
    const auto icon = std::make_shared<IconPanel>(IconPanel::ICON);
    icon->setData(item);
    if (SettingModel::getInstance().isEntity(item.id())) return icon;
    icon->removeEquipSuitEffect();
    icon->setTouchable(false);
    DisplayObjectUtils::setDisplayGray(&stage::find(*icon, "ic_icon"));
    DisplayObjectUtils::setDisplayGray(&stage::find(*icon, "bg_yanse"));
    return icon;
}

}  // namespace

HandbookItem::HandbookItem(const SettingModel::Items& items, int rarity)
{
    const int rows = (int(items.size()) + inRow - 1) / inRow;
    setPicture("images/NewUi/BackGround/bg_beijing10.png");
    setSlices({ends, ends, ends, ends});
    setSize({width, rows * rowHeight + head});

    const auto plate = addChild(std::make_shared<stage::Image>("images/NewUi/BackGround/bg_xingxingdikuang.png"));
    plate->setPosition(width / 2, size().height - head / 2);
    ItemUtils::showStars(*plate, rarity);

    const double left = (width - inRow * columnStep) / 2;
    for (int place = 0; place < int(items.size()); ++place) {
        const auto icon = addChild(iconOf(*items[std::size_t(place)]));
        icon->setPosition(left + place % inRow * columnStep, size().height - head - rowStep * (place / inRow + 1));
    }
}
