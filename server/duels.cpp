/*
 * Handles the costs and rewards of duels and sets how strongly a defender fights. payDuels takes
 * the energy, payFor works out silver and experience which give then books, and drawChests both
 * draws the chests and hands over the prize. drawPrizes repeats that for several victories, and
 * defenders uses weaken to scale a rival's line-up to the player.
 */
#include "server/duels.h"

#include <algorithm>

#include "game/data/ArenaTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Limits.h"
#include "server/fights.h"
#include "server/game.h"

namespace server {

using namespace protocol;

namespace {

constexpr int silverByLevel = 20, expByLevel = 5;
constexpr int chestCount = 3;

// An item that the bag already holds needs no free place in its category.
bool hasRoom(const Player& player, int itemId)
{
    const ItemData& item = *DataCache::getItemData(itemId);
    return item.props().virtual_ || player.bag.count(itemId) > 0 || player.bag.room(item.category()) > 0;
}

}  // namespace

int payDuels(Player& player, int wished)
{
    // Whole fights only: with energy for 3 and 5 wished, 3 are paid. A wish of 0 or less is
    // refused like missing energy.
    const int fights = std::min(wished, player.info.energy / rules::duelEnergy);
    require(fights > 0, notEnoughEnergy);
    player.info.energy -= fights * rules::duelEnergy;
    return fights;
}

DuelPay payFor(const Player& player, bool won)
{
    // A defeat pays half, rounded down: at level 15 a victory brings 300 silver and 75 experience,
    // a defeat 150 and 37.
    const int level = player.info.level, share = won ? 1 : 2;
    return {std::int64_t{silverByLevel} * level / share, std::int64_t{expByLevel} * level / share};
}

void give(Player& player, const DuelPay& pay)
{
    player.info.silver += pay.silver;
    player.gainExp(pay.exp);
}

DuelChests drawChests(Player& player, DuelPlace place)
{
    Chance& chance = player.game.chance();
    const auto weight = [&](const DuelChestData& row) {
        return player.info.level < row.level || !hasRoom(player, row.itemId) ? 0 : place == DuelPlace::arena ? row.arenaWeight : row.raidWeight;
    };
    DuelChests chests;
    for (int chest = 0; chest < chestCount; ++chest)
        if (const DuelChestData* row = chance.draw(DataCache::getDataList<DuelChestData>(), weight))
            chests.items.push_back({row->itemId, row->count});
    require(!chests.items.empty(), serverFault);
    chests.won = chance.dice(int(chests.items.size())) - 1;
    // The prize is already handed over here, so callers only show it and must not give it again.
    player.give(chests.prize().itemDataId, chests.prize().count);
    return chests;
}

std::vector<DropItemVo> drawPrizes(Player& player, DuelPlace place, int victories)
{
    std::map<int, int> heaps;
    for (int victory = 0; victory < victories; ++victory) {
        // Each prize is given before the next draw, so the room in the bag is judged afresh every
        // time.
        const DropItemVo prize = drawChests(player, place).prize();
        heaps[prize.itemDataId] += prize.count;
    }
    std::vector<DropItemVo> prizes;
    for (auto [item, count] : heaps) prizes.push_back({item, count});
    return prizes;
}

void weaken(std::vector<fight::Fighter>& fighters, double part)
{
    for (fight::Fighter& fighter : fighters)
        for (int attribute : {fight::of::attack, fight::of::life}) fighter.attributes.add(attribute, part - 1);
}

std::vector<fight::Fighter> defenders(Player& player, const Player& rival, int steps, double strength)
{
    constexpr int levelsApart = 10;  // beyond that a place has to be earned by growing
    auto fighters = lineUpOf(rival, false);
    // These rivals fight at full strength.
    if (steps < 1 || !player.game.people().placeOf(rival.info.id) || rival.info.level > player.info.level + levelsApart) return fighters;
    const double form = 0.75 + 0.005 * player.game.chance().dice(100);  // not the same every time
    const double asStrong = double(player.info.power) / double(std::max<std::int64_t>(1, rival.info.power));
    // With half the rival's power, 4 steps, form 1 and strength 1 this is 0.5 * 0.95 = 0.475. The
    // limits keep a rival from exceeding his usual strength or falling below a tenth of it.
    weaken(fighters, std::clamp(asStrong * (0.88 + 0.0175 * steps) * form * strength, 0.1, 1.0));
    return fighters;
}

}  // namespace server
