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
        {1, "03", GiftBagManager::getFirstCharge, 0, 0, always, made<FirstRechargeView>},
        {2, "01", planOpen, 0, Const::RedPointNotify_ID_GROW_UP_PLAN, planNotBought, made<GrowingPlanView>},
        {ActivityModule::KEY_EAT_SESAME_SEED_CAKE, "02", always, 0, Const::RedPointNotify_ID_EAT_PIZZA, nullptr, made<EatSesameSeedCakeView>},
        {ActivityModule::KEY_BLACK_STORE, "04", always, 0, Const::RedPointNotify_ID_BLACK_MARKET, nullptr, made<BlackStoreView>},
        {6, "05", nullptr, Const::ActiviteVo_ACTIVITE_TIMELIMITHERO_ID, Const::RedPointNotify_ID_TIMELIMIT_HERO, nullptr, made<LimitHeroView>},
        {7, "07", hasVip, 0, Const::RedPointNotify_ID_VIPLOGIN_GIFTBAG, nullptr, made<VipLoginGiftView>},
        {8, "08", nullptr, Const::ActiviteVo_ACTIVITE_ACCUMULATE_ID, 0, nullptr, makeAccumulatePage},
        {9, "09", nullptr, Const::ActiviteVo_ACTIVITE_CONSUMPTION_ID, 0, nullptr, makeConsumptionPage},
        {10, "06", nullptr, Const::ActiviteVo_ACTIVITE_CORNUCOPIA_ID, 0, nullptr, made<GeodeBoxView>},
        {11, "10", nullptr, Const::ActiviteVo_ACTIVITE_DOUBLE_ADVENTURE_ID, 0, nullptr, makeDoubleDungeonsPage},
        {12, "11", nullptr, Const::ActiviteVo_ACTIVITE_DOUBLE_ATHLETICS_ID, 0, nullptr, makeDoubleArenaPage},
        {13, "13", nullptr, Const::ActiviteVo_ACTIVITE_VALENTINE_ID, 0, nullptr, made<ValentineView>},
        {14, "12", nullptr, Const::ActiviteVo_ACTIVITE_NEWYEAR_ID, 0, nullptr, makeNewYearPage},
        {15, "15", nullptr, Const::ActiviteVo_ACTIVITE_ACCUMULATE_LOGIN_ID, 0, nullptr, makeAccumulateLoginPage},
        {16, "16", nullptr, Const::ActiviteVo_ACTIVITE_ONCE_RECHARGE_ID, 0, nullptr, makeOnceRechargePage},
        {17, "14", nullptr, Const::ActiviteVo_ACTIVITE_ALL_INTERVAL_ID, 0, nullptr, makeAllDungeonsPage},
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
