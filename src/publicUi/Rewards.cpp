#include "publicUi/Rewards.h"

#include <fmt/format.h>

#include "game/data/ItemTables.h"
#include "manager/GiftBagManager.h"
#include "publicUi/IconPanel.h"

namespace {

std::shared_ptr<IconPanel> iconOf(const protocol::DropItemVo& reward)
{
    const auto icon = std::make_shared<IconPanel>();
    if (const ItemData* item = DataCache::getItemData(reward.itemDataId)) icon->setData(*item, reward.count);
    return icon;
}

}  // namespace

Rewards::Items Rewards::inBag(const PropsData& bag) { return GiftBagManager::getDropItems(fmt::format("{}", fmt::join(bag.logicParams, ","))); }

void Rewards::fillRow(stage::Widget& row, const Items& items, int inRow)
{
    const double room = row.size().width / inRow;
    double left = 0;
    for (const protocol::DropItemVo& item : items) {
        const auto icon = row.addChild(iconOf(item));
        icon->setPosition(left + (room - icon->size().width) / 2, 0);
        left += room;
    }
}

void Rewards::append(stage::ListView& list, const Items& items)
{
    for (const protocol::DropItemVo& item : items) list.append(iconOf(item));
}
