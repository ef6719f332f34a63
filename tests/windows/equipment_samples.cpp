/*
 * Lists the equipment, refining and selling windows for the tests that open windows: each entry
 * has the window's name, a word for the variant and a function that opens it. The pieces are
 * looked up inside those functions, so they come from the player's data at the moment of opening
 * and not from when the list is built.
 */
#include <algorithm>

#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/equipment/EquipModule.h"
#include "modules/sell/SellModule.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "publicUi/PackVo.h"
#include "samples.h"

namespace {

using Whose = HeroLineUpMainView::DATA_TYPE;
using sellType = SellModule::sellType;
using protocol::PackItemPtr;

/// What the player's own hero wears.
PackItemPtr worn(int carrySlot) { return owned(owned(PlayerHeroManager::getInstance().getMyHero())->carry.items.at(std::size_t(carrySlot) - 1)); }

// The first argument of `owned` is the pack's list, the second decides by the item's table row;
// ids in the pack therefore need a row.
PackItemPtr piece(const std::function<bool(const ItemData&)>& fits)
{
    const PackPtr pack = owned(PackageManager::getInstance().getEquipListData());
    return owned(pack->items, [&](const PackItemPtr& item) { return fits(*DataCache::getItemData(item->itemId)); });
}
PackItemPtr plain()
{
    return piece([](const ItemData& row) { return row.equip().suitDataId == 0; });
}

// Whether EquipRefinedView shows a settled or a waiting result hangs on the piece alone:
// `worn(2)`, which is index 1 of the carried items, stands for the first and `worn(1)`, index 0,
// for the second.
const Samples equipment([] {
    // Both actions do nothing, so pressing their buttons changes nothing for later samples; cards
    // without them get an empty `CarriedActions`.
    const CarriedActions carried{[](View&) {}, [] {}};
    const auto card = [=](auto item, Whose whose, CarriedActions actions = {}) { EquipModule::showEquipInfoView(item, whose, actions); };
    return std::vector<Sample>{
        {"EquipmentView", "", EquipModule::showEquipView},
        {"EquipmentInfoView", "plain", [=] { card(plain(), Whose::myPlayer); }},
        {"EquipmentInfoView", "worn", [=] { card(worn(1), Whose::myPlayer, carried); }},
        {"EquipmentInfoView", "foreign",
            [=] {
                card(PackVo::createEquipPackItemVo(longestItem([](const ItemData& row) { return row.equip().suitDataId > 0; })), Whose::otherPlayer);
            }},
        {"EquipStrengthenView", "", [] { EquipModule::showEquipStrengthenView(worn(2)); }},
        {"EquipRefinedView", "settled", [] { EquipModule::showEquipRefinedView(worn(2)); }},
        {"EquipRefinedView", "waiting", [] { EquipModule::showEquipRefinedView(worn(1)); }},
        {"SellView", "heroes", [] { SellModule::opeSellView(sellType::hero); }},
        {"SellView", "equipment", [] { SellModule::opeSellView(sellType::equip); }},
        {"SellView", "props", [] { SellModule::opeSellView(sellType::prop); }},
        {"StarLevelSellSelectView", "heroes", [] { SellModule::opeStarLevelSellSelectView(sellType::hero, [](const auto&) {}); }},
        {"StarLevelSellSelectView", "equipment", [] { SellModule::opeStarLevelSellSelectView(sellType::equip, [](const auto&) {}); }},
    };
});

}  // namespace
