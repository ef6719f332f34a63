#include "modules/activity/ActivityPages.h"

#include "game/data/ActivityTables.h"
#include "manager/GiftBagManager.h"
#include "manager/Me.h"
#include "modules/activity/ActivityModule.h"
#include "modules/activity/blackMarket/BlackStoreView.h"
#include "modules/activity/cornucopia/GeodeBoxView.h"
#include "modules/activity/festival/ValentineView.h"
#include "modules/activity/gifts/GiftPages.h"
#include "modules/activity/limitHero/LimitHeroView.h"
#include "modules/activity/rewardList/ActivityDescriptionView.h"
#include "modules/activity/rewardList/ActivityRewardView.h"
#include "protocol/game_model_const.h"

namespace {

using Const = protocol::GameModelConst;

bool always() { return true; }
bool hasVip() { return me::vipLevel() > 0; }
bool planOpen() { return GiftBagManager::getInstance().isGetWinGrow(); }
bool planNotBought()
{
    const auto gifts = GiftBagManager::getInstance().getGiftVo();
    return gifts && !gifts->growUpPlan;
}

template <class Page> ActivityPage made() { return std::make_shared<Page>(); }

}  // namespace

const std::vector<ActivityEntry>& activityEntries()
{
    static const std::vector<ActivityEntry> entries = {
        {.key = 1, .icon = "03", .name = "首充", .listed = GiftBagManager::getFirstCharge, .recommended = always, .make = made<FirstRechargeView>},
        {.key = 2,
            .icon = "01",
            .name = "成长计划",
            .listed = planOpen,
            .redPoint = Const::RedPointNotify_ID_GROW_UP_PLAN,
            .recommended = planNotBought,
            .make = made<GrowingPlanView>},
        {.key = ActivityModule::KEY_EAT_SESAME_SEED_CAKE,
            .icon = "02",
            .name = "吃烧饼",
            .listed = always,
            .redPoint = Const::RedPointNotify_ID_EAT_PIZZA,
            .make = made<EatSesameSeedCakeView>},
        {.key = ActivityModule::KEY_BLACK_STORE,
            .icon = "04",
            .name = "黑市",
            .listed = always,
            .redPoint = Const::RedPointNotify_ID_BLACK_MARKET,
            .make = made<BlackStoreView>},
        {.key = 6,
            .icon = "05",
            .name = "限时星将",
            .activity = Const::ActiviteVo_ACTIVITE_TIMELIMITHERO_ID,
            .redPoint = Const::RedPointNotify_ID_TIMELIMIT_HERO,
            .make = made<LimitHeroView>},
        {.key = 7,
            .icon = "07",
            .name = "VIP有礼",
            .listed = hasVip,
            .redPoint = Const::RedPointNotify_ID_VIPLOGIN_GIFTBAG,
            .make = made<VipLoginGiftView>},
        {.key = 8, .icon = "08", .name = "累计充值", .activity = Const::ActiviteVo_ACTIVITE_ACCUMULATE_ID, .make = makeAccumulatePage},
        {.key = 9, .icon = "09", .name = "消费有奖", .activity = Const::ActiviteVo_ACTIVITE_CONSUMPTION_ID, .make = makeConsumptionPage},
        {.key = 10, .icon = "06", .name = "聚宝盆", .activity = Const::ActiviteVo_ACTIVITE_CORNUCOPIA_ID, .make = made<GeodeBoxView>},
        {.key = 11, .icon = "10", .name = "副本双倍", .activity = Const::ActiviteVo_ACTIVITE_DOUBLE_ADVENTURE_ID, .make = makeDoubleDungeonsPage},
        {.key = 12, .icon = "11", .name = "竞技双倍", .activity = Const::ActiviteVo_ACTIVITE_DOUBLE_ATHLETICS_ID, .make = makeDoubleArenaPage},
        {.key = 13, .icon = "13", .name = "情人节", .activity = Const::ActiviteVo_ACTIVITE_VALENTINE_ID, .make = made<ValentineView>},
        {.key = 14, .icon = "12", .name = "新年", .activity = Const::ActiviteVo_ACTIVITE_NEWYEAR_ID, .make = makeNewYearPage},
        {.key = 15, .icon = "15", .name = "累计登录", .activity = Const::ActiviteVo_ACTIVITE_ACCUMULATE_LOGIN_ID, .make = makeAccumulateLoginPage},
        {.key = 16, .icon = "16", .name = "单笔充值", .activity = Const::ActiviteVo_ACTIVITE_ONCE_RECHARGE_ID, .make = makeOnceRechargePage},
        {.key = 17, .icon = "14", .name = "副本全开", .activity = Const::ActiviteVo_ACTIVITE_ALL_INTERVAL_ID, .make = makeAllDungeonsPage},
    };
    return entries;
}

std::string ActivityEntry::getActivityIcon() const { return std::string("images/NewUi/Icon/icon_jingcaihuodong") + icon + ".png"; }

std::string getActivityDocs(int activity)
{
    const auto row = DataCache::getActiviteData(activity);
    std::string text = row ? row->activiteInfo : "";
    constexpr std::string_view lineBreak = "<br>";
    for (std::size_t at; (at = text.find(lineBreak)) != text.npos;) text.replace(at, lineBreak.size(), "\n");
    return text;
}
