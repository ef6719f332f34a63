#include "modules/lineup/view/StarStoneItem.h"

#include <fmt/format.h>
#include <limits>

#include "game/base/GameSystem.h"
#include "game/data/ItemData.h"
#include "manager/ErrorMessageManager.h"
#include "manager/GameConstManager.h"
#include "modules/lineup/model/LineUpModel.h"
#include "modules/starStone/view/looks.h"
#include "protocol/services/item.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

namespace {

/// Rarities 1 and 2 look the same.
std::string pictureOf(int rarity) { return fmt::format("images/NewUi/Icon/icon_zbozhu0{}.png", std::max(1, rarity - 1)); }

}  // namespace

StarStoneItem::StarStoneItem(stage::Widget& slot, int place, StarStoneModule::Equip equip)
    : ViewPart(slot),
      openLevel_(GameConstManager::getInstance().getStarStoneOpenLevel(place).value_or(std::numeric_limits<int>::max())),
      equip_(std::move(equip))
{
    onTap("bg_dikuang", [this] { click(); });
    setNumber("txt_shuzi", openLevel_);
    setData(nullptr, {});
}

void StarStoneItem::setData(const protocol::PackItemPtr& stone, const protocol::Id& playerHeroId)
{
    const auto row = stone && stone->extension ? DataCache::getWarSoulData(stone->itemId) : nullptr;
    stone_ = row ? stone : nullptr;
    playerHeroId_ = playerHeroId;
    const bool locked = LineUpModel::getInstance().level() < openLevel_;
    for (const char* lock : {"icon_denjikaifang", "txt_shuzi"}) setVisibleOf(lock, locked);

    setVisibleOf("bg_biaoqian", row);
    find<stage::Image>("icon_bozhu").setPicture(row ? pictureOf(row->rarity()) : "images/NewUi/Icon/icon_zbozhu06.png");
    setText("text_lv", row ? std::to_string(stone->extension->level) : "");
    auto& name = find<stage::Text>("text_mingcheng");
    TextFieldUtils::setTextRarityOutline(name, row && !GameSystem::isIOS() ? row->rarity() : 0, row ? row->name() : "");
    if (row) find<stage::Image>("bg_biaoqian").setPicture(ItemUtils::getTextBgIcon(row->rarity()));
    starStone::showLight(find("Panel_eff"), row ? *row : WarSoulData());
}

void StarStoneItem::click()
{
    const bool own = LineUpModel::getInstance().ifPlayerData();
    if (LineUpModel::getInstance().level() < openLevel_) return ErrorMessageManager::showTip(fmt::format("{}级开放", openLevel_));
    if (stone_ && own) return StarStoneModule::openStarStoneInfoView(stone_, guarded(equip_));
    if (stone_) return StarStoneModule::openStarStoneInfoView(*DataCache::getWarSoulData(stone_->itemId));
    if (own && playerHeroId_) StarStoneModule::openStarStoneSelectView(playerHeroId_, guarded(equip_));
}
