#include "modules/guild/view/GuildPropsListItem.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "publicUi/PropInfoWindow.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

void GuildPropsListItem::setItemData(const GuildGoods& goods)
{
    if (const auto item = DataCache::getItemData(goods.itemId)) {
        find<stage::Image>("ic_tubiao01").setPicture(ItemUtils::getSmallIcon(*item));
        find<stage::Image>("bg_biaoqian07").setPicture(ItemUtils::getTextBgIcon(item->rarity()));
        TextFieldUtils::setTextRarityOutline(
            find<stage::Text>("text_daojumingcheng"), item->rarity(), fmt::format("{} x{}", item->name(), goods.amount));
        onTap("ic_tubiao01", [item] { PropInfoWindow::showWindow(*item); });
    }
    setNumber("text_gongxianno", goods.price);
    setNumber("text_duihuanshuliangno", goods.left);
    setVisibleOf("text_duihuanshuliang1", goods.isTreasure);
    setVisibleOf("text_duihuanshuliang", !goods.isTreasure);
    setVisibleOf("text_duihuandengji", goods.levelNeeded > 0);
    setText("text_duihuandengji", fmt::format("{}级客栈可兑换", goods.levelNeeded));
    onTap("btn_duihuan", [this, goods] { exchange_(goods); });
}
