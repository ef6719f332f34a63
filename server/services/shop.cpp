/*
 * Runs the shop: goods for gold, VIP gift bags, and the recruiting of heroes. Lasting facts, such
 * as free recruits and bags bought, are kept in Shop, and the counts behind the daily limits in
 * ShopToday. A recruit passes from the checks through payRecruit() to one drawHero() per hero, and
 * shopInfo() then supplies the numbers for the answer. Red points use the same state to show what
 * is free or within reach.
 */
#include "protocol/services/shop.h"

#include <algorithm>
#include <utility>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/data/ShopTables.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/payments.h"
#include "server/rules.h"

namespace server {

using namespace protocol;

namespace {

struct Shop {
    static constexpr auto className = "Shop";
    // Indexed by the kind minus CONSTHERO, so that constant must come directly before CONSTSTAR. A
    // time of 0 has passed already, which makes the first recruit free.
    std::vector<std::int64_t> freeRecruitAt{0, 0};  // of a hero, of a star general
    // Starts at 0, so the very first star general is a sure one.
    int nextCount = 0;                              // star generals before the sure one
    int firstBuyStar = 1, firstBuyHero = 1;         // until then
    std::vector<int> vipGiftbags;                   // bought
};
BOOST_DESCRIBE_STRUCT(Shop, (), (freeRecruitAt, nextCount, firstBuyStar, firstBuyHero, vipGiftbags))

struct ShopToday {
    static constexpr auto className = "ShopToday";
    static constexpr bool daily = true;
    std::vector<ShopBuyItemVo> buyItems;
};
BOOST_DESCRIBE_STRUCT(ShopToday, (), (buyItems))

ShopBuyItemVo buy(Player& player, int itemId, int count)
{
    const auto goods = DataCache::getShopPropsData(itemId);
    // The upper bound keeps the sums with count below within an int.
    require(goods && count > 0 && count < 100'000, noSuchGoods);
    auto& bought = player.state<ShopToday>().buyItems;
    auto entry = std::ranges::find(bought, itemId, &ShopBuyItemVo::itemId);
    const int before = entry == bought.end() ? 0 : entry->buyTimes;
    const int limit = rules::dailyLimit(*goods, player.info.vipLevel);
    // A limit of 0 means none. With a limit of 10 and 8 bought, 2 more are allowed and 3 are
    // refused.
    require(limit == 0 || before + count <= limit, buyLimit);

    // The price also depends on how many were bought before, so before must be read ahead of the
    // new entry.
    player.payGold(rules::price(*goods, count, before));
    player.stow({{itemId, count}});
    // Pills are counted on the player as well, in the counters that the player service clears each
    // day.
    if (itemId == rules::staminaPill) player.info.staminaBuyTimes += count;
    if (itemId == rules::energyPill) player.info.energyBuyTimes += count;
    // Inserting may move the list, so the iterator is taken anew from insert().
    if (entry == bought.end()) entry = bought.insert(bought.end(), {itemId, 0});
    entry->buyTimes += count;
    return *entry;
}

using Const = GameModelConst;

constexpr int recruitsToSureHero = 10;

/// Of one kind of recruiting.
struct Terms {
    rules::RecruitPrice price;
    std::int64_t freeEvery;
};
// The first kind has empty terms because it is paid in tokens. The others have a free recruit
// every day and every three days.
const std::map<int, Terms> recruiting = {{Const::PlayerShopVo_CONSTHAOHAN, {}}, {Const::PlayerShopVo_CONSTHERO, {rules::heroPrice, spans::day}},
    {Const::PlayerShopVo_CONSTSTAR, {rules::starGeneralPrice, 3 * spans::day}}};

PlayerShopVo shopInfo(Player& player)
{
    const Shop& shop = player.state<Shop>();
    PlayerShopVo info{.nextCount = shop.nextCount,
        .firstBuyStar = shop.firstBuyStar,
        .firstBuyHero = shop.firstBuyHero,
        .buyItems = player.state<ShopToday>().buyItems,
        .vipGiftbags = shop.vipGiftbags};
    // One record for each time, in the same order, as recruit() looks its own up by index.
    for (std::int64_t freeAt : shop.freeRecruitAt) info.recruitedRecords.push_back({std::max<std::int64_t>(0, freeAt - player.now())});
    return info;
}

void payRecruit(Player& player, int kind, int count, const Terms& terms)
{
    if (kind == Const::PlayerShopVo_CONSTHAOHAN) {
        // Tells the client, along with the refusal, whether the missing token can be bought in the
        // shop.
        const bool onSale = DataCache::getShopPropsData(rules::recruitToken);
        return require(player.bag.take(rules::recruitToken, count), propMissing, {rules::recruitToken, onSale ? 1 : 0});
    }
    std::int64_t& freeAt = player.state<Shop>().freeRecruitAt[kind - Const::PlayerShopVo_CONSTHERO];
    // Only a single recruit can be free. Ten at once cost gold even when a free one is due, and
    // leave it untouched. The next free one is counted from now, so missed ones do not add up.
    if (count == 1 && freeAt <= player.now()) freeAt = player.now() + terms.freeEvery;
    else player.payGold(count == 1 ? terms.price.one : terms.price.ten);
}

void buyVipGiftBag(Player& player, int bagId)
{
    const auto bag = DataCache::getVipGiftBagData(bagId);
    auto& bought = player.state<Shop>().vipGiftbags;
    require(bag, noSuchGoods);
    // The id of a bag is also the VIP level it requires.
    require(player.info.vipLevel >= bagId, vipTooLow);
    require(std::ranges::count(bought, bagId) == 0, boughtBefore);
    player.payGold(bag->needGold);
    player.stow(giftContents(bag->vipGiftBagId));
    bought.push_back(bagId);
}

/// Gift bags that he could buy now.
int bagsInReach(const Player& player)
{
    const auto& bought = player.state<Shop>().vipGiftbags;
    const auto& bags = DataCache::getDataList<VipGiftBagData>();
    return int(std::ranges::count_if(bags, [&](const VipGiftBagData& bag) {
        // The conditions of buyVipGiftBag(), with the gold at hand compared as well.
        return bag.id <= player.info.vipLevel && bag.needGold <= player.info.gold && std::ranges::count(bought, bag.id) == 0;
    }));
}

int freeRecruits(const Player& player)
{
    const auto& freeAt = player.state<Shop>().freeRecruitAt;
    return int(std::ranges::count_if(freeAt, [&](std::int64_t at) { return at <= player.now(); }));
}

RecruitedResultVo recruit(Player& player, int kind, int count)
{
    const auto terms = recruiting.find(kind);
    require(terms != recruiting.end() && (count == 1 || count == 10), noSuchGoods);
    // Room for all the heroes is required before payment.
    require(player.heroes.room() >= count, packFull, {Const::GridPackVo_PACK_TYPE_HERO});
    payRecruit(player, kind, count, terms->second);

    Shop& own = player.state<Shop>();
    RecruitedResultVo result{.type = kind};
    for (int i = 0; i < count; ++i) {
        // Looked at again for each hero, since nextCount changes within a group of ten.
        const bool star = kind == Const::PlayerShopVo_CONSTSTAR, sure = star && own.nextCount <= 0;
        // The flag is cleared as it is read, so at most one hero is the fixed one, even among ten.
        const bool firstHero = kind == Const::PlayerShopVo_CONSTHERO && std::exchange(own.firstBuyHero, 0);
        // A sure one sets the count to 9. Nine more bring it to 0, and the tenth is sure again, so
        // ten at once contain exactly one.
        if (star) own.nextCount = sure ? recruitsToSureHero - 1 : own.nextCount - 1, own.firstBuyStar = 0;
        player.give(firstHero ? constant("first_hero_recruit_id_value").value : drawHero(player, kind, sure ? 5 : 0), 1);
        // Relies on give() putting the new hero at the end of the list.
        result.playerHeroVos.push_back(player.heroes.all().back());
    }
    const PlayerShopVo shop = shopInfo(player);
    result.nextCount = shop.nextCount, result.firstBuyStar = shop.firstBuyStar, result.firstBuyHero = shop.firstBuyHero;
    // Recruits for tokens have no free time, and their index would lie outside the records.
    if (kind != Const::PlayerShopVo_CONSTHAOHAN) result.countdownTime = shop.recruitedRecords[kind - Const::PlayerShopVo_CONSTHERO].countdownTime;
    return result;
}

const Service shopService([](ServiceTable& table) {
    table.serve(ShopService::getPlayerShopInfoRequest, shopInfo);
    table.serve(ShopService::buyRequest, buy);
    table.serve(ShopService::buyVipGiftBagRequest, buyVipGiftBag);
    table.serve(ShopService::recruitedRequest, recruit);
    table.redPoint(Const::RedPointNotify_ID_SHOP_RECRUITED, freeRecruits);
    table.redPoint(Const::RedPointNotify_ID_VIP_GIFTBAG, bagsInReach);

    table.waits([](Player& player) -> std::vector<Wait> {
        auto& freeAt = player.state<Shop>().freeRecruitAt;
        return {
            {freeAt[0], recruiting.at(Const::PlayerShopVo_CONSTHERO).freeEvery}, {freeAt[1], recruiting.at(Const::PlayerShopVo_CONSTSTAR).freeEvery}};
    });

    // Leaves the example players as if their first recruits were behind them.
    const auto recruited = [](Player& player) { player.state<Shop>().firstBuyStar = player.state<Shop>().firstBuyHero = 0; };
    table.example("middle", recruited);
    table.example("rich", recruited);
});

}  // namespace

// Draws a hero by weight among the rows of this kind that have enough stars and whose level range,
// both ends included, holds the player's level. Other rows weigh 0. If no row can be drawn, the
// request is refused.
int drawHero(Player& player, int kind, int leastStars)
{
    const HeroRecruitedData* drawn = player.game.chance().draw(DataCache::getDataList<HeroRecruitedData>(), [&](const HeroRecruitedData& row) {
        const bool level = row.beginLevel <= player.info.level && player.info.level <= row.endLevel;
        return row.recruitedType == kind && row.starLevel >= leastStars && level ? row.weight : 0;
    });
    require(drawn, noSuchHero);
    return drawn->heroId;
}

}  // namespace server
