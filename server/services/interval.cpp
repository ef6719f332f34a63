#include "protocol/services/interval.h"

#include "protocol/game_model_const.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/rules.h"
#include "game/data/AdventureTables.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

static constexpr int firstActivityChapter = 200;

struct ActivitiesToday {
    static constexpr auto className = "ActivitiesToday";
    static constexpr bool daily = true;
    std::map<int, int> fights;  // by chapter
};
BOOST_DESCRIBE_STRUCT(ActivitiesToday, (), (fights))

/// The one is open on Mondays, Wednesdays and Fridays, the other on the days between, both on Sundays.
static bool openToday(const Player& player, int chapter)
{
    const auto weekday = (localDay(player.now()) + 4) % 7;  // the first day of all was a Thursday
    return weekday == 0 || weekday % 2 == (chapter == firstActivityChapter ? 1 : 0);
}

static FightVo fightActivity(Player& player, int sectionDataId)
{
    const SectionData* section = DataCache::getSectionData(sectionDataId);
    require(section && section->chapterDataId >= firstActivityChapter && player.info.level >= section->level, sectionClosed);
    require(openToday(player, section->chapterDataId), closedToday);
    require(player.state<ActivitiesToday>().fights[section->chapterDataId]++ < section->dailyTimes, noTimesLeft);
    requireRoomForSpoils(player, *section);
    player.pay(&PlayerInfo::stamina, section->needStamina, notEnoughStamina);
    return beginFight(player, *section, Const::FightVo_TYPE_INTERVAL);
}

static const Service interval([](ServiceTable& table) { table.serve(IntervalService::fightRequest, fightActivity); });

}  // namespace server
