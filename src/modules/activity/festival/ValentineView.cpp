#include "modules/activity/festival/ValentineView.h"

#include <fmt/format.h>

#include "game/data/ActivityTables.h"
#include "game/rules/Rules.h"
#include "modules/activity/strip.h"
#include "publicUi/UsePropGetAwardWindow.h"

using protocol::ValentineItemVo;
using protocol::ValentineVo;

ValentineView::ValentineView() : Cell("JCHDQingRenJie")
{
    auto& list = find<stage::ListView>("ListView_LieBiao");
    list.setTemplate(stage::takeOut(find("Panel_LieBiao")));
    for (const ValentineData& gift : DataCache::getDataList<ValentineData>()) {
        stage::Widget& row = list.append();
        showInStrip(find<stage::ScrollView>(row, "ScrollView_LieBiao"), rules::giftContents(gift.propId));
        find<stage::Text>(row, "Text_XuJiFen").setText(fmt::format("需要{}积分", gift.needIntegral));
        find(row, "Btn_LingQu").onTap([this, &gift] { claim(gift.id, gift.propId); });
    }
    show({});
    ask(protocol::PlayerActiviteService::valentineInfoRequest(0), [this](const ValentineVo& valentine) { show(valentine); });
}

void ValentineView::show(const ValentineVo& valentine)
{
    setText("Text_Time01", valentine.startAt);
    setText("Text_Time02", valentine.endAt);
    setNumber("AtlasLabel_JiFen", valentine.integral);
    auto& list = find<stage::ListView>("ListView_LieBiao");
    int place = 0;
    for (const ValentineData& gift : DataCache::getDataList<ValentineData>()) {
        stage::Widget& row = *list.row(place++);
        const auto known = std::ranges::find(valentine.itemList, gift.id, &ValentineItemVo::id);
        const ValentineItemVo item = known == valentine.itemList.end() ? ValentineItemVo{} : *known;
        const bool usedUp = item.takeTimes >= item.totalTimes, ready = !usedUp && valentine.integral >= item.needIntegral;
        find<stage::Text>(row, "Text_ChongZhi").setText(fmt::format("{}  ({}/{})", gift.name, item.takeTimes, item.totalTimes));
        stage::Widget& button = find(row, "Btn_LingQu");
        setUsable(button, ready);
        find(button, "Txt_LingQu").setVisible(!usedUp || item.totalTimes == 0);
        find(button, "Txt_YiLingQu").setVisible(usedUp && item.totalTimes > 0);
    }
}

void ValentineView::claim(int giftId, int giftBagId)
{
    askOnce("ListView_LieBiao", protocol::PlayerActiviteService::valentineInfoRequest(giftId), [this, giftBagId](const ValentineVo& valentine) {
        show(valentine);
        UsePropGetAwardWindow::showView(rules::giftContents(giftBagId));
    });
}
