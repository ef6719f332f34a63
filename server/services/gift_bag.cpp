#include "protocol/services/gift_bag.h"

#include "game/data/DataCache.h"
#include "protocol/game_model_const.h"
#include "server/rules.h"
#include "server/services/services.h"

#include <algorithm>

namespace server {

using namespace protocol;
using Const = GameModelConst;

enum GiftError {
    allOpenGiftsGot = 8051,
    openGiftGot = 8052,
    allOnlineGiftsGot = 8053,
    onlineGiftNotDue = 8054,
    levelTooLow = 8055,
    gradeGiftGot = 8056,
    planBought = 8057,
    planNotBought = 8058,
    planStepGot = 8059,
    noMealNow = 8060,
    lunchEaten = 8061,
    dinnerEaten = 8062,
    signedIn = 8063,
    openGiftNotDue = 8064,
    vipTooLow = 8065,
    wrongVipGift = 8066,
    vipGiftGot = 8067,
};

static constexpr int growUpPlanPrice = 1000;
static constexpr int mealStamina = 50;
static constexpr int signInDays = 7;
static constexpr int lunchHour = 12, dinnerHour = 18, mealHours = 2;

static bool contains(const std::vector<int>& list, int id) { return std::find(list.begin(), list.end(), id) != list.end(); }

static DropItemsVo giveContents(Player& player, int giftBagId)
{
    auto contents = giftContents(giftBagId);
    player.requireRoom(contents);
    return player.give(std::move(contents));
}

/// The hour at which the meal of this time begins; 0 between the meals.
static int mealNow(const Player& player)
{
    int hour = localHour(player.now());
    for (int begins : {lunchHour, dinnerHour})
        if (hour >= begins && hour < begins + mealHours) return begins;
    return 0;
}

static int pizzaStatus(const Player& player)
{
    int meal = mealNow(player);
    return meal && !player.mealsEaten.contains(meal) ? Const::PlayerGiftBagVo_PIZZA_CAN_EAT : 0;
}

static const OnLineGiftBagData* onlineGift(const Player& player) { return DataCache::getOnLineGiftBagData(player.gifts.onLineTimes); }

static PlayerGiftBagVo state(Player& player)
{
    PlayerGiftBagVo gifts = player.gifts;
    gifts.openServiceTimes = player.daysSinceStart();
    gifts.onLineCountdown = std::max<std::int64_t>(0, player.onlineGiftAt - player.now());
    gifts.onLineIconStatus = onlineGift(player) ? 0 : Const::PlayerGiftBagVo_HIDE_ONLINE_ICON;
    gifts.pizzaStatus = pizzaStatus(player);
    return gifts;
}

static DropItemsVo signIn(Player& player)
{
    auto& gifts = player.gifts;
    require(gifts.signInStatus != Const::PlayerGiftBagVo_ALREADY_SIGNIN, signedIn);
    const SignInData* day = DataCache::getSignInData(gifts.signInTimes);
    require(day, serverFault);
    DropItemsVo received = giveContents(player, day->giftBagId);
    gifts.signInStatus = Const::PlayerGiftBagVo_ALREADY_SIGNIN;
    return received;
}

static DropItemsVo getGrade(Player& player, int level)
{
    const GradeGiftBagData* gift = DataCache::getGradeGiftBagData(level);
    require(gift && player.info.level >= level, levelTooLow);
    require(!contains(player.gifts.gradeInfos, level), gradeGiftGot);
    DropItemsVo received = giveContents(player, gift->giftBagId);
    player.gifts.gradeInfos.push_back(level);
    return received;
}

static DropItemsVo getOpenService(Player& player, int day)
{
    const OpenServiceGiftBagData* gift = DataCache::getOpenServiceGiftBagData(day);
    require(gift, allOpenGiftsGot);
    require(day <= player.daysSinceStart(), openGiftNotDue);
    require(!contains(player.gifts.alreadyGetOpenService, day), openGiftGot);
    DropItemsVo received = giveContents(player, gift->giftBagId);
    player.gifts.alreadyGetOpenService.push_back(day);
    return received;
}

static OnLineGiftVo getOnLine(Player& player)
{
    const OnLineGiftBagData* gift = onlineGift(player);
    require(gift, allOnlineGiftsGot);
    require(player.now() >= player.onlineGiftAt, onlineGiftNotDue);
    giveContents(player, gift->giftBagId);
    const OnLineGiftBagData* next = DataCache::getOnLineGiftBagData(gift->id + 1);
    player.gifts.onLineTimes = next ? next->id : 0;
    std::int64_t wait = next ? next->type * std::int64_t{60'000} : 0;
    player.onlineGiftAt = player.now() + wait;
    return {player.gifts.onLineTimes, wait, next ? 0 : Const::PlayerGiftBagVo_HIDE_ONLINE_ICON};
}

static void getGrowUpPlan(Player& player, int level)
{
    require(player.gifts.growUpPlan, planNotBought);
    const GrowUpPlanData* step = DataCache::getGrowUpPlanData(level);
    require(step && player.info.level >= level, levelTooLow);
    require(!contains(player.gifts.growUpPlanInfos, level), planStepGot);
    player.gifts.growUpPlanInfos.push_back(level);
    player.info.gold += step->gold;
}

static int getTodayPizza(Player& player)
{
    int meal = mealNow(player);
    require(meal, noMealNow);
    require(player.mealsEaten.insert(meal).second, meal == lunchHour ? lunchEaten : dinnerEaten);
    player.info.stamina += mealStamina;
    return pizzaStatus(player);
}

static void getVipLogin(Player& player, int vipLevel)
{
    const VipGiftBagData* gift = DataCache::getVipGiftBagData(vipLevel);
    require(gift && player.info.vipLevel >= vipLevel, vipTooLow);
    require(player.info.vipLevel == vipLevel, wrongVipGift);
    require(!player.vipGiftClaimed, vipGiftGot);
    std::vector<DropItemVo> items;
    for (std::size_t place = 0; place < gift->loginItemIds.size(); ++place)
        if (gift->loginItemIds[place]) items.push_back({gift->loginItemIds[place], gift->loginItemAmounts[place]});
    player.requireRoom(items);
    player.give(std::move(items));
    player.vipGiftClaimed = true;
}

/// How many rows of a gift table the player has reached and not claimed.
template <class Row> static int waiting(const std::vector<int>& claimed, int reached)
{
    const auto& rows = DataCache::getDataList<Row>();
    return static_cast<int>(std::count_if(rows.begin(), rows.end(), [&](const Row& row) { return row.id <= reached && !contains(claimed, row.id); }));
}

static void showRedPoints(ServiceTable& table)
{
    table.redPoint(Const::RedPointNotify_ID_SIGN_IN, [](const Player& player) { return player.gifts.signInStatus ? 0 : 1; });
    table.redPoint(Const::RedPointNotify_ID_GRADE_GIFT,
        [](const Player& player) { return waiting<GradeGiftBagData>(player.gifts.gradeInfos, player.info.level); });
    table.redPoint(Const::RedPointNotify_ID_OPEN_SERVER_GIFT,
        [](const Player& player) { return waiting<OpenServiceGiftBagData>(player.gifts.alreadyGetOpenService, player.daysSinceStart()); });
    table.redPoint(Const::RedPointNotify_ID_GROW_UP_PLAN,
        [](const Player& player) { return player.gifts.growUpPlan ? waiting<GrowUpPlanData>(player.gifts.growUpPlanInfos, player.info.level) : 0; });
    table.redPoint(Const::RedPointNotify_ID_EAT_PIZZA, pizzaStatus);
    table.redPoint(
        Const::RedPointNotify_ID_VIPLOGIN_GIFTBAG, [](const Player& player) { return player.info.vipLevel > 0 && !player.vipGiftClaimed; });
}

void serveGiftBag(ServiceTable& table)
{
    table.serve(GiftBagService::showGiftBagInfoRequest, state);
    table.serve(GiftBagService::getSignInRequest, signIn);
    table.serve(GiftBagService::getGradeRequest, getGrade);
    table.serve(GiftBagService::getOpenServiceRequest, getOpenService);
    table.serve(GiftBagService::getOnLineRequest, getOnLine);
    table.serve(GiftBagService::buyGrowUpPlanRequest, [](Player& player) {
        require(!player.gifts.growUpPlan, planBought);
        player.pay(&PlayerInfo::gold, growUpPlanPrice, notEnoughGold);
        player.gifts.growUpPlan = true;
    });
    table.serve(GiftBagService::getGrowUpPlanRequest, getGrowUpPlan);
    table.serve(GiftBagService::getTodayPizzaRequest, getTodayPizza);
    table.serve(GiftBagService::getVipLoginRequest, getVipLogin);
    showRedPoints(table);

    table.eachDay([](Player& player) {
        auto& gifts = player.gifts;
        if (gifts.signInStatus) gifts.signInTimes = gifts.signInTimes % signInDays + 1;
        gifts.signInStatus = 0;
        player.mealsEaten.clear();
        player.vipGiftClaimed = false;
    });
}

}  // namespace server
