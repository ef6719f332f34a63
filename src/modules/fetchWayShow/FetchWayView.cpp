#include "modules/fetchWayShow/FetchWayView.h"

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "modules/fetchWayShow/FetchWayItem.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"

namespace {

class Ways : public Window {
public:
    explicit Ways(const ItemData& item) : Window("FetchWayView", "HuoDeTuJing")
    {
        find<stage::Image>("Icon_Item").setPicture(ItemUtils::getSmallIcon(item));
        setText("Text_MingCheng", item.name());
        find<stage::Image>("Bg_BiaoQian").setPicture(ItemUtils::getTextBgIcon(item.rarity()));
        closeOn("Btn_GuanBi");

        const auto ways = DataCache::getItemObtainData(item.id());
        if (!ways) return;
        auto& list = find<stage::ListView>("ScrollView_LieBiao");
        for (const int id : ways->sectionDataIds)
            if (const auto section = DataCache::getSectionData(id)) list.append(std::make_shared<FetchWayItem>(*section));
        for (const int dropType : ways->dropTypes)
            if (dropType > 0) list.append(std::make_shared<FetchWayItem>(dropType, item.id()));
    }
};

}  // namespace

void FetchWayView::show(const ItemData& item) { SceneManager::addUI(std::make_shared<Ways>(item)); }
bool FetchWayView::isOpened() { return SceneManager::getUIByName("FetchWayView") != nullptr; }
