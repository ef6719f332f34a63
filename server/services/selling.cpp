/*
 * Sells heroes, equipment and props for silver, from a text of ids sent by the client. Each sale
 * goes through priceOf(), which refuses what is missing or not for sale before anything is
 * removed. Equipment and props share sellEntry(), while heroes live outside the bag and are
 * removed on their own.
 */
#include "game/rules/Selling.h"

#include "protocol/game_model_const.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

// Refuses an empty choice. The list is returned by value, so a range-for can loop over the result
// directly.
template <class Id> std::vector<Id> chosen(std::vector<Id> ids)
{
    require(!ids.empty(), nothingChosen);
    return ids;
}

/// What nobody would offer is not sold.
template <class Thing> std::int64_t priceOf(const Shared<Thing>& thing)
{
    require(thing && rules::sellable(*thing), notForSale);
    return rules::sellPrice(*thing);
}

SellHeroVo sellHeroes(Player& player, const std::string& playerHeroIds)
{
    SellHeroVo sold;
    for (const Id& id : chosen(idsIn(playerHeroIds, player.heroes.all().size()))) {
        // The price has to be asked while the hero is still there.
        sold.silver += priceOf(player.heroes.find(id));
        sold.deleteHeroIds.push_back(id);
        player.heroes.remove(id);
    }
    player.info.silver += sold.silver;
    return sold;
}

std::int64_t sellEntry(Player& player, int type, const PackItemPtr& item)
{
    // Must stay first: it also refuses a null item, which the next line would follow. The whole
    // count of the entry is taken, not a single piece.
    const std::int64_t silver = priceOf(item);
    player.bag.takeEntry(type, item->id, item->count);
    player.info.silver += silver;
    return silver;
}

SellEquipVo sellEquipment(Player& player, const std::string& ownIds)
{
    SellEquipVo sold;
    for (const Id& id : chosen(idsIn(ownIds, player.bag.pack(Const::GridPackVo_PACK_TYPE_EQUIP).items.size()))) {
        // Holds the piece itself, so its id can still be read after it has left the bag.
        const PackItemPtr item = player.bag.piece(id);
        sold.silver += sellEntry(player, Const::GridPackVo_PACK_TYPE_EQUIP, item);
        sold.deleteEquips.push_back(item->id);
    }
    return sold;
}

std::int64_t sellProps(Player& player, const std::string& entryIds)
{
    std::int64_t silver = 0;
    constexpr int props = Const::GridPackVo_PACK_TYPE_PROPS;
    for (const EntryId entry : chosen(entriesIn(entryIds, player.bag.pack(props).items.size())))
        silver += sellEntry(player, props, player.bag.entry(props, entry));
    return silver;
}

const Service sellingService([](ServiceTable& table) {
    table.serve(HeroService::sellHeroRequest, sellHeroes);
    table.serve(ItemService::sellEquipRequest, sellEquipment);
    table.serve(ItemService::sellItemRequest, sellProps);
});

}  // namespace

}  // namespace server
