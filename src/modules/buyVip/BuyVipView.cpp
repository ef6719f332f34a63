#include <fmt/format.h>

#include "conf.h"
#include "game/data/ItemData.h"
#include "game/rules/Payments.h"
#include "game/sdk/MySDK.h"
#include "libs/Array.h"
#include "manager/EffectManager.h"
#include "manager/GameConstManager.h"
#include "manager/PlayerManager.h"
#include "modules/buyVip/BuyViewModule.h"
#include "modules/buyVip/Payments.h"
#include "modules/buyVip/VipPrivilegeView.h"
#include "modules/buyVip/vipLevels.h"
#include "modules/login/AccountService.h"
#include "protocol/game_model_const.h"
#include "protocol/services/player.h"
#include "publicUi/Rewards.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "utils/ItemUtils.h"
#include "utils/ListViewUtils.h"
#include "utils/TextFieldUtils.h"

namespace {

using Guide = GuideParamsData::payInfoView;
using Options = std::vector<PaymentData>;

constexpr int giftsInRow = 3;
constexpr double firstSight = 70;  // percent: the list opens where the large sums are

/// What the next VIP level brings; for those who have never paid, the gift for the first time.
int giftFor(const protocol::PlayerInfo& player)
{
    if (player.totalPayGold <= 0) return GameConstManager::getInstance().getNumber(protocol::GameModelConst::GameConstData_KEY_PAYMENT_FIRST_GIFT);
    const auto gift = DataCache::getVipGiftBagData(nextVipLevel(player.vipLevel).id);
    return gift ? gift->vipGiftBagId : 0;
}

class BuyVipView : public Window {
public:
    explicit BuyVipView(const protocol::PlayerInfo& player)
        : Window("BuyVipView", "ChongZhi"),
          options_(find<stage::ListView>("ListView_LieBiao02")),
          privileges_(find("Panel_VipTeQuan")),
          vipLevel_(player.vipLevel)
    {
        options_.setTemplate(stage::takeOut(find("Panel_ChongZhi")));
        onTap("Btn_GuanBi", [this] {
            close();
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_close);
        });
        onTap("Btn_ViewVip", [this] { privileges_.setVisible(true); });
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);

        showLevels(player);
        showGift(player);
        if (conf::usesStore()) Payments::restore();
        loadOptions(player);
    }

private:
    void showLevels(const protocol::PlayerInfo& player)
    {
        const VipData& next = nextVipLevel(player.vipLevel);
        find<stage::Image>("Txt_Vip01").setPicture(ItemUtils::getRoleViewVipIcon(player.vipLevel));
        for (const char* name : {"Txt_Vip02", "txt_qnvip00"}) find<stage::Image>(name).setPicture(ItemUtils::getRoleViewVipIcon(next.id));
        const std::int64_t missing = std::max<std::int64_t>(next.totalGold - player.totalPayGold, 0);
        setText("Text_TiShi", next.id == player.vipLevel ? "您已是最高等级" : fmt::format("再充值{}元宝，将成为", missing));
        setGauge("Pb_ExpVip02", "Text_ExpShu", player.totalPayGold, next.totalGold);
        TextFieldUtils::customTextRarityOutline(find<stage::Text>("Text_ExpShu"));
        setVisibleOf("Txt_ShouChong", player.totalPayGold <= 0);
        setVisibleOf("Panel_LiBao", player.totalPayGold > 0);
    }

    void showGift(const protocol::PlayerInfo& player)
    {
        auto& list = find<stage::ListView>("ListView_LieBiao01");
        list.setTemplate(stage::takeOut(find("Panel_LieBiao")));
        if (const auto gift = DataCache::getPropsData(giftFor(player)))
            for (const Rewards::Items& items : Array::toArray(Rewards::inBag(*gift), giftsInRow)) Rewards::fillRow(list.append(), items, giftsInRow);
        GuideController::reGuide();
    }

    void loadOptions(const protocol::PlayerInfo& player)
    {
        AccountService::get<Options>(
            "/ssoc/payment/options", {{"comefrom", player.comeFrom}},
            [this](const Options& options) {
                if (options.empty()) return AccountService::showFailure(AccountService::unreachable);
                for (const PaymentData& option : options) addOption(option);
                options_.jumpTo(firstSight);
                ListViewUtils::align(options_);
            },
            AccountService::showFailure, lifetime());
    }

    void addOption(const PaymentData& option)
    {
        stage::Widget& row = options_.append();
        find<stage::Text>(row, "Text_Qian").setText(fmt::format("{}元", option.rmb));
        find<stage::Text>(row, "Text_YuanBaoShu01").setNumber(option.gold);
        find<stage::Text>(row, "Text_YuanBaoShu02").setNumber(rules::paymentBonus(option, vipLevel_));
        find(row, "Txt_TuiJian").setVisible(option.recommend);
        row.setClipping(true);  // the gleam stays inside
        if (option.recommend)
            row.addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_BUY_VIP_RECOMMEND))
                ->setPosition(row.size().width / 2, row.size().height / 2);
        find(row, "Btn_ChongZhi").onTap([this, option] { buy(option); });
    }

    void buy(const PaymentData& option)
    {
        if (conf::G_USESDK()) MySDK::showPaymentUI(option.rmb, option.theThirdGoodsId);
        else Payments::getInstance().buy(option.theThirdGoodsId);
        close();
    }

    stage::ListView& options_;
    VipPrivilegeView privileges_;
    const int vipLevel_;  // when the window opened
};

}  // namespace

void BuyViewModule::openBuyVipView()
{
    if (const auto player = PlayerManager::getInstance().getPlayerInfo()) SceneManager::addUI(std::make_shared<BuyVipView>(*player));
}
