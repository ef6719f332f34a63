/*
 * Handles what players do with their packs: using props, composing fragments and buying more
 * slots. A use request is routed by pack type, props to useProp and the rest to compose. Both
 * check the item and the room for what comes out before they take anything from the bag, and give
 * the result last. The service also adds the effects of worn pieces to a hero's strength.
 */
#include "protocol/services/item.h"

#include <algorithm>
#include <charconv>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Chests.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/rules.h"
#include "server/truce.h"

namespace server {

using namespace protocol;

namespace {

using rules::Use;

std::vector<DropItemVo> drawn(Game& game, const ItemData& prop, int count)
{
    // Nothing is left to chance for this kind: three of them give each entry three times over.
    if (Use(prop.props().logicId) == Use::everyEntry) {
        auto contents = giftContents(prop.id());
        for (DropItemVo& item : contents) item.count *= count;
        return contents;
    }
    const auto entries = rules::chestEntries(prop);
    // Sums up equal items, so that many draws give one drop per item. Draws of 2, 5 and 2 of the
    // same item end as a single drop of 9.
    std::map<int, int> items;
    for (int each = 0; each < count && !entries.empty(); ++each) {
        const DropItemVo& drop = game.chance().draw(entries, [](const rules::ChestEntry& entry) { return entry.weight; })->item;
        items[drop.itemDataId] += drop.count;
    }
    std::vector<DropItemVo> drops;
    for (auto [item, amount] : items) drops.push_back({item, amount});
    return drops;
}

DropItemsVo useProp(Player& player, const PackItemPtr& item, int count)
{
    const ItemData& prop = *DataCache::getItemData(item->itemId);
    require(prop.props().useable, notUseable);
    require(count > 0 && count <= rules::mostUsedAtOnce && count <= item->count, tooFewItems);
    // The first parameter is read when a case asks for it, since not all kinds carry a number
    // there. A value of 10 and a count of 3 give 30.
    const auto points = [&] { return std::atoi(prop.props().logicParams[0].c_str()) * count; };  // beyond the limit too
    std::vector<DropItemVo> drops;
    switch (Use(prop.props().logicId)) {
    case Use::stamina: player.info.stamina += points(); break;
    case Use::energy: player.info.energy += points(); break;
    case Use::truce: player.state<Truce>().extend(player.now(), points()); break;
    // The key is the item whose id follows that of the chest: chest 500 would need key 501, one
    // for each chest opened.
    case Use::oneEntryWithKey: require(player.bag.count(prop.id() + 1) >= count, keyMissing); [[fallthrough]];
    case Use::everyEntry:
    case Use::oneEntry:
        drops = drawn(player.game, prop, count);
        // Must come before the key and the chest are taken, so that a full pack costs the player
        // neither.
        player.requireRoom(drops);
        if (Use(prop.props().logicId) == Use::oneEntryWithKey) player.bag.take(prop.id() + 1, count);
        break;
    default: throw Refusal{notUseable};
    }
    player.bag.takeEntry(prop.category(), item->id, count);
    return player.give(std::move(drops));
}

/// Fragments become what they are of.
DropItemsVo compose(Player& player, const PackItemPtr& item)
{
    const ItemData& debris = *DataCache::getItemData(item->itemId);
    // The hero goes first if both are set, and 0 means that the fragment leads to nothing.
    const int made = debris.debris().heroDataId ? debris.debris().heroDataId : debris.debris().equipDataId;
    require(made && debris.debris().needCount > 0, notUseable);
    require(item->count >= debris.debris().needCount, tooFewFragments);
    player.requireRoom({{made, 1}});
    // One piece is made per request: with 25 fragments and 20 needed, 5 stay in the bag.
    player.bag.takeEntry(debris.category(), item->id, debris.debris().needCount);
    return player.give({{made, 1}});
}

DropItemsVo use(Player& player, int packType, EntryId entryId, const std::vector<std::string>& args)
{
    PackItemPtr item = player.bag.entry(packType, entryId);
    require(item != nullptr, noSuchItem);
    if (packType != GameModelConst::GridPackVo_PACK_TYPE_PROPS) return compose(player, item);
    int count = 1;
    // Text that does not start with a number leaves count at 1. Zero and negative numbers get
    // through here and are refused by useProp.
    if (!args.empty()) std::from_chars(args[0].data(), args[0].data() + args[0].size(), count);
    return useProp(player, item, count);
}

PackSizeVo expand(Player& player, int packType)
{
    const GridPackVo& pack = player.bag.pack(packType);
    Expansion terms = expansion(packType, pack.expandTimes);
    // No slots on offer means that the pack cannot grow. With a limit of 100, a pack of 90 may
    // gain 10, but one of 95 may not.
    require(terms.slots > 0 && pack.size + terms.slots <= terms.limit, packAtLimit);
    player.payGold(terms.gold);
    player.bag.expand(packType, terms.slots);
    return {pack.size, pack.expandTimes};
}

/// What a piece gives to its wearer.
void gear(const Player&, const PlayerHeroVo& hero, Attributes& sum)
{
    for (const PackItemPtr& item : hero.carry.items)
        if (item) sum.add(item->extension->effects);
}

const Service itemService([](ServiceTable& table) {
    table.serve(ItemService::getPackRequest, [](Player& player, int packType) { return player.bag.pack(packType); });
    table.serve(ItemService::useItemRequest, use);
    table.serve(ItemService::expandRequest, expand);
    table.strength(gear);
});

}  // namespace

}  // namespace server
