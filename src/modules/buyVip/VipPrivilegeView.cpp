#include "modules/buyVip/VipPrivilegeView.h"

#include "game/data/DataCache.h"
#include "game/data/ShopTables.h"
#include "libs/Array.h"
#include "manager/Me.h"
#include "modules/buyVip/vipLevels.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "utils/ItemUtils.h"
#include "utils/ListViewUtils.h"

using Guide = GuideParamsData::payInfoView;

VipPrivilegeView::VipPrivilegeView(stage::Widget& panel) : ViewPart(panel)
{
    find<stage::ListView>("ListView_LieBiao").setTemplate(stage::takeOut(find("Panel_VipLieBiao")));
    GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_close, find("Btn_GuanBi"));
    onTap("Btn_GuanBi", [this] {
        setVisible(false);
        GuideViewManager::getInstance().unRegistWindow(Guide::windowId);
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_close);
    });
}

void VipPrivilegeView::setVisible(bool visible)
{
    widgets().setVisible(visible);
    if (visible && !std::exchange(filled_, true)) update();
    after(0.001, GuideController::reGuide);
}

void VipPrivilegeView::update()
{
    auto& list = find<stage::ListView>("ListView_LieBiao");
    constexpr const char* halves[] = {"Bg_LieBiao01", "Bg_LieBiao02"};
    for (const auto& levels : Array::toArray(DataCache::getDataList<VipData>(), 2)) {
        stage::Widget& row = list.append();
        for (std::size_t i = 0; i < std::size(halves); ++i) {
            stage::Widget& half = find(row, halves[i]);
            half.setVisible(i < levels.size());
            if (i >= levels.size()) continue;
            find<stage::Image>(half, "Txt_Vip").setPicture(ItemUtils::getRoleViewVipIcon(levels[i].id));
            std::string privileges;
            for (const std::string& text : levels[i].descPrivileges) privileges += text + "\n";
            find<stage::Text>(half, "Text_NeiRong").setText(privileges);
        }
    }
    setGauge("Pb_ExpVip02", "Text_ExpShu", me::totalPayGold(), nextVipLevel(me::vipLevel()).totalGold);
    find<stage::Image>("Ic_Vip01").setPicture(ItemUtils::getRoleViewVipIcon(me::vipLevel()));
    list.jumpTo(100.0 * (me::vipLevel() / 2) / list.count());
    ListViewUtils::reveal(list, me::vipLevel() / 2);  // his own level
}
