#include "modules/sports/view/ExchangeListView.h"

#include <fmt/format.h>

#include "game/data/ArenaTables.h"
#include "game/data/ItemData.h"
#include "manager/ErrorMessageManager.h"
#include "modules/sports/SportsControl.h"
#include "modules/sports/model/SportsModel.h"
#include "publicUi/BuyAndExchangeWindow.h"
#include "publicUi/IconPanel.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

ExchangeListItem::ExchangeListItem(stage::Widget& row, const AthleticsExchangeData& goods) : ViewPart(row), goods_(goods)
{
    if (const auto item = DataCache::getItemData(goods.itemId)) {
        TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_mingcheng"), item->rarity(), item->name());
        find<stage::Image>("bg_mingcheng").setPicture(ItemUtils::getTextBgIcon(item->rarity()));
        setText("text_miaoshu", item->intro());
        find("Panel_tubiao").addChild(std::make_shared<IconPanel>(IconPanel::COUNT, false))->setData(*item, goods.amount);
    }
    setNumber("text_weiwang", goods.needPrestige);
    setNumber("text_dengji", goods.needLevel);
    onTap("btn_duihuan", [this] { choose(); });
    updateData();
}

void ExchangeListItem::updateData()
{
    const auto [text, left] = SportsModel::getInstance().updateExchangeTimes(goods_);
    setText("text_cishu", text);
    setUsable("btn_duihuan", left > 0);
}

/// The server looks at prestige and level.
void ExchangeListItem::choose()
{
    const auto exchanged = guarded([this] {
        ErrorMessageManager::showError(fmt::format("兑换{}成功", find<stage::Text>("text_mingcheng").text()));
        updateData();
    });
    BuyAndExchangeWindow::showView(
        goods_, [id = goods_.id, exchanged](int count) { SportsControl::exchangeRequest(id, count, exchanged); },
        SportsModel::getInstance().updateExchangeTimes(goods_).left);
}

ExchangeListView::ExchangeListView(stage::Widget& page) : ViewPart(page), list_(find<stage::ListView>("ListView_duihuan"))
{
    list_.setTemplate(stage::takeOut(find("Panel_shangpin")));
}

void ExchangeListView::setData()
{
    for (const auto& row : rows_) row->updateData();
    if (!rows_.empty()) return;
    for (const AthleticsExchangeData& goods : DataCache::getDataList<AthleticsExchangeData>())
        rows_.push_back(std::make_unique<ExchangeListItem>(list_.append(), goods));
}
