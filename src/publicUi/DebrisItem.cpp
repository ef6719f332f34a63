#include "publicUi/DebrisItem.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "modules/fetchWayShow/FetchWayView.h"
#include "protocol/services/item.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

void DebrisItem::setData(const protocol::PackItemPtr& entry)
{
    const auto row = DataCache::getItemData(entry->itemId);
    if (!row) return;
    const bool enough = entry->count >= row->debris().needCount;
    setVisibleOf("text_huoqu", !enough);
    setVisibleOf("text_hecheng", enough);
    TextFieldUtils::setTextRarityOutline(find<stage::Text>("Text_yingxiongmingzi"), row->rarity(), row->name());
    setText("text_lvshuzi", fmt::format("{}/{}", entry->count, row->debris().needCount));
    find<stage::Image>("Bg_mingchen").setPicture(ItemUtils::getTextBgIcon(row->rarity()));
    find<stage::Image>("ic_tubiao").setPicture(ItemUtils::getItemSmallIcon(row->icon()));
    ItemUtils::showStars(find("Panel_XingXing"), row->rarity());

    onTap("ic_tubiao", [this, row] {
        if (inspect_) inspect_(*row);
    });
    onTap("text_huoqu", [row] { FetchWayView::show(*row); });
    onTap("text_hecheng", [this, id = entry->id] { compound_(id); });
}
