/*
 * Begins, plays on and ends a player's fights against the troops of a section, and plays duels out
 * in one go. LastFight keeps the section, difficulty, seed, spoils and outcome, while player.fight
 * holds the running battle. beginFight fills the first, opens the second and plays a round; playOn
 * moves the battle forward and copies its outcome back. Should the battle be gone, endOpenFight
 * builds it anew from LastFight.
 */
#include "server/fights.h"

#include <algorithm>

#include "game/data/AdventureTables.h"
#include "game/data/ChallengeTables.h"
#include "game/data/ItemData.h"
#include "game/rules/Limits.h"
#include "server/fight/troops.h"
#include "server/game.h"
#include "server/story.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr double criticalReward = 0.1;

bool wonBefore(const Player& player, int sectionDataId)
{
    const auto hasStar = [&](const auto& chapters) {
        for (const auto& chapter : chapters)
            for (const auto& section : chapter->sections)
                if (section->sectionDataId == sectionDataId) return section->star > 0;
        return false;
    };
    const auto& story = player.state<Adventure>();
    const auto& others = player.state<WonPlaces>().sections;
    return hasStar(story.chapters) || hasStar(story.eliteChapters) || std::ranges::count(others, sectionDataId) > 0;
}

/// For the daily tasks: victories, and in the tower every fight.
void count(Player& player, const LastFight& fight)
{
    if (fight.type == Const::FightVo_TYPE_TRIAL) return player.did(Task::climbTower);
    if (!fight.outcome.won) return;
    player.did(fight.type == Const::FightVo_TYPE_ELITE_CHAPTER ? Task::winEliteSection
            : fight.type == Const::FightVo_TYPE_INTERVAL       ? Task::winActivityFight
                                                               : Task::winSection);
}

/// The last fight, from its beginning.
void open(Player& player, const MonsterData& enemies)
{
    const auto& last = player.state<LastFight>();
    // The enemies carry one card for each hero entry among the stored spoils, whatever its amount,
    // so cards and spoils agree.
    fight::Battle battle({lineUpOf(player, true), fight::troopsOf(enemies, last.difficulty)}, unsigned(last.seed),
        int(std::ranges::count_if(last.spoils, isHero)), true);
    player.fight = std::make_shared<OpenFight>(OpenFight{std::move(battle)});
}

}  // namespace

std::vector<fight::Fighter> lineUpOf(const Player& player, bool watching)
{
    std::vector<fight::Fighter> fighters;
    for (const PlayerHeroPtr& hero : player.heroes.all()) {
        if (hero->lineup < 1 || hero->lineup > rules::mainSlots) continue;
        fight::Fighter fighter;
        fighter.heroId = hero->heroId;
        fighter.seat = hero->pos;
        fighter.attributes = player.attributes(*hero);
        fighter.skillIds = hero->skillDataIds;
        fighter.own = watching && hero->playerHeroId == player.heroes.lead().playerHeroId;
        fighter.name = hero->name;
        fighters.push_back(std::move(fighter));
    }
    return fighters;
}

std::vector<DropItemVo> spoilsOf(const SectionData& section, int seed)
{
    // A Chance of its own, so the spoils follow from section and seed alone and draw nothing from
    // the battle's luck.
    Chance luck(seed);
    std::vector<DropItemVo> spoils;
    if (const auto activity = DataCache::getIntervalData(section.id)) {
        const std::vector<int> items(activity->rewardItemIds.begin(), activity->rewardItemIds.end());
        // The weight is found by where item lies in items, so draw has to hand over the element
        // itself and not a copy.
        auto weight = [&](const int& item) { return activity->weights[&item - items.data()]; };
        // Two draws in one case of ten, and the same item may come twice.
        for (int drawn = luck.hit(criticalReward) ? 2 : 1; drawn > 0; --drawn) spoils.push_back({*luck.draw(items, weight), 1});
        return spoils;
    }
    // dice counts from 1, so a rate of 30 hits on 1 to 30, a rate of 0 never and 100 always. Empty
    // entries roll no dice.
    for (std::size_t place = 0; place < section.rewardItemIds.size(); ++place)
        if (section.rewardItemIds[place] && luck.dice(100) <= section.rewardItemRates[place])
            spoils.push_back({section.rewardItemIds[place], luck.dice(std::max(1, section.rewardItemMaxCounts[place]))});
    return spoils;
}

bool isHero(const DropItemVo& item)
{
    const auto row = DataCache::getItemData(item.itemDataId);
    return row && (row->kind() == "HeroData" || row->kind() == "HeroDebrisData");
}

void requireRoomForSpoils(const Player& player, const SectionData& section, int victories)
{
    // Every item listed is counted once for each victory, whatever its rate.
    std::vector<DropItemVo> possible;
    for (int item : section.rewardItemIds)
        if (item) possible.push_back({item, victories});
    player.requireRoom(possible);
}

FightVo beginFight(Player& player, const SectionData& section, int type, int difficulty)
{
    const auto enemies = DataCache::getData<MonsterData>(section.id);
    require(enemies != nullptr, sectionClosed);
    // Done while LastFight still holds the previous fight, which is replaced below.
    payWaitingReward(player);
    FightVo record;
    record.id = player.game.newSeed();
    record.mode = Const::FightVo_MODE_NORMAL;
    record.type = type;
    record.sectionDataId = section.id;
    record.skippable = wonBefore(player, section.id);
    record.wave = int(fight::troopsOf(*enemies, difficulty).size());
    // Has to be set before open, which reads difficulty, seed and spoils from it. The outcome left
    // out starts afresh, so playOn sees a fight that is not over.
    player.state<LastFight>() = {.type = type,
        .sectionDataId = section.id,
        .difficulty = difficulty,
        .seed = record.id,
        .skippable = record.skippable,
        .spoils = spoilsOf(section, record.id)};
    open(player, *enemies);
    record.instructions = playOn(player);
    return record;
}

OpenFight& openFight(Player& player)
{
    require(player.fight != nullptr, notPossible);
    // The battle is changed in a copy, so whoever still holds the old pointer keeps it as it was.
    // Battle stores no pointers to its own units, so a plain copy will do.
    const auto copy = std::make_shared<OpenFight>(*player.fight);
    player.fight = copy;
    return *copy;
}

fight::Insts playOn(Player& player, bool toTheEnd)
{
    fight::Battle& battle = openFight(player).battle;
    fight::Insts instructions = toTheEnd ? battle.playOut() : battle.play();
    auto& last = player.state<LastFight>();
    // The old outcome is taken out as the new one goes in, so the tasks count a fight once even if
    // playOn is called again after its end.
    const bool wasOver = std::exchange(last.outcome, battle.outcome()).over;
    if (last.outcome.over && !wasOver) count(player, last);
    if (last.outcome.won && !wonBefore(player, last.sectionDataId)) player.state<WonPlaces>().sections.push_back(last.sectionDataId);
    return instructions;
}

void endOpenFight(Player& player)
{
    const auto& last = player.state<LastFight>();
    const auto enemies = DataCache::getData<MonsterData>(last.sectionDataId);
    if (!enemies || last.outcome.over) return;
    if (!player.fight) open(player, *enemies);  // the server has had another life since
    // A battle opened just now has none of the earlier commands, so the leader chooses for himself
    // from the first round.
    playOn(player, true);
}

bool meets(const FloorConditionData& floor, const fight::Outcome& outcome)
{
    // Each of these needs a victory too; for other types the victory is enough.
    enum { mostLifeLost = 2, mostFallen, mostRounds };
    const auto most = floor.conditionValue[0];
    switch (floor.conditionType[0]) {
    case mostLifeLost: return outcome.won && outcome.lifeLost * 100 <= most;
    case mostFallen: return outcome.won && outcome.fallen <= most;
    case mostRounds: return outcome.won && outcome.rounds <= most;
    default: return outcome.won;
    }
}

Duel fightOut(Player& player, std::vector<fight::Fighter> enemies, int sectionDataId)
{
    return fightOut(player.game, {lineUpOf(player, true), {std::move(enemies)}}, sectionDataId);
}

Duel fightOut(Game& game, const fight::Battle::Sides& sides, int sectionDataId)
{
    const int seed = game.newSeed();
    // Without cards and not commanded, so even the watching player's leader chooses for himself.
    // The battle stays in duel once played, and its outcome and sides can still be read.
    Duel duel{{}, fight::Battle(sides, seed)};
    duel.record = {.id = seed,
        .mode = Const::FightVo_MODE_RECORD,
        .type = ordinaryFight,
        .sectionDataId = sectionDataId,
        .skippable = true,
        .wave = 1,
        .instructions = duel.battle.playOut()};
    return duel;
}

}  // namespace server
