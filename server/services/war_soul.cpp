/*
 * Gives out war soul stones, lets them grow and puts them on heroes. Hunting costs silver and
 * moves a bead between rows of chances, while summoning costs a token or gold and uses one fixed
 * row; both end in `produce`, which puts the stone in the bag. Feeding turns other stones into
 * growth for one. A worn stone is recorded twice, in the hero's places and in its own `heroId`,
 * and `putOn` writes both so that they agree. The table at the end ties these functions to their
 * requests.
 */
#include "protocol/services/war_soul.h"

#include <algorithm>
#include <set>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/WarSoulColumns.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "game/rules/Stones.h"
#include "protocol/game_model_const.h"
#include "server/dress.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int stonePack = Const::GridPackVo_PACK_TYPE_WAR_SOUL;

// Not daily: the bead stays where the last hunt left it, also overnight.
struct Horoscope {
    static constexpr auto className = "Horoscope";
    int bead = Const::WarSoulInfoVo_WAR_SOUL_TYPE_DRAGON;
};
BOOST_DESCRIBE_STRUCT(Horoscope, (), (bead))

struct HoroscopeToday {
    static constexpr auto className = "HoroscopeToday";
    static constexpr bool daily = true;
    int hunts = 0, summons = 0;
};
BOOST_DESCRIBE_STRUCT(HoroscopeToday, (), (hunts, summons))

template <class Answer> Answer stateOf(Player& player)
{
    // Read after the work is done, so that `hunt` and `summon` answer with the new bead and
    // counts.
    const auto& today = player.state<HoroscopeToday>();
    Answer answer;
    answer.currBead = player.state<Horoscope>().bead;
    answer.huntSoulTimes = today.hunts;
    answer.summonTimes = today.summons;
    answer.occupyTokenCount = player.bag.count(rules::summonToken);
    return answer;
}

/// One of the numbers from 1, by their chances.
template <class Chances> int drawn(Chance& chance, const Chances& chances)
{
    const std::vector<double> list(chances.begin(), chances.end());
    // `draw` points into `list`, so the distance from its start, plus 1, is the number: with
    // chances 60, 30, 10 the second one gives 2.
    return int(chance.draw(list, [](double each) { return each; }) - list.data()) + 1;
}

/// Any stone of the rarity that the bead's chances give.
WarSoulGainVo produce(Player& player, const WarSoulProduceData& bead)
{
    Chance& chance = player.game.chance();
    const int rarity = drawn(chance, bead.producePros);
    // The weight is true or false, so every fitting stone is equally likely and the others cannot
    // come.
    const ItemData* stone = chance.draw(DataCache::getDataList<ItemData>(), [&](const ItemData& row) {
        return row.kind() == "WarSoulData" && row.rarity() == rarity && std::ranges::count(row.warSoul().belongWarSoul, bead.id) > 0;
    });
    require(stone, serverFault);
    player.give(stone->id(), 1);
    return {stone->name(), stone->rarity()};
}

WarSoulHuntVo hunt(Player& player, int times)
{
    player.requireOpen(Const::ModuleOpenData_ID_STAR_STONE);
    require(times == 1 || times == 10, notPossible);
    auto& bead = player.state<Horoscope>().bead;
    auto& hunts = player.state<HoroscopeToday>().hunts;
    std::vector<WarSoulGainVo> gained;
    for (; times > 0; --times) {
        // Looked up anew each time, because the bead may have moved, and with it the price and the
        // chances.
        const WarSoulProduceData& row = *DataCache::getWarSoulProduceData(bead);
        // The first hunt of the day is free, also when it is the first of ten.
        const int price = hunts == 0 ? 0 : row.silver;
        // Once something is gained, a full pack or too little silver just ends the series; before
        // that, the two checks below refuse the request. With 250 silver, none hunted today and
        // each row at 100, ten hunts give three stones: one free, two paid, and the remaining 50
        // stop the fourth.
        if (!gained.empty() && (player.bag.room(stonePack) < 1 || player.info.silver < price)) break;
        require(player.bag.room(stonePack) >= 1, packFull, {stonePack});
        player.pay(&PlayerInfo::silver, price, notEnoughSilver);
        ++hunts;
        gained.push_back(produce(player, row));
        // Moves only after `produce`, so the stone comes from the bead that was paid for.
        bead = drawn(player.game.chance(), row.changePros);
    }
    player.did(Task::huntStone, int(gained.size()));
    auto answer = stateOf<WarSoulHuntVo>(player);
    answer.warSouls = std::move(gained);
    return answer;
}

WarSoulHuntVo summon(Player& player)
{
    player.requireOpen(Const::ModuleOpenData_ID_STAR_STONE);
    require(player.bag.room(stonePack) >= 1, packFull, {stonePack});
    auto& summons = player.state<HoroscopeToday>().summons;
    // Gold is asked only when there is no token. The price goes by the summons made before this
    // one, and those paid with a token count too, so the first of a day asks for `summonPrice(0)`.
    if (!player.bag.take(rules::summonToken, 1)) player.payGold(rules::summonPrice(summons));
    ++summons;
    // Always the tiger's row: a summon neither reads nor moves the bead of the hunts.
    const WarSoulGainVo gained = produce(player, *DataCache::getWarSoulProduceData(Const::WarSoulInfoVo_WAR_SOUL_TYPE_TIGER));
    auto answer = stateOf<WarSoulHuntVo>(player);
    answer.warSouls = {gained};
    return answer;
}

PackItemPtr stoneOf(Player& player, const Id& ownId)
{
    const PackItemPtr stone = player.bag.piece(ownId);
    // An id may belong to a piece of another pack, hence the look at the category.
    require(stone && DataCache::getItemData(stone->itemId)->category() == stonePack, noSuchItem);
    return stone;
}

WarSoulUpgradeVo feed(Player& player, const Id& ownId, const std::string& materials)
{
    const PackItemPtr stone = stoneOf(player, ownId);
    std::int64_t food = 0;
    const auto entries = numbersIn(materials, ',', ';');
    require(!entries.empty(), nothingChosen);
    for (const auto& entry : entries) {
        // Only the first number of an entry counts, as the id in the stone pack, and one piece is
        // taken for it.
        const PackItemPtr eaten = player.bag.entry(stonePack, EntryId{entry.front()});
        require(eaten != nullptr, noSuchItem);
        // A stone cannot eat itself, nor one that a hero wears, which would leave that hero's
        // place pointing at a stone no longer in the bag.
        require(eaten != stone && eaten->extension->heroId.none(), notUseable);
        food += rules::stones::worth(*eaten);
        player.bag.takeEntry(stonePack, eaten->id, 1);
    }
    const rules::stones::Growth grown = rules::stones::growth(*stone, food);
    auto& own = std::get<WarSoulExtensionVo>(player.bag.change(stone).extension);
    // Filled before `own` is overwritten, as it needs the old values. `levels` is added but `exp`
    // replaces: level 3 with 2 levels grown becomes 5, and its exp is simply `grown.exp`.
    const WarSoulUpgradeVo answer{.oldLevel = own.level, .nowLevel = own.level + grown.levels, .oldExp = own.exp, .nowExp = grown.exp};
    own.level = answer.nowLevel;
    own.exp = answer.nowExp;
    refreshEffects(*stone);
    return answer;
}

// ------------------------------------------------------------ what heroes wear

Places<PackItemPtr>& stonesOf(PlayerHeroVo& hero)
{
    // Makes the places on first use and brings them to full length, so that callers may index any
    // place below `stoneSlots`.
    if (!hero.warSoul) hero.warSoul.emplace();
    hero.warSoul->items.resize(rules::stoneSlots);
    return hero.warSoul->items;
}

bool placeOpen(const Player& player, int place)
{
    // Places count from 1 here. One without an entry is closed at any level, and `equip` relies on
    // that before it subtracts 1.
    const auto levels = openLevels(Const::GameConstData_KEY_WARSOUL_COUNT_OPEN_LEVEL);
    const auto opens = levels.find(place);
    return opens != levels.end() && player.info.level >= opens->second;
}

/// Whoever wore it before has it no longer, and what lay there goes to the pack.
void putOn(Player& player, PlayerHeroVo& hero, std::size_t place, const PackItemPtr& stone)
{
    // Cleared first, since the former wearer may be this same hero, moving the stone between
    // places. If A moves from hero 1 to a place of hero 2 where B lies, hero 1's place becomes
    // empty, B is free and A names hero 2.
    if (const PlayerHeroPtr former = player.heroes.find(stone->extension->heroId))
        for (PackItemPtr& item : stonesOf(player.heroes.change(former->playerHeroId)))
            if (item == stone) item = nullptr;
    PackItemPtr& here = stonesOf(hero)[place];
    if (here) player.bag.change(here).extension.own().heroId = "";
    player.bag.change(stone).extension.own().heroId = hero.playerHeroId.text();
    here = stone;
}

void equip(Player& player, int slot, int place, const Id& ownId)
{
    require(placeOpen(player, place), stoneSlotClosed);
    const PackItemPtr stone = stoneOf(player, ownId);
    require(!rules::stones::isFood(*DataCache::getItemData(stone->itemId)), notUseable);
    dress(player, slot, [&](PlayerHeroVo& hero) { putOn(player, hero, std::size_t(place) - 1, stone); });
}

// Pairs compare rarity first: rarity 4 at level 1 outranks rarity 3 at level 20.
std::pair<int, int> rank(const PackItemPtr& stone) { return {DataCache::getItemData(stone->itemId)->rarity(), stone->extension->level}; }

/// The best free stone for a place: an attribute that the hero has no stone for yet, then rarity and level.
PackItemPtr bestFor(const Player& player, const Places<PackItemPtr>& worn, std::size_t place)
{
    std::set<int> attributes;
    // The place itself is left out, as the stone there would make way and its attribute with it.
    for (std::size_t other = 0; other < worn.size(); ++other)
        if (other != place && worn[other]) attributes.insert(DataCache::getItemData(worn[other]->itemId)->warSoul().effectType);
    const auto value = [&](const PackItemPtr& stone) {
        // A new attribute goes before any rank: rarity 3 with a new one beats rarity 5 with one
        // already worn.
        return std::pair(!attributes.contains(DataCache::getItemData(stone->itemId)->warSoul().effectType), rank(stone));
    };
    PackItemPtr best;
    for (const PackItemPtr& stone : player.bag.pack(stonePack).items) {
        if (!stone->extension->heroId.none() || rules::stones::isFood(*DataCache::getItemData(stone->itemId))) continue;
        // What is worn gives way only to a strictly higher rank; a new attribute alone is no
        // reason to change.
        if (worn[place] && rank(stone) <= rank(worn[place])) continue;
        if (!best || value(stone) > value(best)) best = stone;
    }
    return best;
}

void equipBest(Player& player, int slot)
{
    dress(player, slot, [&](PlayerHeroVo& hero) {
        // Place by place, each stone put on before the next is chosen: it is then no longer free,
        // and its attribute counts as worn. `placeOpen` counts from 1, the places from 0.
        for (int place = 0; place < rules::stoneSlots; ++place)
            if (placeOpen(player, place + 1))
                if (const PackItemPtr stone = bestFor(player, stonesOf(hero), place)) putOn(player, hero, place, stone);
    });
}

/// Three heroes wear the best there are, a fourth one some of each rarity.
void giveStones(Player& player)
{
    player.give(rules::summonToken, 12);
    for (int slot : {1, 2, 3}) equipBest(player, slot);
    for (const PackItemPtr& stone : player.bag.pack(stonePack).items) {
        const int rarity = DataCache::getItemData(stone->itemId)->rarity();
        const PlayerHeroPtr hero = player.heroes.inSlot(4);
        // Rarity serves as the place: a free stone of rarity 3 goes to place 3 unless something
        // lies there.
        if (stone->extension->heroId.none() && !stonesOf(*hero)[std::size_t(rarity) - 1]) equip(player, 4, rarity, stone->extension->id);
    }
}

const Service warSoulService([](ServiceTable& table) {
    table.serve(WarSoulService::getWarSoulInfoRequest, stateOf<WarSoulInfoVo>);
    table.serve(WarSoulService::huntSoulRequest, hunt);
    table.serve(WarSoulService::summonRequest, summon);
    table.serve(WarSoulService::upgradeRequest, feed);
    table.serve(FormationService::equipWarSoulRequest, equip);
    table.serve(FormationService::warSoulOneKeyRequest, equipBest);

    table.strength([](const Player&, const PlayerHeroVo& hero, Attributes& sum) {
        if (!hero.warSoul) return;
        for (const PackItemPtr& stone : hero.warSoul->items)
            if (stone) sum.add(stone->extension->effects);
    });
    // Lit while today's free hunt is still to be had.
    table.redPoint(Const::RedPointNotify_ID_WAR_SOUL,
        [](const Player& player) { return player.isOpen(Const::ModuleOpenData_ID_STAR_STONE) && player.state<HoroscopeToday>().hunts == 0; });
    table.example("rich", giveStones);
});

}  // namespace

}  // namespace server
