#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/rules/Items.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PackageManager.h"
#include "manager/PlayerManager.h"
#include "modules/buyVip/BuyViewModule.h"
#include "protocol/services/item.h"
#include "protocol/services/player.h"
#include "protocol/services/shop.h"
#include "publicUi/CentralErrorWindows.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/IconPanel.h"
#include "publicUi/UsePropGetAwardWindow.h"
#include "scenes/SceneManager.h"

using protocol::AppException;
using protocol::GameModelConst;
using Errors = NeedMoreStaminaAndEnergyWindow;

namespace {

class NeedMoreProps : public Window {
public:
    NeedMoreProps(int sn, const PropsData& item) : Window("NeedMoreStaminaAndEnergyWindow", "TiShi04"), sn_(sn), item_(item)
    {
        const bool points = sn != Errors::NEED_MORE_PROPS;
        const auto icon = find("Panel_LieBiao").addChild(std::make_shared<IconPanel>(IconPanel::ICON, !points));
        icon->setData(item);
        setText("text_shuxingjiacheng", points ? item.intro() : "");
        setText("Text_TiShi", fmt::format("您的{0}不足\n请购买{0}", item.name()));
        onTap("Btn_ShiYong", [this] { use(); });
        onSingleTap("Btn_GouMai", [this] { buy(); });
        closeOn("Btn_GuanBi");
        whenOutdated([this] { load(); });
        load();
    }

private:
    void load()
    {
        refresh();
        ask(protocol::ShopService::getPlayerShopInfoRequest(), [this](const protocol::PlayerShopVo& shop) {
            const auto bought = std::ranges::find(shop.buyItems, item_.id(), &protocol::ShopBuyItemVo::itemId);
            bought_ = bought == shop.buyItems.end() ? 0 : bought->buyTimes;
            refresh();
        });
    }

    void refresh()
    {
        find<stage::Text>("Text_YongYouShu").setNumber(PackageManager::getInstance().getPropsNum(item_.id()));
        // The price of the next one, which rises once more here than at the counter: who has reached the limit is to see that.
        if (const auto goods = DataCache::getShopPropsData(item_.id()))
            find<stage::Text>("Text_YuanBao").setNumber(std::min(bought_, goods->limitPriceCount) * goods->addPrice + goods->initPrice);
    }

    void use()
    {
        const protocol::PackItemPtr owned = PackageManager::getInstance().getProp(item_.id());
        if (!owned || owned->count == 0) return ErrorMessageManager::showError("该道具不足，请购买使用?");
        askOnce("Btn_ShiYong", protocol::ItemService::useItemRequest(GameModelConst::GridPackVo_PACK_TYPE_PROPS, owned->id, {"1"}),
            [this](const protocol::DropItemsVo& got) {
                UsePropGetAwardWindow::showUsed(item_, 1, got);
                close();
            });
    }

    void buy()
    {
        askOnce(
            "Btn_GouMai", protocol::ShopService::buyRequest(item_.id(), 1),
            [this](const protocol::ShopBuyItemVo&) {
                ++bought_;
                ErrorMessageManager::showTip("购买" + item_.name() + "成功");
                countPurchase();
                refresh();
            },
            [this](const AppException* error) {
                if (!error || error->sn != rules::buyLimit) return ErrorMessageManager::showError(error);
                CommonHintWindow::showWindow(BuyViewModule::openBuyVipView, {}, "购买次数达到上限，是否提升VIP等级？");
                close();
            });
    }

    void countPurchase()
    {
        PlayerManager& players = PlayerManager::getInstance();
        if (const auto player = players.getPlayerInfo())
            players.updateEnergyAndStaminaBuyTimes(
                player->energyBuyTimes + (sn_ == Errors::NEED_MORE_ENERGY), player->staminaBuyTimes + (sn_ == Errors::NEED_MORE_STAMINA));
    }

    const int sn_;
    const PropsData& item_;
    int bought_ = 0;  // today
};

}  // namespace

void NeedMoreStaminaAndEnergyWindow::showWindow(int sn, int itemId)
{
    const int wanted = sn == NEED_MORE_ENERGY ? rules::energyPill : sn == NEED_MORE_STAMINA ? rules::staminaPill : itemId;
    if (const auto item = DataCache::getPropsData(wanted)) SceneManager::addUI(std::make_shared<NeedMoreProps>(sn, *item));
}
