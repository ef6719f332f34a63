#include "modules/store/PropsListItem.h"

#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/rules/Rules.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "modules/store/StoreControl.h"
#include "modules/store/StoreModel.h"
#include "publicUi/BuyAndExchangeWindow.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

PropsListItem::PropsListItem(stage::Widget& cell) : ViewPart(cell), icon_(cell.addChild(std::make_shared<IconPanel>(IconPanel::ICON, false)))
{
    icon_->setPosition(0, 22);
    onTap("btn_qianghua", [this] { buy(); });
    listen(StoreModel::getInstance(), StoreModel::PROP_BUY_UPDATE, [this](int itemId) {
        if (goods_ && goods_->id == itemId) showOffer();
    });
}

void PropsListItem::setData(const ShopPropsData* goods)
{
    goods_ = goods;
    if (const auto item = DataCache::getItemData(goods->id)) {
        icon_->setData(*item);
        TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_juesemingcheng"), item->rarity(), goods->shopItemName);
        find<stage::Image>("bg_biaoqian07").setPicture(ItemUtils::getTextBgIcon(item->rarity()));
    }
    setText("text_shuxing", goods->desc);
    showOffer();
}

void PropsListItem::showOffer()
{
    const StoreModel::Offer offer = StoreModel::getInstance().getBuyPropsNum(*goods_);
    setText("text_kegoumaishu", offer.limit);
    setNumber("text_yuanbaoshu", offer.price);
}

void PropsListItem::buy()
{
    const int bought = StoreModel::getInstance().boughtToday(goods_->id), limit = rules::dailyLimit(*goods_, me::vipLevel());
    if (limit > 0 && bought >= limit) return ErrorMessageManager::showTip("客官，今天货已卖完，明天请早");
    const auto confirm = [goods = goods_](int count) {
        StoreControl::getInstance().buyRequest(goods->id, count, [goods] { ErrorMessageManager::showTip("购买" + goods->shopItemName + "成功"); });
    };
    BuyAndExchangeWindow::showView(*goods_, confirm, bought);
}
