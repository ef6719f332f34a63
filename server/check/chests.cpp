/*
 * Estimates whether a chest bought for gold gives back more than it costs. Prices first works out
 * a price in gold for what the shop and the black market sell, and a guess for what they don't.
 * buyChests then draws from each chest many times with a seeded Chance and averages the worth of
 * the contents. checkChests turns each chest that returns more than its cost into a fault.
 */
#include "game/rules/Chests.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/ShopTables.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/PropsColumns.h"
#include "server/chance.h"
#include "server/check/check.h"

namespace {
constexpr int gold = 2, purchases = 10'000;
constexpr int allEntries = 2, oneEntry = 3, oneEntryWithKey = 4;  // ItemData's logicId
constexpr double jadeForGold = 5;                                 // where the black market sells for either

/// What things cost in gold where they are cheapest.
class Prices {
public:
    // The order matters: the offers for gold come first, are copied to forGold_, and only then do
    // other offers lower or add prices.
    Prices()
    {
        for (const ShopPropsData& goods : DataCache::getDataList<ShopPropsData>()) offer(goods.id, goods.initPrice);
        for (const BlackMarketData& goods : DataCache::getDataList<BlackMarketData>())
            if (goods.exchangeType == 1) offer(goods.goodsId, double(goods.cost) / goods.exchangeNumber);
        // A copy taken before the offers of exchangeType 0, so that it holds only what gold buys
        // directly. At a cost of 100 for 4 pieces, such an offer counts as 100 / 5 / 4 = 5 gold
        // each.
        forGold_ = prices_;
        for (const BlackMarketData& goods : DataCache::getDataList<BlackMarketData>())
            if (goods.exchangeType == 0) offer(goods.goodsId, goods.cost / jadeForGold / goods.exchangeNumber);
        // A pack with a single entry prices its content: 10 gold for 500 pieces makes 0.02 each.
        // The ids here have an item, since offer drops the others.
        for (const auto& [id, price] : forGold_) {  // silver comes in ingots
            const auto entries = rules::chestEntries(*DataCache::getItemData(id));
            if (DataCache::getItemData(id)->props().logicId == allEntries && entries.size() == 1)
                offer(entries[0].item.itemDataId, price / entries[0].item.count);
        }
        for (const auto& [id, price] : prices_) {
            double& dearest = dearest_[DataCache::getItemData(id)->rarity()];
            dearest = std::max(dearest, price);
        }
        // Set last, so that this price has no part in the dearest of its rarity, and replaces one
        // found above.
        prices_[gold] = 1;
    }

    /// Of what gold buys; else 0.
    double forGold(int id) const { return forGold_.contains(id) ? forGold_.at(id) : 0; }

    /// What nobody sells counts like the dearest of its rarity, and a fragment as its part of the whole.
    double worth(int id) const
    {
        // A known price comes first, even for a fragment. Otherwise a fragment of a whole worth
        // 90, of which 30 are needed, counts as 3; without a needCount it falls through to the
        // dearest of its rarity, or 0 if nothing of that rarity has a price.
        if (const auto price = prices_.find(id); price != prices_.end()) return price->second;
        const ItemData& item = *DataCache::getItemData(id);
        if (const int whole = item.debris().heroDataId ? item.debris().heroDataId : item.debris().equipDataId; whole && item.debris().needCount)
            return worth(whole) / item.debris().needCount;
        return dearest_.contains(item.rarity()) ? dearest_.at(item.rarity()) : 0;
    }

private:
    // Keeps the lowest price offered. Goods without an item are passed over here, as
    // checkReferences reports them.
    void offer(int id, double price)
    {
        if (!DataCache::getItemData(id)) return;
        const auto [known, isNew] = prices_.emplace(id, price);
        if (!isNew) known->second = std::min(known->second, price);
    }

    std::map<int, double> prices_, forGold_, dearest_;
};
}  // namespace

std::vector<ChestReturn> buyChests()
{
    const Prices prices;
    // The fixed seed gives the same result on each run with the same tables. All chests share one
    // sequence, so a change to one chest also shifts the draws of those after it.
    server::Chance chance(1);
    std::vector<ChestReturn> chests;
    for (const ItemData& item : DataCache::getDataList<ItemData>()) {
        const bool locked = item.props().logicId == oneEntryWithKey;
        // The key of a locked chest is the item with the next id.
        const double cost = prices.forGold(item.id()) + (locked ? prices.forGold(item.id() + 1) : 0);
        const auto entries = rules::chestEntries(item);
        if (item.kind() != "PropsData" || (item.props().logicId != oneEntry && !locked) || cost == 0 || entries.empty()) continue;
        double back = 0;
        // A draw can be null when no entry has weight; it then adds nothing, but still counts as a
        // purchase.
        for (int each = 0; each < purchases; ++each)
            if (const auto* drawn = chance.draw(entries, [](const rules::ChestEntry& entry) { return entry.weight; }))
                back += prices.worth(drawn->item.itemDataId) * drawn->item.count;
        chests.push_back({item.id(), item.name(), cost, back / purchases});
    }
    return chests;
}

// Giving back exactly the cost is allowed. A chest for 20 gold whose 10,000 draws bring 250,000 in
// worth averages 25.0 and is reported.
void checkChests(std::vector<std::string>& faults)
{
    for (const ChestReturn& chest : buyChests())
        if (chest.back > chest.cost)
            faults.push_back(
                fmt::format("ItemData: row {}, column logicParams: {:.0f} gold buys what is worth {:.1f}", chest.chestId, chest.cost, chest.back));
}
