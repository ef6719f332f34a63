/*
 * Shows one carry slot of a hero and carries out what a tap on it starts. A filled slot opens the
 * item's card; an empty one in the player's own line-up leads to a choice of items or to where a
 * simple piece is found. Card and choice report back through callbacks, which end in an equip
 * request to the server. A chosen item is drawn before the answer comes, and since nothing here
 * takes it back after a refusal, the owner of refused_ has to draw the real state again.
 */
#include "modules/lineup/view/EquipItem.h"

#include <array>

#include "game/base/GameSystem.h"
#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/equipment/EquipModule.h"
#include "modules/fetchWayShow/FetchWayView.h"
#include "modules/lineup/model/LineUpModel.h"
#include "modules/lineup/view/EquipSelectedView.h"
#include "modules/pet/PetModule.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "publicUi/ItemCell.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

using Guide = GuideParamsData::arrayView;
using protocol::FormationService;
using protocol::PackItemPtr;
using Whose = HeroLineUpMainView::DATA_TYPE;

namespace {

// Slots 1 to 4 hold equipment, later ones treasures. The table of simplest pieces covers just the
// first four, so it must not be asked about a treasure slot.
constexpr int firstTreasure = 5;
constexpr std::array kinds = {"武器", "头盔", "衣服", "饰品", "典籍", "坐骑"};
constexpr std::array simplest = {2110, 2210, 2310, 2410};  // for each slot of equipment a piece that every player can get

// 0 means that the guide does not know this slot.
int guideWidget(int carrySlot) { return carrySlot == 1 ? Guide::widget_equip1 : carrySlot == firstTreasure ? Guide::widget_equip5 : 0; }

}  // namespace

EquipItem::EquipItem(stage::Widget& slot, int carrySlot, std::function<void()> refused)
    : ViewPart(slot), carrySlot_(carrySlot), refused_(std::move(refused))
{
    onTap("ic_dikuang", [this] { click(); });
    if (guideWidget(carrySlot)) GuideViewManager::getInstance().registWidget(Guide::windowId, guideWidget(carrySlot), find("ic_dikuang"));
    setData(nullptr, {});
}

bool EquipItem::treasure() const { return carrySlot_ >= firstTreasure; }

void EquipItem::setData(const PackItemPtr& item, const protocol::Id& playerHeroId)
{
    // An item without its extension counts as an empty slot, because level and id are read from
    // there.
    item_ = item && item->extension ? item : nullptr;
    playerHeroId_ = playerHeroId;
    // Each call removes the dot, so setPoint() has to come after setData().
    setPoint(false);
    showName(item_);
    const auto row = item_ ? DataCache::getItemData(item_->itemId) : nullptr;
    find<stage::Image>("Panel_toukui").setPicture(row ? ItemUtils::getItemSmallIcon(row->icon()) : ItemUtils::getBottomIcon());
    setText("text_number", item_ ? std::to_string(item_->extension->level) : "");

    // Null unless the item is a pet; the tame level and its icon are then hidden.
    const auto* tamed = item_ ? std::get_if<protocol::PetExtensionVo>(&item_->extension) : nullptr;
    if (treasure()) {
        setVisibleOf("icon_zuanshi", tamed);
        setVisibleOf("text_zuanshi", tamed);
        setNumber("text_zuanshi", tamed ? tamed->tameLevel : 0);
    }

    ItemCell::showSuitGlow(find("ic_dikuang"), row && row->equip().suitDataId ? row->rarity() : 0);
}

void EquipItem::showName(const PackItemPtr& item)
{
    const auto row = item ? DataCache::getItemData(item->itemId) : nullptr;
    const auto empty = "publish/images/NewUi/BackGround/bg_biaoqian06a.png";
    find<stage::Image>("bg_biaoqian").setPicture(row ? ItemUtils::getTextBgIcon(row->rarity()) : empty);
    auto& name = find<stage::Text>("text_name");
    // An empty slot shows the name of its kind: slot 1 takes the first entry.
    TextFieldUtils::setTextRarityOutline(name, 0, row ? row->name() : kinds.at(std::size_t(carrySlot_) - 1));
    // On iOS the name keeps the look of rarity 0 given above.
    if (row && !GameSystem::isIOS()) TextFieldUtils::setTextRarityOutline(name, row->rarity());
}

int EquipItem::place() const
{
    // Looked up for each request, since the hero may have changed places after setData(). 0 when
    // the player has no such hero.
    const auto hero = PlayerHeroManager::getInstance().getPlayerHeroVo(playerHeroId_);
    return hero ? hero->lineup : 0;
}

void EquipItem::click()
{
    const bool own = LineUpModel::getInstance().ifPlayerData();
    // An empty slot of somebody else ends here, before the guide is told of a click.
    if (item_) showCard();
    else if (!own) return;
    else if (playerHeroId_) {
        const std::size_t kind = std::size_t(carrySlot_) - 1;
        // With the dot shown there is something to choose from, so the choice opens. Without it,
        // slot 2 leads to where item 2210 is found. Treasures skip the table, and an unknown item
        // falls back to the choice.
        const auto found = treasure() || find("ic_tishi").visible() ? nullptr : DataCache::getItemData(simplest.at(kind));
        found ? FetchWayView::show(*found) : select();
    }
    if (guideWidget(carrySlot_)) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, guideWidget(carrySlot_));
}

void EquipItem::showCard()
{
    // Another player's card gets no CarriedActions, so it can neither take off nor change.
    if (!LineUpModel::getInstance().ifPlayerData())
        return treasure() ? PetModule::openPetInfoView(item_, Whose::otherPlayer) : EquipModule::showEquipInfoView(item_, Whose::otherPlayer);
    const auto takeOff = [this](View& card) {
        // An empty item id takes off what the slot holds. The card is held weakly because the
        // player may have closed it before the answer arrives.
        askBusy(FormationService::equipRequest(place(), carrySlot_, ""), [open = stage::Weak<View>(&card)] {
            if (const auto shown = open.lock()) SceneManager::removeUI(*shown);
        });
    };
    const CarriedActions carried{guarded(takeOff), guarded([this] { select(); })};
    treasure() ? PetModule::openPetInfoView(item_, Whose::myPlayer, carried) : EquipModule::showEquipInfoView(item_, Whose::myPlayer, carried);
}

void EquipItem::select()
{
    const auto choose = guarded([this](const PackItemPtr& item) { equip(item); });
    treasure() ? PetModule::openPetSelectView(carrySlot_, choose) : EquipSelectedView::openView(carrySlot_, choose);
}

/// It is shown at once, as if the server had agreed already.
void EquipItem::equip(const PackItemPtr& item)
{
    setData(item, playerHeroId_);
    // The item must have an extension, as its own id is what the server is told.
    askBusy(FormationService::equipRequest(place(), carrySlot_, item->extension->id), {}, [this](const protocol::AppException* error) {
        ErrorMessageManager::showError(error);
        refused_();
    });
}
