/*
 * Shows a treasure as a card with its fragments around it, and a small window for a single
 * fragment. setData builds the icons anew for each treasure, and a tap on one opens its
 * FragmentTip. From there the player gets to the list of targets if he has none of that fragment.
 * Both windows register their widgets with the guide, which is started again when they have new
 * content.
 */
#include "modules/snatch/view/PetDebrisInfoView.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/items/PetColumns.h"
#include "modules/pet/PetModule.h"
#include "modules/snatch/view/SnatchListView.h"
#include "publicUi/PackVo.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

using protocol::SnatchDebrisVo;

namespace {

// Has to match the number of places in the default case below, since setData takes a place for
// each icon up to this limit.
constexpr std::size_t mostFragments = 6;

/// Where the fragments stand, by their number.
std::vector<stage::Vec2> placesFor(std::size_t fragments)
{
    // Any other number uses the six places: two fragments take the first two, and of eight only
    // the first six are shown.
    switch (fragments) {
    case 3: return {{120, 340}, {665, 205}, {120, 66}};
    case 4: return {{120, 340}, {640, 340}, {120, 66}, {640, 66}};
    case 5: return {{120, 340}, {640, 340}, {90, 205}, {640, 66}, {120, 66}};
    default: return {{120, 340}, {640, 340}, {90, 205}, {665, 205}, {120, 66}, {640, 66}};
    }
}

// Goes down through all children, so that the nested parts of an icon turn grey with it.
void greyOut(stage::Node& icon)
{
    icon.setGrey(true);
    for (const auto& part : icon.children()) greyOut(*part);
}

class FragmentTip : public Window {
    using Guide = GuideParamsData::debrisInfoView;

public:
    explicit FragmentTip(const SnatchDebrisVo& fragment) : Window("SnatchPetInfo", "TiShi01")
    {
        if (const auto item = DataCache::getItemData(fragment.itemId)) {
            setText("text_wupinmiaoshu", item->intro());
            TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_daojumingcheng"), item->rarity(), item->name());
            find<stage::Image>("bg_biaoqian07").setPicture(ItemUtils::getTextBgIcon(item->rarity()));
            find<stage::Image>("ic_dikuang02").setPicture(ItemUtils::getItemSmallIcon(item->icon()));
        }
        // The text and the button exclude each other: with a count of 2 the text names it, with 0
        // only the way to a raid is shown.
        const bool owned = fragment.count > 0;
        setVisibleOf("text_yongyou", owned);
        setText("text_yongyou", fmt::format("集齐所有碎片可以合成\n当前拥有数量:{}", fragment.count));
        setVisibleOf("btn_duobao", !owned);
        onTap("btn_duobao", [this, id = fragment.itemId] {
            // The tip closes only when the targets have arrived, so it stays behind the list until
            // then. The id is copied, because the fragment is only a reference that belongs to the
            // caller.
            SnatchListView::show(id, guarded([this] { close(); }));
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_duobao);
        });
        closeOn("btn_close_nor");
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_duobao, find("btn_duobao"));
        // The constructor runs before the window is added to the scene, so the guide is called a
        // little later.
        after(0.01, GuideController::reGuide);
    }

private:
    void onDispose() override { GuideViewManager::getInstance().unRegistWindow(Guide::windowId); }
};

}  // namespace

void SnatchPetInfo::show(const SnatchDebrisVo& fragment) { SceneManager::addUI(std::make_shared<FragmentTip>(fragment)); }

PetDebrisInfoView::PetDebrisInfoView(stage::Widget& panel) : ViewPart(panel), card_(panel, {.picture = "ic_baowu"})
{
    // Stays hidden until setData has a treasure to show.
    panel.setVisible(false);
    // So that the taps that open the window do not open the card, too.
    after(0.7, [this] {
        onTap("ic_kapai", [this] {
            // Reads the id at the time of the tap, so this one handler serves whichever treasure
            // was set last.
            if (const auto treasure = DataCache::getPetData(petDataId_))
                PetModule::openPetInfoView(PackVo::createPetPackItemVo(*treasure), HeroLineUpMainView::DATA_TYPE::otherPlayer);
        });
    });
}

void PetDebrisInfoView::setData(const protocol::SnatchPetVo& pet)
{
    petDataId_ = pet.petDataId;
    const auto treasure = DataCache::getPetData(pet.petDataId);
    if (!treasure) return;
    card_.showThing(*treasure);
    TextFieldUtils::setColor(find<stage::Text>("text_mingzi"), ItemUtils::getNameColor(treasure->rarity()));
    widgets().setVisible(true);

    // Each choice in the lists comes through here, and without this the icons of the former
    // treasure would stay on the panel.
    for (const auto& icon : icons_) icon->dispose();
    icons_.clear();
    auto fragments = pet.debrisItems;
    // Sorts a copy by id, so a fragment keeps its place around the card in whatever order the
    // server sends them.
    std::ranges::sort(fragments, {}, &SnatchDebrisVo::itemId);
    const auto places = placesFor(fragments.size());
    for (std::size_t place = 0; place < std::min(fragments.size(), mostFragments); ++place) {
        icons_.push_back(widgets().addChild(iconOf(fragments[place], place)));
        icons_.back()->setPosition(places[place]);
    }
    find("ic_kapai").setEnabled(false);
    after(0.3, [this] { find("ic_kapai").setEnabled(true); });
    GuideController::reGuide();
}

std::shared_ptr<IconPanel> PetDebrisInfoView::iconOf(const SnatchDebrisVo& fragment, std::size_t place)
{
    using Guide = GuideParamsData::dianJiView;
    const auto icon = std::make_shared<IconPanel>();
    if (const auto item = DataCache::getItemData(fragment.itemId)) {
        constexpr std::string_view dot = "·";  // what stands before it is on the card in the middle
        icon->setData(*item, fragment.count);
        // Of a name such as "A·B" only "B" is written. The sign takes two bytes in UTF-8, hence
        // its size and not 1. A name without it stays whole.
        if (const std::size_t at = item->name().find(dot); at != std::string::npos) icon->setNameString(item->name().substr(at + dot.size()));
    }
    // Comes after setData, so that parts added there turn grey, too.
    if (fragment.count <= 0) greyOut(*icon);
    // The guide knows only the second and the third place, counted here as 1 and 2. 0 means that
    // the icon is not registered and reports no tap.
    const int widget = place == 1 ? Guide::widget_debris2 : place == 2 ? Guide::widget_debris3 : 0;
    if (widget) GuideViewManager::getInstance().registWidget(Guide::windowId, widget, *icon);
    // Copies the fragment, which belongs to a local list of setData and is gone by the time of a
    // tap.
    icon->setClickCallBack([fragment, widget] {
        SnatchPetInfo::show(fragment);
        if (widget) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, widget);
    });
    return icon;
}
