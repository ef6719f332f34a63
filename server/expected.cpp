#include "server/expected.h"

#include <algorithm>
#include <cmath>

#include "game/data/ItemData.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/ready_made.h"
#include "server/rules.h"
#include "server/store.h"

namespace server {

using namespace protocol;

namespace {

constexpr int tangLong = 346, firstChest = 1100;  // the hero in the gift of level 5; the chest of the first chapter's stars
constexpr int giftOfLevel2 = 1400;
constexpr int armsLesson = 6, advanceLesson = 7, friendsLesson = 8;  // the levels at which the guide teaches it

PlayerHeroVo& enlist(Player& player, int heroId, int level, int slot)
{
    PlayerHeroVo& hero = player.heroes.add(player.game.newId(), heroId, level);
    hero.lineup = hero.pos = slot;
    return hero;
}

void wear(Player& player, PlayerHeroVo& hero, int equipId, int level)
{
    auto piece = std::make_shared<PackItemVo>();
    piece->itemId = equipId;
    piece->extension = newExtension(equipId, player.game.newId());
    piece->extension.own().level = level;
    refreshEffects(*piece);
    hero.carry.items[DataCache::getItemData(equipId)->type() - 1] = std::move(piece);
}

int opensAt(int slot)
{
    for (const auto& [each, opens] : openLevels(GameModelConst::GameConstData_KEY_FORMATION_OPEN_LEVEL))
        if (each == slot) return opens;
    return 0;
}

/// The quality of the pieces that one finds then.
int suitAt(int level) { return level < 12 ? 10 : level < 25 ? 9 : level < 38 ? 8 : level < 55 ? 6 : level < 75 ? 2 : 1; }

/// The power of who pays nothing when he reaches a level, by the diary of the program `month`; less up to level 45, where he is to come on fast.
/// `growUp` comes near it in leaps, each of which would be a wall in the story.
constexpr std::pair<int, double> powerByLevel[] = {
    {11, 1540}, {27, 18'300}, {45, 66'000}, {50, 95'000}, {52, 109'000}, {57, 145'000}, {61, 176'000}, {64, 204'000}, {67, 230'000}, {71, 262'000}};

PlayerHeroVo& lead(Player& player, int level)
{
    player.info.level = level;
    PlayerHeroVo& hero = player.heroes.change(player.heroes.lead().playerHeroId);
    hero.level = level;
    return hero;
}

}  // namespace

/// Between those that are known each level adds the same part.
double usualPower(int level)
{
    if (level < powerByLevel[0].first) return 0;
    const auto high =
        std::min(std::ranges::find_if(powerByLevel, [level](const auto& known) { return known.first > level; }), std::end(powerByLevel) - 1);
    const auto& [lowLevel, low] = high[-1];
    return low * std::pow(high->second / low, double(level - lowLevel) / (high->first - lowLevel));
}

/// One thing after the other, as players do: enemies are as strong, and a whole suit at one level would be a wall before them.
void growUp(Player& player, int level)
{
    static constexpr int green[] = {tangLong, 326, 309, 303}, blue[] = {415, 416, 402, 405, 407}, purple[] = {516, 501, 508, 518, 533};
    PlayerHeroVo& leader = lead(player, level);
    leader.heroId += level < 20 ? 0 : level < 55 ? 1 : 2;
    std::vector<int> heroes(purple, purple + std::min(5, (level - 1) / 16));
    heroes.insert(heroes.end(), blue, blue + std::min(5, (level + 3) / 6));
    heroes.insert(heroes.end(), std::begin(green), std::end(green));
    // Friends and arms need time to catch up with the leader.
    const int others = level < 30 ? std::max(1, level * (level + 10) / 40) : level;
    constexpr int learntEachLevel = 3;
    for (int slot = 2; slot <= rules::mainSlots && opensAt(slot) <= level; ++slot)
        enlist(player, heroes[slot - 2], std::min(others, learntEachLevel * (level - opensAt(slot) + 1)), slot);
    int piece = 0;
    for (const PlayerHeroPtr& hero : player.heroes.all()) {
        hero->advanceLevel = std::clamp((level + 2 * (3 - hero->pos)) / 14, 0, 5);
        for (int kind = 1; kind <= 4 && level > 1 && piece < 4 + 2 * level / 3; ++kind, ++piece)
            wear(player, *hero, 2000 + 100 * kind + suitAt(level - piece / 2), others);
    }
}

std::vector<fight::Fighter> times(std::vector<fight::Fighter> fighters, double strength)
{
    using namespace fight::of;
    for (fight::Fighter& fighter : fighters) {
        Attributes scaled;
        for (int each = 1; each < int(fight::of::count); ++each) {
            const bool grows = each == attack || each == life || each == physicalDefence || each == magicDefence;
            if (const double value = fighter.attributes[each]) scaled.add(each, grows ? std::max(1.0, value * strength) : value);
        }
        fighter.attributes = scaled;
    }
    return fighters;
}

void growUpOnGifts(Player& player, int level)
{
    PlayerHeroVo& leader = lead(player, level);
    if (level >= 2)
        for (const DropItemVo& item : giftContents(giftOfLevel2))
            if (DataCache::getItemData(item.itemDataId)->kind() == "EquipData") wear(player, leader, item.itemDataId, 1);
    int slot = 1;
    if (level >= 5) enlist(player, tangLong, 1, ++slot);
    for (const DropItemVo& item : giftContents(firstChest))
        if (level >= 7 && DataCache::getItemData(item.itemDataId)->kind() == "HeroData")
            enlist(player, item.itemDataId, level > friendsLesson ? 6 : 1, ++slot);
    if (level > armsLesson) wear(player, leader, leader.carry.items[0]->itemId, 2 * armsLesson);
    if (level > advanceLesson) leader.advanceLevel = 1;
}

struct ExpectedPlayers::World {
    Settings settings;
    Store store;
    Inbox inbox{store};
    Accounts accounts{store};
    Game game{settings, accounts, store, inbox};
};

ExpectedPlayers::ExpectedPlayers() : world_(std::make_unique<World>()) {}
ExpectedPlayers::~ExpectedPlayers() = default;

const ExpectedPlayers::Expected& ExpectedPlayers::at(int level, bool onGifts)
{
    Expected& expected = players_[{level, onGifts}];
    if (expected.lineUp.empty())
        world_->game.act("expected", [&] {
            Player& player = world_->game.makePlayer("", 1, "", 0);
            fitOut(player);
            (onGifts ? growUpOnGifts : growUp)(player, level);
            world_->game.settle();
            expected = {lineUpOf(player, true), player.info.power};
            if (const double usual = onGifts ? 0 : usualPower(level))
                expected = {times(expected.lineUp, usual / double(expected.power)), std::int64_t(usual)};
        });
    return expected;
}

}  // namespace server
