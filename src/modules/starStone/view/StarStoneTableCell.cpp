#include "modules/starStone/view/StarStoneTableCell.h"

#include "game/data/ItemData.h"
#include "game/rules/Stones.h"
#include "libs/Array.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "modules/pet/model/PetModel.h"
#include "protocol/services/item.h"
#include "utils/ItemUtils.h"

StarStoneTableCell::StarStoneTableCell(stage::Widget& cell, Type type, Act act)
    : ViewPart(cell),
      type_(type),
      name_(find<stage::Text>("Text_MingCheng")),
      icon_(std::make_shared<StarStoneIconCell>(StarStoneIconCell::Tap::openInfo, false))
{
    find("Panel_Icon").addChild(icon_);
    onTap("Btn_ShengJi", [this, act = std::move(act)] { act(stone_); });
}

void StarStoneTableCell::setData(const protocol::PackItemPtr& stone)
{
    stone_ = stone;
    const auto row = DataCache::getWarSoulData(stone->itemId);
    if (!row || !stone->extension) return widgets().setVisible(false);
    icon_->setData(stone);
    setNumber("Text_DengJi", stone->extension->level);
    name_.setText(row->name());
    find<stage::Image>("Bg_BiaoQian").setPicture(ItemUtils::getTextBgIcon(row->rarity()));
    ItemUtils::showStars(find("Panel_XingXing"), row->rarity());
    const bool worn = !stone->extension->heroId.none();
    setText("Text_ZhuangBeiYu", EquipmentModel::getEquipHeroName(stone->extension->heroId));
    setText("Text_ShuXing", rules::stones::isFood(*row) ? "" : PetModel::getPetAddAtt(*stone));
    if (type_ == Type::change)
        find<stage::Image>("Txt_ShengJi").setPicture(worn ? "images/NewUi/Text/text_agenghuan.png" : "images/NewUi/Text/text_azhuangbei.png");
}

stage::TableSource StarStoneTableCell::rows(const std::vector<protocol::PackItemPtr>& stones, Type type, Act act)
{
    return gridOf<StarStoneTableCell>("ZXZhanXingLB", {"Bg_XingShi01", "Bg_XingShi02"}, Array::toArray(stones, 2), type, std::move(act));
}
