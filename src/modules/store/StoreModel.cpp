#include "modules/store/StoreModel.h"

#include <fmt/format.h>

#include "game/data/ShopTables.h"
#include "game/rules/Rules.h"
#include "manager/Me.h"
#include "stage/app.h"

using Const = protocol::GameModelConst;
using protocol::ShopBuyItemVo;

namespace {

std::int64_t now() { return stage::App::get().clock().milliseconds(); }

std::size_t placeOf(int recruitKind) { return std::size_t(recruitKind - Const::PlayerShopVo_CONSTHERO); }

}  // namespace

void StoreModel::setStoreVo(const protocol::PlayerShopVo& shop)
{
    shop_ = shop;
    for (std::size_t i = 0; i < std::min(freeAt_.size(), shop.recruitedRecords.size()); ++i)
        freeAt_[i] = now() + shop.recruitedRecords[i].countdownTime;
    dispatchEvent(ENLIS_INFO_UPDATE);
}

void StoreModel::updateStoreVo(const protocol::RecruitedResultVo& recruited)
{
    if (!shop_) return;
    if (recruited.type == Const::PlayerShopVo_CONSTHERO || recruited.type == Const::PlayerShopVo_CONSTSTAR)
        freeAt_.at(placeOf(recruited.type)) = now() + recruited.countdownTime;
    shop_->nextCount = recruited.nextCount;
    shop_->firstBuyStar = recruited.firstBuyStar, shop_->firstBuyHero = recruited.firstBuyHero;
    dispatchEvent(ENLIS_INFO_UPDATE);
}

void StoreModel::setBuyPropVo(const ShopBuyItemVo& bought)
{
    if (!shop_) return;
    const auto known = std::ranges::find(shop_->buyItems, bought.itemId, &ShopBuyItemVo::itemId);
    if (known == shop_->buyItems.end()) shop_->buyItems.push_back(bought);
    else *known = bought;
    dispatchEvent(PROP_BUY_UPDATE, bought.itemId);
}

void StoreModel::updateStoreVipBuyInfo(int giftBagId)
{
    if (!shop_) return;
    shop_->vipGiftbags.push_back(giftBagId);
    dispatchEvent(VIP_BUY_UPDATE, giftBagId);
}

std::int64_t StoreModel::untilFree(int kind) const { return std::max<std::int64_t>(0, freeAt_.at(placeOf(kind)) - now()); }

int StoreModel::boughtToday(int itemId) const
{
    if (!shop_) return 0;
    const auto bought = std::ranges::find(shop_->buyItems, itemId, &ShopBuyItemVo::itemId);
    return bought == shop_->buyItems.end() ? 0 : bought->buyTimes;
}

bool StoreModel::isBuyVipGift(int giftBagId) const { return !shop_ || std::ranges::count(shop_->vipGiftbags, giftBagId) == 0; }

StoreModel::Offer StoreModel::getBuyPropsNum(const ShopPropsData& goods) const
{
    const int limit = rules::dailyLimit(goods, me::vipLevel()), bought = boughtToday(goods.id);
    if (limit == 0) return {{}, goods.initPrice};
    return {fmt::format("(今日可以购买{}次)", std::max(0, limit - bought)), rules::price(goods, 1, bought)};
}
