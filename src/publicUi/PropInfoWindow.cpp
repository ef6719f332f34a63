#include "publicUi/PropInfoWindow.h"

#include "game/data/ItemData.h"
#include "manager/TouchManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

namespace {

class ItemInformation : public Window {
public:
    explicit ItemInformation(const ItemData& item) : Window("PropInfoWindow", "TiShi01")
    {
        TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_daojumingcheng"), item.rarity(), item.name());
        setText("text_wupinmiaoshu", item.intro());
        find<stage::Image>("ic_dikuang02").setPicture(ItemUtils::getItemSmallIcon(item.icon()));
        find<stage::Image>("bg_biaoqian07").setPicture(ItemUtils::getTextBgIcon(item.rarity()));
        closeOn("btn_close_nor");
        TouchManager::addTouchNode(*this, find("Bg_DiKuang"));
    }
};

}  // namespace

void PropInfoWindow::showWindow(const ItemData& item) { SceneManager::addUI(std::make_shared<ItemInformation>(item)); }
