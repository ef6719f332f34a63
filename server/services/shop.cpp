#include "protocol/services/shop.h"

#include "game/data/DataCache.h"
#include "protocol/game_model_const.h"
#include "server/services/services.h"

#include <algorithm>

namespace server {

using namespace protocol;

static constexpr int staminaPill = 1001, energyPill = 1002;

static ShopBuyItemVo buy(Player& player, int itemId, int count)
{
    const ShopPropsData* goods = DataCache::getShopPropsData(itemId);
    require(goods && count > 0 && count < 100'000, noSuchGoods);
    auto& bought = player.shop.buyItems;
    auto entry = std::find_if(bought.begin(), bought.end(), [&](const ShopBuyItemVo& each) { return each.itemId == itemId; });
    int before = entry == bought.end() ? 0 : entry->buyTimes;
    int limit = goods->vipBuyTimes[std::clamp<std::size_t>(player.info.vipLevel, 0, goods->vipBuyTimes.size() - 1)];
    require(limit == 0 || before + count <= limit, buyLimit);

    std::int64_t price = 0;
    for (int each = before; each < before + count; ++each)
        price += goods->initPrice + goods->addPrice * std::clamp(each, 0, std::max(goods->limitPriceCount - 1, 0));
    require(player.info.gold >= price, notEnoughGold);
    player.requireRoom({{itemId, count}});
    player.info.gold -= price;
    player.give(itemId, count);
    if (itemId == staminaPill) player.info.staminaBuyTimes += count;
    if (itemId == energyPill) player.info.energyBuyTimes += count;
    if (entry == bought.end()) entry = bought.insert(bought.end(), {itemId, 0});
    entry->buyTimes += count;
    return *entry;
}

using Const = GameModelConst;

static constexpr int recruitToken = 1004;
static constexpr int recruitsToSureHero = 10;
static constexpr std::int64_t hour = 3'600'000;

/// What one kind of recruiting costs.
struct Terms {
    int gold, goldForTen;
    std::int64_t freeEvery;
};
static const std::map<int, Terms> recruiting = {{Const::PlayerShopVo_CONSTHAOHAN, {}}, {Const::PlayerShopVo_CONSTHERO, {80, 720, 24 * hour}},
    {Const::PlayerShopVo_CONSTSTAR, {280, 2520, 72 * hour}}};

static PlayerShopVo shopInfo(Player& player)
{
    for (std::size_t i = 0; i < player.shop.recruitedRecords.size(); ++i)
        player.shop.recruitedRecords[i].countdownTime = std::max<std::int64_t>(0, player.freeRecruitAt[i] - player.now());
    return player.shop;
}

static void payRecruit(Player& player, int kind, int count, const Terms& terms)
{
    if (kind == Const::PlayerShopVo_CONSTHAOHAN) {
        const bool onSale = DataCache::getShopPropsData(recruitToken);
        return require(player.bag.take(recruitToken, count), propMissing, {recruitToken, onSale ? 1 : 0});
    }
    std::int64_t& freeAt = player.freeRecruitAt[kind - Const::PlayerShopVo_CONSTHERO];
    if (count == 1 && freeAt <= player.now()) freeAt = player.now() + terms.freeEvery;
    else player.pay(&PlayerInfo::gold, count == 1 ? terms.gold : terms.goldForTen, notEnoughGold);
}

static int drawHero(Player& player, int kind, int leastStars)
{
    std::vector<const HeroRecruitedData*> pool;
    int weights = 0;
    for (const HeroRecruitedData& row : DataCache::getDataList<HeroRecruitedData>()) {
        const bool level = row.beginLevel <= player.info.level && player.info.level <= row.endLevel;
        if (row.recruitedType != kind || row.starLevel < leastStars || !level) continue;
        pool.push_back(&row);
        weights += row.weight;
    }
    require(weights > 0, noSuchHero);
    int left = player.game.dice(weights);
    return (*std::find_if(pool.begin(), pool.end(), [&](const HeroRecruitedData* row) { return (left -= row->weight) <= 0; }))->heroId;
}

static RecruitedResultVo recruit(Player& player, int kind, int count)
{
    const auto terms = recruiting.find(kind);
    require(terms != recruiting.end() && (count == 1 || count == 10), noSuchGoods);
    require(static_cast<int>(player.heroes.all().size()) + count <= player.heroSlots, packFull, {Const::GridPackVo_PACK_TYPE_HERO});
    payRecruit(player, kind, count, terms->second);

    RecruitedResultVo result{kind, {}, 0, 0, 0, 0};
    for (int i = 0; i < count; ++i) {
        const bool star = kind == Const::PlayerShopVo_CONSTSTAR, sure = star && player.shop.nextCount <= 0;
        if (star) player.shop.nextCount = sure ? recruitsToSureHero - 1 : player.shop.nextCount - 1;
        player.give(drawHero(player, kind, sure ? 5 : 0), 1);
        result.playerHeroVos.push_back(player.heroes.all().back());
    }
    const PlayerShopVo shop = shopInfo(player);
    result.nextCount = shop.nextCount;
    if (kind != Const::PlayerShopVo_CONSTHAOHAN) result.countdownTime = shop.recruitedRecords[kind - Const::PlayerShopVo_CONSTHERO].countdownTime;
    return result;
}

void serveShop(ServiceTable& table)
{
    table.serve(ShopService::getPlayerShopInfoRequest, shopInfo);
    table.serve(ShopService::buyRequest, buy);
    table.serve(ShopService::recruitedRequest, recruit);
    table.eachDay([](Player& player) { player.shop.buyItems.clear(); });
}

}  // namespace server
