#include "publicUi/BuyAndExchangeWindow.h"

#include "game/data/ArenaTables.h"
#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/rules/Rules.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "publicUi/QuantityWindow.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"
#include "utils/TextFieldUtils.h"

namespace {

class Purchase : public QuantityWindow {
public:
    enum class For { Gold, Prestige };
    using Price = std::function<std::int64_t(int count)>;

    Purchase(For currency, int itemId, Price price)
        : QuantityWindow("BuyAndExchangeWindow", "GouMaiDuiHuan"), currency_(currency), price_(std::move(price))
    {
        const bool buy = currency == For::Gold;
        for (const char* name : {"text_goumaidaoju", "ic_yuanbao", "text_goumaitishi02"}) setVisibleOf(name, buy);
        for (const char* name : {"text_duihuandaoju", "ic_weiwang"}) setVisibleOf(name, !buy);
        setText("text_goumai01", buy ? "请选择购买" : "请选择兑换");
        if (const auto item = DataCache::getItemData(itemId)) {
            TextFieldUtils::setTextRarityOutline(find<stage::Text>("text_wupingmingcheng"), item->rarity(), item->name());
            find<stage::Image>("bg_yanse").setPicture(ItemUtils::getTextBgIcon(item->rarity()));
        }
    }
    void hidePriceTip() { setText("text_goumaitishi02", ""); }
    using QuantityWindow::start;

private:
    void showCount(int count) override { find<stage::Text>("text_yuanbaoshu").setNumber(price_(count)); }
    void tellLimit() override { ErrorMessageManager::showTip(currency_ == For::Gold ? "已达到购买上限" : "已经到达兑换上限"); }

    const For currency_;
    const Price price_;
};

constexpr int noLimit = 999'999'999;

int buyLimit(const ShopPropsData& goods) { return rules::dailyLimit(goods, me::vipLevel()); }

}  // namespace

void BuyAndExchangeWindow::showView(const ShopPropsData& goods, std::function<void(int count)> confirm, int boughtToday)
{
    const auto window =
        std::make_shared<Purchase>(Purchase::For::Gold, goods.id, [&goods, boughtToday](int count) { return getPrice(goods, count, boughtToday); });
    if (goods.addPrice <= 0) window->hidePriceTip();
    const int limit = buyLimit(goods);
    window->start(limit > 0 ? limit - boughtToday : noLimit, std::move(confirm));
    SceneManager::addUI(window);
}

void BuyAndExchangeWindow::showView(const AthleticsExchangeData& goods, std::function<void(int count)> confirm, int timesLeft)
{
    const auto window = std::make_shared<Purchase>(
        Purchase::For::Prestige, goods.itemId, [each = goods.needPrestige](int count) { return std::int64_t{each} * count; });
    window->start(timesLeft, std::move(confirm));
    SceneManager::addUI(window);
}

std::int64_t BuyAndExchangeWindow::getPrice(const ShopPropsData& goods, int count, int boughtToday)
{
    return rules::price(goods, count, boughtToday);
}
