/*
 * Settles fights that are over and pays for them, and runs sweeps, which pay for victories without
 * a battle. A request for a reward first passes settleFight, which marks the LastFight as settled
 * so that it pays once; a victory then goes to the function for its kind, and the shared give
 * credits the player. Scripted fights and sweeps have no LastFight to settle and bring their own
 * checks and spoils. The story's progress has to be advanced before winSection, which takes the
 * resulting Step.
 */
#include <algorithm>

#include "game/data/AdventureTables.h"
#include "game/data/ChallengeTables.h"
#include "game/data/CoreTables.h"
#include "game/data/ScenarioTables.h"
#include "game/rules/Items.h"
#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "game/rules/Tower.h"
#include "protocol/game_model_const.h"
#include "protocol/services/interval.h"
#include "protocol/services/trial.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/rules.h"
#include "server/story.h"
#include "server/tower.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int winsForStar = 4;  // for the constellation, on the average, once a difficulty has been won
constexpr int bonusLevel = 7;

// The experience stands in the monster row that has the section's id; a section without one brings
// none.
int experienceIn(const SectionData& section)
{
    const auto enemies = DataCache::getData<MonsterData>(section.id);
    return enemies ? enemies->exp : 0;
}

/// Level and experience as they are now. The client takes them from the answer.
template <class Reward> void tellLevel(const Player& player, Reward& reward)
{
    reward.playerLevel = player.info.level;
    reward.playerExp = player.info.exp;
}

// Serves every kind of reward that has these fields. The level is written last, because gainExp
// may have raised it and the answer has to show the new one.
template <class Reward> void give(Player& player, Reward& reward)
{
    player.info.silver += reward.silver;
    player.info.spirit += reward.spirit;
    player.gainExp(reward.exp);
    player.give(reward.dropItems);
    player.give(reward.randomDropItems);
    tellLevel(player, reward);
}

/// Something more out of what the section can bring, but no hero.
std::vector<DropItemVo> bonus(Player& player, const SectionData& section)
{
    Chance& chance = player.game.chance();
    if (player.info.level < bonusLevel || chance.dice(100) > constant("section.fight.random.reward").value) return {};
    std::vector<int> items(section.rewardItemIds.begin(), section.rewardItemIds.end());
    // Empty entries and heroes weigh 0 and the rest weigh 1, so from 0, 12 and 34, with neither a
    // hero, 12 and 34 are equally likely. If nothing has any weight, there is no bonus.
    const int* item = chance.draw(items, [](int each) { return each && !isHero({each, 1}) ? 1 : 0; });
    if (!item) return {};
    return {{*item, 1}};
}

/// One victory in the story.
SectionRewardVo winSection(Player& player, const SectionData& section, int difficulty, std::vector<DropItemVo> spoils, const Step& step)
{
    SectionRewardVo reward;
    reward.sectionDataId = section.id;
    reward.difficulty = difficulty;
    reward.silver = int(rules::onDifficulty(difficulty, section.rewardSilver));
    reward.spirit = int(rules::onDifficulty(difficulty, section.rewardSpirit));
    reward.exp = experienceIn(section);
    reward.firstPass = step.firstPass;
    reward.firstPassChapter = step.firstPassChapter;
    reward.dropItems = std::move(spoils);
    // A first win brings the star for certain and throws no dice; any later victory has one chance
    // in four.
    if (step.firstWin || player.game.chance().dice(winsForStar) == 1) ++player.info.star;
    reward.randomDropItems = bonus(player, section);
    give(player, reward);
    return reward;
}

IntervalRewardVo winActivity(Player& player, const SectionData& section, std::vector<DropItemVo> spoils)
{
    IntervalRewardVo reward;
    reward.sectionDataId = section.id;
    reward.exp = experienceIn(section);
    // Judged by the spoils alone, before silver and spirit join the list.
    if (spoils.size() > 1) reward.critStatus = Const::IntervalRewardVo_IS_CRIT;
    // The victory of an activity shows things only, and what is more by chance comes last.
    if (section.rewardSilver > 0) reward.dropItems.push_back({rules::silver, section.rewardSilver});
    // Put among the items and not into reward.spirit, so that give pays it once, through
    // player.give.
    if (section.rewardSpirit > 0) reward.dropItems.push_back({rules::spirit, section.rewardSpirit});
    std::ranges::copy(spoils, std::back_inserter(reward.dropItems));
    give(player, reward);
    return reward;
}

TrialPrizeVo endFloor(Player& player, const LastFight& fight)
{
    TrialPrizeVo prize;
    const auto& floors = DataCache::getDataList<FloorConditionData>();
    // The floor is found by the section that was fought in. If no row has it, the condition counts
    // as failed.
    const auto floor = std::ranges::find_if(floors, [&](const auto& row) { return row.sectionDataId == fight.sectionDataId; });
    prize.fightResult = fight.outcome.won;
    // Kept apart from the victory: the prize depends on this result, not on fightResult.
    prize.conditionResult = floor != floors.end() && meets(*floor, fight.outcome);
    if (prize.conditionResult) {
        prize.silver = floor->silver;
        prize.spirit = floor->spirit;
        player.give(rules::tower::prize(floor->id, passFloor(player, floor->id)));  // which the tower shows by itself
    }
    // A failed floor comes here too, because the answer needs level and experience in either case.
    give(player, prize);
    return prize;
}

// Everything but activities and the tower counts as story, so a new type of fight is paid as a
// section unless it is named here.
bool inStory(const LastFight& fight) { return fight.type != Const::FightVo_TYPE_INTERVAL && fight.type != Const::FightVo_TYPE_TRIAL; }

/// The fight that is over and has not been settled yet; from now on it has.
LastFight settleFight(Player& player, bool (*fits)(const LastFight& fight))
{
    auto& last = player.state<LastFight>();
    // The predicate ties each request to its own kind of fight. A request of the wrong kind is
    // refused before the mark is set, so the right one can still collect.
    require(last.outcome.over && !last.settled && fits(last), notPossible);
    last.settled = true;
    // Returned as a copy, so the payment works on what was settled even if the state changes
    // meanwhile.
    return last;
}

/// The section's answer tells of a defeat, too: where it was.
template <class Reward> Reward defeat(const Player& player, const LastFight& fight)
{
    Reward reward;
    reward.sectionDataId = fight.sectionDataId;
    // Compiled only for rewards that have a difficulty, so one template does for both answers.
    if constexpr (requires { reward.difficulty; }) reward.difficulty = fight.difficulty;
    tellLevel(player, reward);
    return reward;
}

SectionRewardVo sectionReward(Player& player)
{
    const LastFight fight = settleFight(player, inStory);
    if (!fight.outcome.won) return defeat<SectionRewardVo>(player, fight);
    const SectionData& section = *DataCache::getSectionData(fight.sectionDataId);
    // The call to advance is an argument and so runs before winSection: the story has moved on by
    // the time the reward is paid.
    return winSection(player, section, fight.difficulty, fight.spoils, advance(player, section, fight.difficulty));
}

IntervalRewardVo activityReward(Player& player)
{
    const LastFight fight = settleFight(player, [](const LastFight& last) { return last.type == Const::FightVo_TYPE_INTERVAL; });
    if (!fight.outcome.won) return defeat<IntervalRewardVo>(player, fight);
    return winActivity(player, *DataCache::getSectionData(fight.sectionDataId), fight.spoils);
}

TrialPrizeVo floorPrize(Player& player)
{
    return endFloor(player, settleFight(player, [](const LastFight& last) { return last.type == Const::FightVo_TYPE_TRIAL; }));
}

/// The section's scene ends in a fight that the client plays by itself.
bool endsInScriptedFight(int sectionDataId)
{
    constexpr int scriptedFight = 3;
    const FightScenarioData* last = nullptr;
    // The rows need not be in order: the one with the highest step decides, and a scripted fight
    // earlier in the scene does not count.
    for (const FightScenarioData& row : DataCache::getDataList<FightScenarioData>())
        if (row.sectionDataId == sectionDataId && (!last || row.step > last->step)) last = &row;
    return last && last->stepType == scriptedFight;
}

SectionRewardVo scriptedReward(Player& player, int sectionDataId)
{
    // No battle is settled here, so the section has to be without a star and its scene has to end
    // in such a fight.
    require(reached(player, sectionDataId).section->star == 0 && endsInScriptedFight(sectionDataId), sectionClosed);
    const SectionData& section = *DataCache::getSectionData(sectionDataId);
    auto spoils = spoilsOf(section, player.game.newSeed());
    std::erase_if(spoils, isHero);  // no card of theirs fell
    // Winning section 1 ends the newbie state; winning another leaves it as it is.
    player.info.newbie = player.info.newbie && sectionDataId != 1;
    player.did(Task::winSection);
    return winSection(player, section, 1, std::move(spoils), advance(player, section, 1));
}

/// Free sweeps first, then tickets; gold only when there is neither. The number of runs that are paid.
int paySweep(Player& player, int runs)
{
    auto& sweeps = player.state<FreeSweeps>();
    const int free = sweeps.left, tickets = player.bag.count(rules::sweepTicket);
    if (free + tickets == 0) {
        player.payGold(runs * rules::sweepPrice);
        return runs;
    }
    // Gold never fills a gap: 10 runs with 2 free sweeps and 3 tickets become 5 runs, and the
    // caller has to go on with that number.
    runs = std::min(runs, free + tickets);
    sweeps.use(std::min(runs, free), player.now());
    // Uses the number of free sweeps from before use, which has lowered sweeps.left by now.
    player.bag.take(rules::sweepTicket, std::max(0, runs - free));
    if (free > 0) player.tell(SweepFreeNotify{sweeps.backAt - player.now(), sweeps.left});
    return runs;
}

void add(SectionRewardVo& total, SectionRewardVo run)
{
    total.silver += run.silver;
    total.exp += run.exp;
    total.spirit += run.spirit;
    // Each run keeps its own list of drops, while the random ones are joined. The caller has to
    // create the outer list first, or this would access an empty optional.
    total.dropItemsMultiple->push_back(std::move(run.dropItems));
    total.randomDropItems.insert(total.randomDropItems.end(), run.randomDropItems.begin(), run.randomDropItems.end());
}

SectionRewardVo sweep(Player& player, int sectionDataId, int difficulty)
{
    const Reached at = reached(player, sectionDataId);
    // A difficulty can be swept only up to the stars won in the section: with 2 stars, 1 and 2 are
    // open and 3 is not.
    require(at.normal && difficulty >= 1 && difficulty <= at.section->star, sectionClosed);
    const SectionData& section = *DataCache::getSectionData(sectionDataId);
    const int timesLeft = section.dailyTimes - at.section->dailyTimes;
    require(timesLeft > 0, noTimesLeft);
    require(player.info.stamina >= section.needStamina, notEnoughStamina);
    // The tightest limit counts: with 3 times left and 25 stamina at 6 a run, 25 / 6 = 4 gives way
    // to 3. What can be paid may lower it further, so all that follows uses the result.
    const int runs = paySweep(player, std::min({rules::mostSweeps, timesLeft, player.info.stamina / section.needStamina}));
    requireRoomForSpoils(player, section, runs);
    player.info.stamina -= runs * section.needStamina;
    at.section->dailyTimes += runs;

    SectionRewardVo total;
    total.sectionDataId = section.id;
    total.difficulty = difficulty;
    total.dropItemsMultiple.emplace();
    for (int run = 0; run < runs; ++run) {
        auto spoils = spoilsOf(section, player.game.newSeed());
        // The empty step marks no first win or pass, so a star comes by the dice only.
        add(total, winSection(player, section, difficulty, std::move(spoils), {}));
    }
    player.did(Task::winSection, runs);
    // Level and experience are not summed by add; they are taken once, after the last run.
    tellLevel(player, total);
    player.tell(SectionNotify{at.section});
    return total;
}

/// The answer brings level and experience, so no notice may come before it.
template <class Answer, class... Params>
void serveReward(ServiceTable& table, const Action<Answer(Params...)>& action, Answer (*reward)(Player&, Params...))
{
    table.serve(action, [reward](Player& player, const Params&... params) {
        Answer answer = reward(player, params...);
        player.answerBringsExp();
        return answer;
    });
}

const Service fightRewardsService([](ServiceTable& table) {
    serveReward(table, AdventureService::fightRewardRequest, sectionReward);
    serveReward(table, AdventureService::scriptFightRewardRequest, scriptedReward);
    serveReward(table, IntervalService::fightRewardRequest, activityReward);
    serveReward(table, TrialService::challengeResultRequest, floorPrize);
    table.serve(AdventureService::fightMultiTimesRequest,
        [](Player& player, int sectionDataId, int difficulty) { return std::optional(sweep(player, sectionDataId, difficulty)); });

    table.waits([](Player& player) -> std::vector<Wait> { return {{player.state<FreeSweeps>().backAt, FreeSweeps::untilReturn}}; });
    // Once the wait is over, the state returns to its defaults and the client hears of the full
    // number.
    table.inTime([](const Player& player) { return player.state<FreeSweeps>().due(player.now()); },
        [](Player& player) {
            player.state<FreeSweeps>() = {};
            player.tell(SweepFreeNotify{0, FreeSweeps::most});
        });
});

}  // namespace

void payWaitingReward(Player& player)
{
    endOpenFight(player);
    const auto& last = player.state<LastFight>();
    // The same conditions as in settleFight, checked first because here an unsettled reward is
    // optional and must not lead to a refusal. The answers are dropped; only what they pay
    // matters.
    if (!last.outcome.over || !last.outcome.won || last.settled) return;
    if (inStory(last)) sectionReward(player);
    else if (last.type == Const::FightVo_TYPE_INTERVAL) activityReward(player);
    else floorPrize(player);
}

}  // namespace server
