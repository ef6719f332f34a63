#include "protocol/game_model_const.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/rules.h"
#include "server/story.h"
#include "game/data/AdventureTables.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

static constexpr int ordinarySection = 1;  // FightVo.type

/// The section as the player has reached it; refuses when he has not.
template <class Chapters> static SectionVo& reached(const Chapters& chapters, int sectionDataId)
{
    for (const auto& chapter : chapters)
        for (const SectionPtr& section : chapter->sections)
            if (section->sectionDataId == sectionDataId && chapter->status != Const::ChapterVo_STATUS_CLOSE) return *section;
    throw Refusal{sectionClosed};
}

static FightVo fightSection(Player& player, int sectionDataId, int difficulty)
{
    SectionVo& section = reached(player.state<Adventure>().chapters, sectionDataId);
    const SectionData& row = *DataCache::getSectionData(sectionDataId);
    require(difficulty >= 1 && difficulty <= std::min(section.star + 1, row.difficulty), sectionClosed);
    require(section.dailyTimes++ < row.dailyTimes, noTimesLeft);
    requireRoomForSpoils(player, row);
    player.pay(&PlayerInfo::stamina, row.needStamina, notEnoughStamina);
    player.tell(AutoFightNotify{row.id, row.dailyTimes - section.dailyTimes});
    return beginFight(player, row, ordinarySection, difficulty);
}

static FightVo fightElite(Player& player, int sectionDataId)
{
    auto& adventure = player.state<Adventure>();
    reached(adventure.eliteChapters, sectionDataId);
    const SectionData& row = *DataCache::getSectionData(sectionDataId);
    require(adventure.eliteTimesLeft-- > 0, noTimesLeft);
    requireRoomForSpoils(player, row);
    player.pay(&PlayerInfo::stamina, row.needStamina, notEnoughStamina);
    player.tell(EliteTimesNotify{adventure.eliteTimesLeft});
    return beginFight(player, row, Const::FightVo_TYPE_ELITE_CHAPTER);
}

static const Service adventure([](ServiceTable& table) {
    table.serve(AdventureService::getAdventureRequest, [](Player& player) -> PlayerAdventureVo { return player.state<Adventure>(); });

    table.serve(AdventureService::fightRequest, fightSection);
    table.serve(AdventureService::eliteFightRequest, fightElite);

    table.eachDay([](Player& player) {
        auto& adventure = player.state<Adventure>();
        adventure.eliteTimesLeft = constant("elite_times_default_value").value;
        adventure.addEliteTimes = 0;
        adventure.clearMultiFightCdTimes = 0;
        for (const auto& chapter : adventure.chapters)
            for (const auto& section : chapter->sections) section->dailyTimes = 0;
        player.tell(PlayerAdventureNotify{adventure});
    });

    table.example("middle", [](Player& player) { static_cast<PlayerAdventureVo&>(player.state<Adventure>()) = storyAfter(4); });
    table.example("rich", [](Player& player) {
        static_cast<PlayerAdventureVo&>(player.state<Adventure>()) = storyAfter(static_cast<int>(DataCache::getDataList<ChapterData>().size()));
    });
});

}  // namespace server
