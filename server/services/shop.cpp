#include "protocol/services/shop.h"

#include "game/data/DataCache.h"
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

void serveShop(ServiceTable& table)
{
    table.serve(ShopService::getPlayerShopInfoRequest, [](Player& player) { return player.shop; });
    table.serve(ShopService::buyRequest, buy);
    table.eachDay([](Player& player) { player.shop.buyItems.clear(); });
}

}  // namespace server
