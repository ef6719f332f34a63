#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/data/items/PropsColumns.h"
#include "libs/Array.h"
#include "manager/Me.h"
#include "manager/PlayerManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/buyVip/BuyViewModule.h"
#include "modules/store/EnlistHeroView.h"
#include "modules/store/GiftListItem.h"
#include "modules/store/PropsListItem.h"
#include "modules/store/StoreControl.h"
#include "modules/store/StoreModel.h"
#include "modules/store/StoreModule.h"
#include "protocol/game_model_const.h"
#include "publicUi/GridRow.h"
#include "publicUi/Tabs.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/BusyScene.h"
#include "scenes/SceneManager.h"

namespace {

using Const = protocol::GameModelConst;
using Dots = RedPointNotifyManager;
using Guide = GuideParamsData::shopView;
using Players = PlayerManager;

constexpr int inRow = 2;

/// A whole table, two rows side by side.
template <class Part, class Row> stage::TableSource shelf(const std::string& layoutPath, std::vector<std::string> panels)
{
    std::vector<const Row*> rows;
    for (const Row& row : DataCache::getDataList<Row>()) rows.push_back(&row);
    return gridOf<Part>(layoutPath, std::move(panels), Array::toArray(rows, inRow));
}

class StoreView : public Window {
public:
    StoreView()
        : Window("StoreView", "SDMain"),
          enlist_(find("Panel_zhaomuhaohan")),
          props_(find(find("Panel_daoju"), "Panel_liebiao")),
          gifts_(find(find("Panel_libao"), "Panel_liebiao")),
          tabs_(layout(), {{"Panel_zhaomuhaohan", "btn_zhaomuhaohan01"}, {"Panel_daoju", "btn_daoju01"}, {"Panel_libao", "btn_libao01"}},
              [this](int tab) { fill(StoreModule::Tab(tab + 1)); })
    {
        closeOn("btn_close_nor");
        for (const char* button : {"btn_chongzhi", "btn_shouchong"})
            onTap(button, [] {
                BuyViewModule::openBuyVipView();
                GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_pay);
            });
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_pay, find("btn_chongzhi"));
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_tab3, find("btn_libao01"));

        for (const auto* event :
            {&Players::PLAYER_GOLD_UPDATE, &Players::PLAYER_SILVER_UPDATE, &Players::PLAYER_POWER_UPDATE, &Players::PLAYER_VIP_LV_UPDATE})
            listen(Players::getInstance(), *event, [this] { updateTopInfo(); });
        updateTopInfo();
        listen(Dots::getInstance(), Dots::RedPointNotify_ID_SHOP_RECRUITED, [this](int) { checkRedState(); });
        checkRedState();
        whenOutdated([this] { refresh(); });

        find("Eff_guang01").run(stage::forever(stage::sequence({stage::fadeOut(0.5), stage::wait(0.2), stage::fadeIn(0.5)})));
        find("Eff_guang02").run(stage::forever(stage::rotateBy(5, 360)));
    }

    /// Shows the tab as it was known last, and again as the server has it now.
    void load(StoreModule::Tab tab)
    {
        tabs_.open(tab - 1);
        refresh();
    }

    void revealPropsFor(int logicId)
    {
        const auto& goods = DataCache::getDataList<ShopPropsData>();
        const auto first = std::ranges::find_if(goods, [&](const ShopPropsData& row) {
            const auto item = DataCache::getPropsData(row.id);
            return item && item->props().logicId == logicId;
        });
        if (first != goods.end()) props_.jumpTo(int(first - goods.begin()) / inRow);
    }

private:
    /// The lists keep their places.
    void refresh()
    {
        const auto show = [this] {
            for (TableViewUtils* list : {&props_, &gifts_}) list->updateItems();
            if (!std::exchange(known_, true)) revealGift();
        };
        StoreControl::getInstance().getPlayerShopInfoRequest([show = guarded(show)] {
            show();
            BusyScene::hide();
            GuideController::reGuide();
        });
    }

    void fill(StoreModule::Tab tab)
    {
        if (tab == StoreModule::VIEW_TYPE_PROPS)
            props_.lazyLoad(shelf<PropsListItem, ShopPropsData>("SDDaoJuLB", {"Panel_DaoJu01", "Panel_DaoJu02"}));
        if (tab != StoreModule::VIEW_TYPE_GIFT) return;
        gifts_.lazyLoad(shelf<GiftListItem, VipGiftBagData>("SDLiBaoLB", {"Panel_VIPLiBao01", "Panel_VIPLiBao02"}));
        if (known_) revealGift();
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_tab3);
    }

    /// The first that he can buy, below those that he has.
    void revealGift()
    {
        const auto& bags = DataCache::getDataList<VipGiftBagData>();
        const auto first = std::ranges::find_if(bags, [](const VipGiftBagData& bag) {
            return bag.id <= me::vipLevel() && bag.needGold <= me::gold() && StoreModel::getInstance().isBuyVipGift(bag.id);
        });
        if (first != bags.end()) gifts_.jumpTo(int(first - bags.begin()) / inRow);
    }

    void updateTopInfo()
    {
        setNumber("text_yuanbao", me::gold());
        setNumber("text_yinliang", me::silver());
        setNumber("text_zhandouli", me::power());
        if (me::totalPayGold() <= 0) return;
        for (const char* name : {"btn_shouchong", "Eff_guang02"}) setVisibleOf(name, false);
    }

    void checkRedState()
    {
        setVisibleOf("ic_tab_tishi01", Dots::getInstance().isHideOrShow3(Const::RedPointNotify_ID_SHOP_RECRUITED).shown);
        const Dots::Point gifts = Dots::getInstance().isHideOrShow3(Const::RedPointNotify_ID_VIP_GIFTBAG);
        setVisibleOf("ic_tab_tishi02", gifts.shown);
        setText("Label_tishino", gifts.value > 1 ? std::to_string(gifts.value) : "");
    }

    EnlistHeroView enlist_;
    TableViewUtils props_, gifts_;
    Tabs tabs_;
    bool known_ = false;  // what he has bought
};

}  // namespace

void StoreModule::openStoreView(Tab tab)
{
    if (auto* open = dynamic_cast<StoreView*>(SceneManager::getUIByName("StoreView"))) return open->load(tab);
    const auto store = std::make_shared<StoreView>();
    SceneManager::addUI(store);
    store->load(tab);
}

void StoreModule::openWhatWaits()
{
    const auto waits = [](int serverId) { return Dots::getInstance().isHideOrShow3(serverId).shown; };
    const bool gifts = waits(Const::RedPointNotify_ID_VIP_GIFTBAG) && !waits(Const::RedPointNotify_ID_SHOP_RECRUITED);
    openStoreView(gifts && !GuideController::isPlaying() ? VIEW_TYPE_GIFT : VIEW_TYPE_ENLIST);
}

void StoreModule::openPropsFor(int logicId)
{
    openStoreView(VIEW_TYPE_PROPS);
    if (auto* open = dynamic_cast<StoreView*>(SceneManager::getUIByName("StoreView"))) open->revealPropsFor(logicId);
}
