#include "modules/starStone/view/StarStoneIconCell.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "modules/starStone/StarStoneModule.h"
#include "modules/starStone/model/StarStoneModel.h"
#include "modules/starStone/view/looks.h"
#include "protocol/services/item.h"
#include "utils/ItemUtils.h"

namespace {

const stage::TextStyle levelStyle{.size = 20, .edgeWidth = 2};

}  // namespace

StarStoneIconCell::StarStoneIconCell(Tap tap, bool withName) : Cell("ZXPanel"), tap_(tap), level_(std::make_shared<stage::Text>("", levelStyle))
{
    setVisibleOf("Bg_YanSe", withName);
    setVisibleOf("Text_MingCheng", withName);
    level_->setAnchor({1, 0});
    level_->setPosition(108, 36);
    addChild(level_);
    onTap("Ic_Icon", [this] { choose(); });
}

void StarStoneIconCell::setData(const protocol::PackItemPtr& stone)
{
    stone_ = stone;
    level_->setText(fmt::format("Lv.{}", stone->extension ? stone->extension->level : 0));
    if (const auto kind = DataCache::getWarSoulData(stone->itemId)) show(*kind);
    updateSelectState();
}

void StarStoneIconCell::setData(const ItemData* kind) { show(*kind); }

void StarStoneIconCell::show(const ItemData& kind)
{
    kind_ = &kind;
    find<stage::Image>("Bg_YanSe").setPicture(ItemUtils::getTextBgIcon(kind.rarity()));
    setText("Text_MingCheng", kind.name());
    find<stage::Image>("Ic_Icon").setPicture(starStone::icon(kind.rarity()));
    starStone::showLight(find("Panel_Eff"), kind);
}

void StarStoneIconCell::updateSelectState()
{
    setVisibleOf("Ic_Dui", tap_ == Tap::selectIcon && stone_ && StarStoneModel::getInstance().chosen(stone_->id));
}

void StarStoneIconCell::choose()
{
    if (!stone_) return kind_ ? StarStoneModule::openStarStoneInfoView(*kind_) : void();
    if (tap_ == Tap::openInfo) return StarStoneModule::openStarStoneInfoView(stone_);
    StarStoneModel& model = StarStoneModel::getInstance();
    model.choose(stone_->id, !model.chosen(stone_->id));
    updateSelectState();
}

StarStoneIconPanelCell::StarStoneIconPanelCell(double width, StarStoneIconCell::Tap tap)
{
    for (int i = 0; i < inRow; ++i) {
        const auto icon = addChild(std::make_shared<StarStoneIconCell>(tap));
        const double room = width / inRow;
        icon->setPosition(i * room + (room - icon->size().width) / 2, 0);
        icons_.push_back(icon);
    }
    setSize({width, icons_.front()->size().height + 5});
}

void StarStoneIconPanelCell::updateSelectState()
{
    for (const auto& icon : icons_) icon->updateSelectState();
}
