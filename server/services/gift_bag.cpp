#include "protocol/services/gift_bag.h"

#include <algorithm>

#include "game/data/ActivityTables.h"
#include "game/data/DataCache.h"
#include "game/data/ShopTables.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int signInDays = 7;

struct Gifts : PlayerGiftBagVo {
    static constexpr auto className = "Gifts";
    std::int64_t onlineGiftAt = 0;  // when the next one can be claimed

    Gifts() { signInTimes = onLineTimes = 1; }
};
BOOST_DESCRIBE_STRUCT(Gifts, (PlayerGiftBagVo), (onlineGiftAt))

struct GiftsToday {
    static constexpr auto className = "GiftsToday";
    static constexpr bool daily = true;
    std::vector<int> mealsEaten;  // by the hour at which they begin
    bool vipGiftClaimed = false;
};
BOOST_DESCRIBE_STRUCT(GiftsToday, (), (mealsEaten, vipGiftClaimed))

bool contains(const std::vector<int>& list, int id) { return std::ranges::count(list, id) > 0; }

/// The hour at which the meal of this time begins; 0 between the meals.
int mealNow(const Player& player)
{
    int hour = localHour(player.now());
    for (int begins : {rules::lunchHour, rules::dinnerHour})
        if (hour >= begins && hour < begins + rules::mealHours) return begins;
    return 0;
}

int pizzaStatus(const Player& player)
{
    const int meal = mealNow(player);
    return meal && !contains(player.state<GiftsToday>().mealsEaten, meal) ? Const::PlayerGiftBagVo_PIZZA_CAN_EAT : 0;
}

Found<OnLineGiftBagData> onlineGift(const Player& player) { return DataCache::getOnLineGiftBagData(player.state<Gifts>().onLineTimes); }

PlayerGiftBagVo state(Player& player)
{
    PlayerGiftBagVo gifts = player.state<Gifts>();
    gifts.openServiceTimes = player.daysSinceStart();
    gifts.onLineCountdown = std::max<std::int64_t>(0, player.state<Gifts>().onlineGiftAt - player.now());
    gifts.onLineIconStatus = onlineGift(player) ? 0 : Const::PlayerGiftBagVo_HIDE_ONLINE_ICON;
    gifts.pizzaStatus = pizzaStatus(player);
    return gifts;
}

DropItemsVo signIn(Player& player)
{
    auto& gifts = player.state<Gifts>();
    require(gifts.signInStatus != Const::PlayerGiftBagVo_ALREADY_SIGNIN, signedIn);
    const auto day = DataCache::getSignInData(gifts.signInTimes);
    require(day, serverFault);
    DropItemsVo received = player.stow(giftContents(day->giftBagId));
    gifts.signInStatus = Const::PlayerGiftBagVo_ALREADY_SIGNIN;
    return received;
}

DropItemsVo getGrade(Player& player, int level)
{
    const auto gift = DataCache::getGradeGiftBagData(level);
    require(gift && player.info.level >= level, levelTooLow);
    require(!contains(player.state<Gifts>().gradeInfos, level), gradeGiftGot);
    DropItemsVo received = player.stow(giftContents(gift->giftBagId));
    player.state<Gifts>().gradeInfos.push_back(level);
    return received;
}

DropItemsVo getOpenService(Player& player, int day)
{
    const auto gift = DataCache::getOpenServiceGiftBagData(day);
    require(gift, allOpenGiftsGot);
    require(day <= player.daysSinceStart(), openGiftNotDue);
    require(!contains(player.state<Gifts>().alreadyGetOpenService, day), openGiftGot);
    DropItemsVo received = player.stow(giftContents(gift->giftBagId));
    player.state<Gifts>().alreadyGetOpenService.push_back(day);
    return received;
}

OnLineGiftVo getOnLine(Player& player)
{
    const auto gift = onlineGift(player);
    require(gift, allOnlineGiftsGot);
    require(player.now() >= player.state<Gifts>().onlineGiftAt, onlineGiftNotDue);
    player.stow(giftContents(gift->giftBagId));
    const auto next = DataCache::getOnLineGiftBagData(gift->id + 1);
    player.state<Gifts>().onLineTimes = next ? next->id : 0;
    const std::int64_t wait = next ? next->type * spans::minute : 0;
    player.state<Gifts>().onlineGiftAt = player.now() + wait;
    return {.onLineTimes = player.state<Gifts>().onLineTimes,
        .onLineCountdown = wait,
        .onLineIconStaus = next ? 0 : Const::PlayerGiftBagVo_HIDE_ONLINE_ICON};
}

void getGrowUpPlan(Player& player, int level)
{
    require(player.state<Gifts>().growUpPlan, planNotBought);
    const auto step = DataCache::getGrowUpPlanData(level);
    require(step && player.info.level >= level, levelTooLow);
    require(!contains(player.state<Gifts>().growUpPlanInfos, level), planStepGot);
    player.state<Gifts>().growUpPlanInfos.push_back(level);
    player.gainGold(step->gold);
}

int getTodayPizza(Player& player)
{
    const int meal = mealNow(player);
    require(meal, noMealNow);
    auto& eaten = player.state<GiftsToday>().mealsEaten;
    require(!contains(eaten, meal), meal == rules::lunchHour ? lunchEaten : dinnerEaten);
    eaten.push_back(meal);
    player.info.stamina += rules::mealStamina;
    return pizzaStatus(player);
}

void getVipLogin(Player& player, int vipLevel)
{
    const auto gift = DataCache::getVipGiftBagData(vipLevel);
    require(gift && player.info.vipLevel >= vipLevel, vipTooLowForGift);
    require(player.info.vipLevel == vipLevel, wrongVipGift);
    require(!player.state<GiftsToday>().vipGiftClaimed, vipGiftGot);
    std::vector<DropItemVo> items;
    for (std::size_t place = 0; place < gift->loginItemIds.size(); ++place)
        if (gift->loginItemIds[place]) items.push_back({gift->loginItemIds[place], gift->loginItemAmounts[place]});
    player.stow(std::move(items));
    player.state<GiftsToday>().vipGiftClaimed = true;
}

/// How many rows of a gift table the player has reached and not claimed.
template <class Row> int waiting(const std::vector<int>& claimed, int reached)
{
    const auto& rows = DataCache::getDataList<Row>();
    return int(std::ranges::count_if(rows, [&](const Row& row) { return row.id <= reached && !contains(claimed, row.id); }));
}

void showRedPoints(ServiceTable& table)
{
    table.redPoint(Const::RedPointNotify_ID_SIGN_IN,
        [](const Player& player) { return player.isOpen(Const::ModuleOpenData_ID_SIGNUP) && !player.state<Gifts>().signInStatus; });
    table.redPoint(Const::RedPointNotify_ID_GRADE_GIFT,
        [](const Player& player) { return waiting<GradeGiftBagData>(player.state<Gifts>().gradeInfos, player.info.level); });
    table.redPoint(Const::RedPointNotify_ID_OPEN_SERVER_GIFT,
        [](const Player& player) { return waiting<OpenServiceGiftBagData>(player.state<Gifts>().alreadyGetOpenService, player.daysSinceStart()); });
    table.redPoint(Const::RedPointNotify_ID_GROW_UP_PLAN, [](const Player& player) {
        return player.state<Gifts>().growUpPlan ? waiting<GrowUpPlanData>(player.state<Gifts>().growUpPlanInfos, player.info.level) : 0;
    });
    table.redPoint(Const::RedPointNotify_ID_EAT_PIZZA, pizzaStatus);
    table.redPoint(Const::RedPointNotify_ID_VIPLOGIN_GIFTBAG,
        [](const Player& player) { return player.info.vipLevel > 0 && !player.state<GiftsToday>().vipGiftClaimed; });
}

const Service giftBagService([](ServiceTable& table) {
    table.serve(GiftBagService::showGiftBagInfoRequest, state);
    table.serve(GiftBagService::getSignInRequest, signIn);
    table.serve(GiftBagService::getGradeRequest, getGrade);
    table.serve(GiftBagService::getOpenServiceRequest, getOpenService);
    table.serve(GiftBagService::getOnLineRequest, getOnLine);
    table.serve(GiftBagService::buyGrowUpPlanRequest, [](Player& player) {
        require(!player.state<Gifts>().growUpPlan, planBought);
        player.payGold(rules::growthPlanPrice);
        player.state<Gifts>().growUpPlan = true;
    });
    table.serve(GiftBagService::getGrowUpPlanRequest, getGrowUpPlan);
    table.serve(GiftBagService::getTodayPizzaRequest, getTodayPizza);
    table.serve(GiftBagService::getVipLoginRequest, getVipLogin);
    showRedPoints(table);
    table.waits([](Player& player) -> std::vector<Wait> {
        const auto gift = onlineGift(player);
        return {{player.state<Gifts>().onlineGiftAt, gift ? gift->type * spans::minute : 0}};
    });

    table.example("middle", [](Player& player) { player.state<Gifts>().growUpPlan = true; });
    table.example("rich", [](Player& player) {
        auto& gifts = player.state<Gifts>();
        gifts.growUpPlan = true;
        for (const GrowUpPlanData& step : DataCache::getDataList<GrowUpPlanData>()) gifts.growUpPlanInfos.push_back(step.id);
        gifts.growUpPlanInfos.erase(gifts.growUpPlanInfos.begin());  // the first one still waits
    });
    table.eachDay([](Player& player) {
        auto& gifts = player.state<Gifts>();
        if (gifts.signInStatus) gifts.signInTimes = gifts.signInTimes % signInDays + 1;
        gifts.signInStatus = 0;
    });
});

}  // namespace

}  // namespace server
