/*
 * Lets players fight in two activity chapters that open on alternate weekdays and allow a limited
 * number of fights a day. The view, the fight itself and the red point all ask openToday and
 * timesLeft, so they agree on what is possible. fightActivity counts a fight under its chapter in
 * ActivitiesToday, and timesLeft subtracts that count from the day's allowance.
 */
#include "protocol/services/interval.h"

#include <algorithm>

#include "game/data/AdventureTables.h"
#include "game/rules/Limits.h"
#include "protocol/game_model_const.h"
#include "server/activities.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int firstActivityChapter = 200, secondActivityChapter = 201;
constexpr int timesADay = 2;  // in each

struct ActivitiesToday {
    static constexpr auto className = "ActivitiesToday";
    static constexpr bool daily = true;
    // A chapter without an entry has not been fought in today.
    std::map<int, int> fights;  // by chapter
};
BOOST_DESCRIBE_STRUCT(ActivitiesToday, (), (fights))

/// The one is open on Mondays, Wednesdays and Fridays, the other on the days between, both on Sundays.
bool openToday(const Player& player, int chapter)
{
    // While this activity runs, the weekday does not matter.
    if (runOf(player.game, Activity::allDungeons)) return true;
    const int weekday = weekdayOf(localDay(player.now()));
    // Sunday is 0. Wednesday is 3, and 3 % 2 = 1 opens the first chapter; Thursday is 4, and 4 % 2
    // = 0 opens the second.
    return weekday == 0 || weekday % 2 == (chapter == firstActivityChapter ? 1 : 0);
}

int timesLeft(const Player& player, int chapter)
{
    const auto& fights = player.state<ActivitiesToday>().fights;
    const auto fought = fights.find(chapter);
    // The allowance is 2, or 4 while the doubling activity runs. After 3 fights in such a run 1 is
    // left.
    return timesADay * (runOf(player.game, Activity::doubleDungeons) ? 2 : 1) - (fought == fights.end() ? 0 : fought->second);
}

FightVo fightActivity(Player& player, int sectionDataId)
{
    const auto section = DataCache::getSectionData(sectionDataId);
    // The chapter bound keeps sections with lower chapter numbers from being fought through this
    // request.
    require(section && section->chapterDataId >= firstActivityChapter && player.info.level >= section->level, sectionClosed);
    require(openToday(player, section->chapterDataId), closedToday);
    require(timesLeft(player, section->chapterDataId) > 0, noTimesLeft);
    requireRoomForSpoils(player, *section);
    // Stamina is paid after all the checks and before the fight is counted, so a refusal costs
    // neither stamina nor one of the day's fights.
    player.pay(&PlayerInfo::stamina, section->needStamina, notEnoughStamina);
    ++player.state<ActivitiesToday>().fights[section->chapterDataId];
    return beginFight(player, *section, Const::FightVo_TYPE_INTERVAL);
}

IntervalVo intervalOf(Player& player)
{
    return {.outlineOpenStatus = openToday(player, secondActivityChapter),
        .outlineSurplusTimes = timesLeft(player, secondActivityChapter),
        .warlordsOpenStatus = openToday(player, firstActivityChapter),
        .warlordsSurplusTimes = timesLeft(player, firstActivityChapter)};
}

/// The last wave, in which their leader stands.
IntervalMonstersVo monstersIn(Player&, int sectionDataId)
{
    const auto enemies = DataCache::getData<MonsterData>(sectionDataId);
    require(enemies != nullptr, sectionClosed);
    const auto& heroes = enemies->heroIds;
    // Searched from the back, because empty slots hold 0 and may fill the end of the list.
    const auto last = std::find_if(heroes.rbegin(), heroes.rend(), [](int hero) { return hero != 0; });
    // Rounds the index of the last monster down to the start of its wave. With waves of 5 and the
    // last monster at index 12, 12 / 5 * 5 = 10, so slots 10 to 14 are returned. If all slots are
    // 0 the index would be -1, and max falls back to the first wave. The list must hold whole
    // waves.
    const auto wave = heroes.begin() + std::max<std::ptrdiff_t>(0, heroes.rend() - last - 1) / rules::mainSlots * rules::mainSlots;
    return {{wave, wave + rules::mainSlots}};
}

/// Fights that the player could have now.
int fightsWaiting(const Player& player)
{
    if (!player.isOpen(Const::ModuleOpenData_ID_ADVENTURE_ACTIVITY)) return 0;
    int waiting = 0;
    for (int chapter : {firstActivityChapter, secondActivityChapter})
        if (openToday(player, chapter)) waiting += timesLeft(player, chapter);
    return waiting;
}

const Service intervalService([](ServiceTable& table) {
    table.serve(IntervalService::getIntervalRequest, intervalOf);
    table.serve(IntervalService::getMonsterIdsRequest, monstersIn);
    table.serve(IntervalService::fightRequest, fightActivity);
    table.redPoint(Const::RedPointNotify_ID_ACTIVITE_ADVENTURE, fightsWaiting);
});

}  // namespace

}  // namespace server
