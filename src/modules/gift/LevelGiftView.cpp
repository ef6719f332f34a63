/*
 * Shows the gifts for reaching a level, and lets the guide lead a new player through the first two
 * rows. The shared list does the filling and claiming; the two overrides register the guide's
 * targets and report the clicks.
 */
#include "modules/gift/LevelGiftView.h"

#include <array>

#include "game/data/ActivityTables.h"
#include "manager/Me.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"

namespace {

using Guide = GuideParamsData::levelGiftView;

constexpr std::array guided = {Guide::widget_getGift1, Guide::widget_getGift2};  // the first rows

GiftList levelGifts()
{
    return {.rowLayout = "ShengJiLiBaoLB",
        .before = {},
        .after = "级",
        .gifts = GiftList::of(GiftBagManager::getLevelGiftDataList()),
        .reached = me::level,
        .waits = &GiftBagManager::isLevelGift,
        .claim = &GiftBagManager::getLevelGiftRequest};
}

}  // namespace

LevelGiftView::LevelGiftView() : GiftListView("LevelGiftView", "ShengJiLiBao", levelGifts())
{
    // The window is registered before its widgets, and the rows add theirs during showData.
    GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
    GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_close, find("Btn_GuanBi"));
    onTap("Btn_GuanBi", [this] {
        close();
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_close);
    });
    // Called here and not in the base constructor, where the virtual rowShown would not yet reach
    // this class.
    showData();
    after(0.03, GuideController::reGuide);
}

/// The mark, which lies where the button is: the guide finds it also when the gift has just been claimed.
void LevelGiftView::rowShown(stage::Node& row, int index)
{
    // The guide knows rows 0 and 1 only. The cast turns a negative index into a huge one, which is
    // refused as well.
    if (std::size_t(index) >= guided.size()) return;
    GuideViewManager::getInstance().registWidget(Guide::windowId, guided[std::size_t(index)], find(row, "Txt_YiLingQu"));
}

void LevelGiftView::claimed(int index)
{
    // Reported after the claim has succeeded, not at the tap.
    if (std::size_t(index) < guided.size()) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, guided[std::size_t(index)]);
}
