/*
 * Shows one item in a window of its own on the message layer, in front of a backdrop that keeps
 * turning, until the player touches the dark panel.
 */
#include "game/data/ItemData.h"
#include "publicUi/IconPanel.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

namespace {

class Extra : public Window {
public:
    explicit Extra(const protocol::DropItemVo& reward) : Window("CombleResultView", "HDFBShengLiJL")
    {
        find("Bg_DiKuang").run(stage::forever(stage::rotateBy(1, 180)));
        const auto icon = find("Panel_Item").addChild(std::make_shared<IconPanel>());
        // An item id without data leaves the icon empty, but the window still opens.
        if (const auto item = DataCache::getItemData(reward.itemDataId)) icon->setData(*item, reward.count);
        icon->setTouchable(false);  // its information would open below
        closeOn("Panel_HeiDi");
    }
};

}  // namespace

void CombleResultView::showView(const protocol::DropItemVo& item) { SceneManager::addUI(std::make_shared<Extra>(item), MainScene::Layer::MSG_LAYER); }
