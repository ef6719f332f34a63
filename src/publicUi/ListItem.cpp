#include "publicUi/ListItem.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "manager/EffectManager.h"
#include "publicUi/IconPanel.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

void ListItem::setData(const protocol::DropItemVo& reward)
{
    if (glow_) std::exchange(glow_, nullptr)->dispose();
    const auto item = DataCache::getItemData(reward.itemDataId);
    setVisible(item != nullptr);
    if (!item) return;

    find<stage::Image>("Ic_DiKuang01").setPicture(ItemUtils::getItemSmallIcon(item->icon()));
    TextFieldUtils::setTextRarityOutline(find<stage::Text>("Text_WupinMingChen"), item->rarity(), item->name());
    find<stage::Image>("bg_wupinmingcheng").setPicture(ItemUtils::getTextBgIcon(item->rarity()));
    setText("Text_MiaoShu", item->intro());
    setText("Text_ShuLiang", fmt::format("x{}", reward.count));
    find<stage::Image>("Ic_BiaoShi").setPicture(item->equip().suitDataId ? "images/NewUi/Icon/icon_taozhuang.png" : IconPanel::getBadge(*item));
    if (!item->equip().suitDataId) return;
    const auto& frame = find("Ic_DiKuang02");
    glow_ = frame.parent()->addChild(EffectManager::getEquipSuitEffect(item->rarity()));
    glow_->setPosition(frame.position());
}
