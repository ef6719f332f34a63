/*
 * Opens the gifts window with `closed` given twice, once for the button and once for a touch
 * beside it.
 */
#include "publicUi/UsePropGetAwardWindow.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "scenes/SceneManager.h"

void GodsGiftView::showView(const std::vector<protocol::DropItemVo>& gifts, std::function<void()> closed)
{
    SceneManager::addUI(std::make_shared<GiftsWindow>("GodsGiftView", GiftsWindow::rowsFor(gifts), GiftsWindow::panelFor(gifts), closed, closed));
}
