/*
 * Opens a window that offers the pack's equipment for one carry slot, two pieces to a row, and
 * hands the chosen one to the caller. openView filters and sorts the pieces before it builds the
 * window, and the cells rely on that: they read each item's extension without checking it. Picker
 * opens the list near the first piece that nobody wears and wraps the caller's callback, so that a
 * choice also closes the window.
 */
#include "modules/lineup/view/EquipSelectedView.h"

#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "libs/Array.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "modules/lineup/model/LineUpModel.h"
#include "protocol/services/item.h"
#include "publicUi/GridRow.h"
#include "publicUi/ItemCell.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

namespace {

using protocol::PackItemPtr;
using Choose = std::function<void(const PackItemPtr&)>;

class EquipListItem : ViewPart {
public:
    EquipListItem(stage::Widget& cell, Choose choose) : ViewPart(cell), choose_(std::move(choose)) {}

    void setData(const PackItemPtr& item)
    {
        const auto row = DataCache::getItemData(item->itemId);
        if (!row) return;
        find<stage::Image>("ic_tubiao01").setPicture(ItemUtils::getItemSmallIcon(row->icon()));
        find<stage::Image>("bg_biaoqian07").setPicture(ItemUtils::getTextBgIcon(row->rarity()));
        TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_juesemingcheng"), row->rarity(), row->name());
        setNumber("text_dengji", item->extension->level);
        setNumber("text_pinji", row->quality());
        setText("text_shuxing", EquipmentModel::getEquipAtt(*item));
        // An empty name means that nobody wears the piece, and the line stays blank.
        const std::string wearer = PlayerHeroManager::getInstance().getHeroName(item->extension->heroId);
        find<stage::Text>("text_zhuangbeiyu").setColor(textColor::green);
        TextFieldUtils::customTextRarityOutline(find<stage::Text>("text_zhuangbeiyu"), wearer.empty() ? "" : "装备于" + wearer);
        ItemUtils::showStars(find("Panel_xingxing"), row->rarity());
        // A piece's type is also its carry slot, so it serves to ask for the better item known for
        // the selected hero. The dot marks the piece with that very id.
        setVisibleOf("icon_tishi", LineUpModel::getInstance().getSuitableEquip(row->type()) == item->extension->id);
        ItemCell::showSuitGlow(find("ic_dikuang"), row->equip().suitDataId ? row->rarity() : 0);
        // The callback holds its own pointer to the item, so the piece stays alive as long as the
        // button can be tapped.
        onTap("btn_qianghua", [this, item] { choose_(item); });
    }

private:
    const Choose choose_;
};

class Picker : public Window {
public:
    Picker(const PackItems& items, Choose choose) : Window("EquipSelectedView", "GengHuanZhuangBei"), table_(find("Panel_equip"))
    {
        closeOn("btn_close_nor");
        // The choice is passed on before the window closes, because the cells of this window hold
        // the callback that is running.
        const Choose chosen = [this, choose = std::move(choose)](const PackItemPtr& item) {
            choose(item);
            close();
        };
        // A piece is free when its heroId leads to none of the player's heroes.
        const auto free = std::ranges::find_if(
            items, [](const PackItemPtr& item) { return !PlayerHeroManager::getInstance().getPlayerHeroVo(item->extension->heroId); });
        // When every piece is worn, the list starts at the top.
        const int first = free == items.end() ? 0 : int(free - items.begin() + 1) / 2 - 1;
        table_.lazyLoad(
            gridOf<EquipListItem>("GengHuanZhuangBeiLB", {"bg_zizhikuang01", "bg_zizhikuang02"}, Array::toArray(items, 2), chosen), first);
    }

private:
    TableViewUtils table_;
};

}  // namespace

void EquipSelectedView::openView(int carrySlot, Choose choose)
{
    const PackPtr pack = PackageManager::getInstance().getEquipListData();
    // A copy, so that filtering and sorting leave the pack's own list as it is. Without a pack the
    // window opens empty.
    PackItems items = pack ? pack->items : PackItems{};
    std::erase_if(items, [carrySlot](const PackItemPtr& item) {
        const auto row = DataCache::getItemData(item->itemId);
        // Pieces without an extension or without item data go as well, not just those for other
        // slots.
        return !item->extension || !row || row->type() != carrySlot;
    });
    // Has to come before the window is made, which works out its starting row from this order.
    EquipmentModel::sort(items);
    SceneManager::addUI(std::make_shared<Picker>(items, std::move(choose)));
}
