#include "modules/activity/gifts/GiftPages.h"

#include <fmt/format.h>

#include "game/data/ActivityTables.h"
#include "game/data/ShopTables.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "game/rules/Rules.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/GameConstManager.h"
#include "manager/GiftBagManager.h"
#include "manager/Me.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/activity/model/ActivityModel.h"
#include "modules/activity/strip.h"
#include "modules/buyVip/BuyViewModule.h"
#include "protocol/game_model_const.h"
#include "utils/ItemUtils.h"

using Const = protocol::GameModelConst;
using protocol::GiftBagService;

namespace {

GiftBagManager& gifts() { return GiftBagManager::getInstance(); }

}  // namespace

FirstRechargeView::FirstRechargeView() : Cell("JCHDShouChong")
{
    if (auto* glow = seek("Eff_Guang")) glow->run(stage::forever(stage::sequence({stage::fadeOut(0.5), stage::fadeIn(0.5)})));
    stage::Widget& button = find("Btn_ChongZhi");
    onTap("Btn_ChongZhi", BuyViewModule::openBuyVipView);
    button.parent()->addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_PAY))->setPosition(button.position());
    button.toFront();
    showInStrip(find<stage::ScrollView>("ScrollView_LieBiao"),
        rules::giftContents(GameConstManager::getInstance().getNumber(Const::GameConstData_KEY_PAYMENT_FIRST_GIFT)));
}

class GrowingPlanView::Step : ViewPart {
public:
    Step(stage::Widget& row, const GrowUpPlanData& step) : ViewPart(row), step_(step)
    {
        setText("Text_DengJi01", fmt::format("{}级成长基金", step.id));
        setText("Text_DengJi02", fmt::format("达到{}级可获得{}元宝", step.id, step.gold));
        setNumber("Text_YuanBao", step.gold);
        onTap("Btn_LingQu", [this] { claim(); });
        update();
    }

private:
    void update()
    {
        const bool waits = gifts().isGetGift(step_.id);
        setUsable("Btn_LingQu", waits && step_.id <= me::level());
        if (!waits) find<stage::Image>("Txt_LingQu").setPicture("images/NewUi/Text/text_ayilingqu.png");
    }

    void claim()
    {
        askOnce("Btn_LingQu", GiftBagService::getGrowUpPlanRequest(step_.id), [this] {
            gifts().setGift(step_.id);
            update();
            ErrorMessageManager::showTip(fmt::format("恭喜您获得{}元宝", step_.gold));
        });
    }

    const GrowUpPlanData& step_;
};

GrowingPlanView::GrowingPlanView() : Cell("JCHDChengZhangJiHua")
{
    auto& list = find<stage::ListView>("ListView_LieBiao");
    list.setTemplate(stage::takeOut(find("Panel_LieBiao")));
    for (const GrowUpPlanData& step : GiftBagManager::getGrowUpPlanDataList()) steps_.push_back(std::make_shared<Step>(list.append(), step));
    setNumber("Text_JiaGe", rules::growthPlanPrice);
    onTap("Btn_ChongZhi", BuyViewModule::openBuyVipView);
    onTap("Btn_GouMai", [this] { buy(); });
    showPlan();
}

void GrowingPlanView::showPlan()
{
    for (const char* name : {"Panel_GouMai", "Btn_ChongZhi"}) setVisibleOf(name, !gifts().getGiftVo()->growUpPlan);
}

void GrowingPlanView::buy()
{
    askOnce("Btn_GouMai", GiftBagService::buyGrowUpPlanRequest(), [this] {
        gifts().getGiftVo()->growUpPlan = true;
        ErrorMessageManager::showTip("成功购买成长计划!");
        ActivityModel::getInstance().dispatchEvent(ActivityModel::NOTIFY_PLAN_BOUGHT);
        showPlan();
    });
}

EatSesameSeedCakeView::EatSesameSeedCakeView() : Cell("JCHDChiShaoBin")
{
    using rules::lunchHour, rules::dinnerHour, rules::mealHours;
    setText("Text_ShiJian", fmt::format("每天{}点-{}点、{}点-{}点各能吃一次", lunchHour, lunchHour + mealHours, dinnerHour, dinnerHour + mealHours));
    updateEatState(gifts().getGiftVo()->pizzaStatus);
    onTap("Btn_Chi", [this] {
        askOnce("Btn_Chi", GiftBagService::getTodayPizzaRequest(), [this](int status) {
            ErrorMessageManager::showTip(fmt::format("吃了一个烧饼，增加{}点耐力!", rules::mealStamina));
            ActivityModel::getInstance().dispatchEvent(ActivityModel::NOTIFY_CAKE_EATEN);
            updateEatState(status);
        });
    });
}

void EatSesameSeedCakeView::updateEatState(int status)
{
    gifts().getGiftVo()->pizzaStatus = status;
    for (const char* name : {"Ic_ShaoBing", "Btn_Chi"}) setVisibleOf(name, status == Const::PlayerGiftBagVo_PIZZA_CAN_EAT);
}

VipLoginGiftView::VipLoginGiftView() : Cell("JCHDVipFuLi")
{
    const int level = me::vipLevel();
    find<stage::Image>("Text_Vip").setPicture(ItemUtils::getRoleViewVipIcon(level));
    onTap("Btn_VipTeQuan", BuyViewModule::openBuyVipView);
    onTap("Btn_LingQu", [this, level] { claim(level); });
    setUsable("Btn_LingQu", RedPointNotifyManager::getInstance().isHideOrShow3(Const::RedPointNotify_ID_VIPLOGIN_GIFTBAG).shown);
    const auto gift = DataCache::getVipGiftBagData(level);
    if (!gift) return;
    Rewards::Items items;
    for (std::size_t i = 0; i < gift->loginItemIds.size(); ++i)
        if (gift->loginItemIds[i]) items.push_back({gift->loginItemIds[i], gift->loginItemAmounts[i]});
    showInStrip(find<stage::ScrollView>("ScrollView_LieBiao"), items);
}

void VipLoginGiftView::claim(int vipLevel)
{
    setUsable("Btn_LingQu", false);
    askOnce(
        "Btn_LingQu", GiftBagService::getVipLoginRequest(vipLevel), [] { ErrorMessageManager::showTip("领取vip登陆福利成功"); },
        [this](const protocol::AppException* error) {
            setUsable("Btn_LingQu", true);
            ErrorMessageManager::showError(error);
        });
}
