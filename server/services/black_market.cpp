/*
 * Keeps a small set of goods for each player, drawn by weight from a table, and sells each of them
 * once until the next draw. renew draws when nextAt has come and saves free refreshes for the time
 * that has passed; refresh draws on request against a free refresh, a token or gold. marketOf
 * renews first if that is due and then shows the state, while exchange sells only from the current
 * offers.
 */
#include <algorithm>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/data/ShopTables.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "protocol/services/decompose.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

// offer takes no row twice, so the table needs at least this many rows with a weight above 0.
constexpr std::size_t offered = 6;

struct BlackMarket {
    static constexpr auto className = "BlackMarket";
    std::vector<int> offers, bought;  // rows
    // 0 means that the goods have not been renewed yet; renew then starts the clock from now.
    std::int64_t nextAt = 0;
    int freeRefreshes = 0;
    // Cleared by each draw and set when the player looks; the red point shows while it is false.
    bool seen = false;
};
BOOST_DESCRIBE_STRUCT(BlackMarket, (), (offers, bought, nextAt, freeRefreshes, seen))

struct RefreshesToday {
    static constexpr auto className = "RefreshesToday";
    static constexpr bool daily = true;
    int times = 0;
};
BOOST_DESCRIBE_STRUCT(RefreshesToday, (), (times))

bool open(const Player& player)
{
    const auto feature = DataCache::getModuleOpenData(Const::ModuleOpenData_ID_BLACK_MARKET);
    return feature && player.info.level >= feature->openLevel;
}

void offer(Player& player)
{
    auto& market = player.state<BlackMarket>();
    market.offers.clear();
    // Emptied along with the offers, or a row drawn again would count as sold already.
    market.bought.clear();
    market.seen = false;
    // A row already on offer weighs 0, so the goods are all different.
    while (market.offers.size() < offered)
        market.offers.push_back(player.game.chance()
                                    .draw(DataCache::getDataList<BlackMarketData>(),
                                        [&](const BlackMarketData& row) { return std::ranges::count(market.offers, row.id) ? 0 : row.weight; })
                                    ->id);
}

// With nextAt still 0 this holds as soon as the level is reached, which brings the first goods.
bool due(const Player& player) { return open(player) && player.state<BlackMarket>().nextAt <= player.now(); }

/// New goods, and for each time that has passed a refresh to save.
void renew(Player& player)
{
    auto& market = player.state<BlackMarket>();
    const auto vip = DataCache::getVipData(player.info.vipLevel);
    // With nextAt at 1000, a period of 100 and now at 1250, this is 1 + 250 / 100 = 3. The very
    // first renewal counts 0 and saves nothing.
    const std::int64_t times = market.nextAt ? 1 + (player.now() - market.nextAt) / rules::marketRenewed : 0;
    // Capped by the VIP row; without one the cap is 0 and even saved refreshes are lost.
    market.freeRefreshes = int(std::min<std::int64_t>(vip ? vip->blackMarketCumulate : 0, market.freeRefreshes + times));
    // Moves on by whole periods to keep the rhythm: in the example to 1300, not 1350. That is
    // always later than now when the renewal was due.
    market.nextAt = market.nextAt ? market.nextAt + times * rules::marketRenewed : player.now() + rules::marketRenewed;
    offer(player);
}

BlackMarketVo offerOf(const BlackMarket& market, int rowId)
{
    // The row must exist; callers pass only ids from the offers.
    const BlackMarketData& row = *DataCache::getBlackMarketData(rowId);
    const bool bought = std::ranges::count(market.bought, rowId) > 0;
    return {.id = row.id,
        .type = row.type,
        .goodsId = row.goodsId,
        .exchangeNumber = row.exchangeNumber,
        .exchangeType = row.exchangeType,
        .cost = row.cost,
        .exchange = bought};
}

BlackMarketInfoVo marketOf(Player& player)
{
    // Renewed before anything is read, so the remaining time below is positive. seen must be set
    // afterwards, because the draw clears it.
    if (player.state<BlackMarket>().nextAt <= player.now()) renew(player);
    auto& market = player.state<BlackMarket>();
    market.seen = true;
    BlackMarketInfoVo info{.nextRefreshTimes = market.nextAt - player.now(), .freeRefreshNumber = market.freeRefreshes};
    for (const int row : market.offers) info.blackMarketVos.push_back(offerOf(market, row));
    return info;
}

BlackMarketInfoVo refresh(Player& player, int)
{
    const auto vip = DataCache::getVipData(player.info.vipLevel);
    auto& today = player.state<RefreshesToday>();
    // The daily limit counts refreshes on request however they are paid, free ones included.
    require(vip && today.times < vip->blackMarketRefresh, buyLimit);
    ++today.times;
    auto& market = player.state<BlackMarket>();
    // The cheapest way first: a saved refresh, then a token, and gold only if the bag has none.
    if (market.freeRefreshes > 0) --market.freeRefreshes;
    else if (!player.bag.take(rules::searchToken, 1)) player.payGold(rules::otherGoodsPrice);
    offer(player);
    return marketOf(player);
}

/// Only what still lies there: never another thing in its place.
BlackMarketVo exchange(Player& player, int rowId)
{
    auto& market = player.state<BlackMarket>();
    const auto lies = [rowId](const std::vector<int>& rows) { return std::ranges::count(rows, rowId) > 0; };
    // A client may still show goods from before a draw; the row is looked for in the present
    // offers, so an outdated request is refused.
    require(lies(market.offers) && !lies(market.bought), noSuchGoods);
    const BlackMarketData& row = *DataCache::getBlackMarketData(rowId);
    // Any exchange type other than gold is paid in jade.
    if (row.exchangeType == Const::BlackMarketVo_EXCHANGE_BY_GOLD) player.payGold(row.cost);
    else player.pay(&PlayerInfo::jade, row.cost, notEnoughJade);
    player.stow({{row.goodsId, row.exchangeNumber}});
    // Noted before offerOf, so the answer already shows the goods as exchanged.
    market.bought.push_back(rowId);
    return offerOf(market, rowId);
}

const Service blackMarketService([](ServiceTable& table) {
    table.serve(DecomposeService::getBlackMarketRequest, marketOf);
    table.serve(DecomposeService::blackMarketRefreshRequest, refresh);
    table.serve(DecomposeService::blackMarketExchangeRequest, exchange);
    table.redPoint(Const::RedPointNotify_ID_BLACK_MARKET, [](const Player& player) { return open(player) && !player.state<BlackMarket>().seen; });
    table.inTime(due, renew);
    table.waits([](Player& player) -> std::vector<Wait> { return {{player.state<BlackMarket>().nextAt, rules::marketRenewed}}; });
    table.example("rich", [](Player& player) {
        renew(player);
        auto& market = player.state<BlackMarket>();
        // Leaves the first two goods for sale and marks the rest as bought; this relies on offer
        // having just filled the list.
        market.bought.assign(market.offers.begin() + 2, market.offers.end());
    });
});

}  // namespace

}  // namespace server
