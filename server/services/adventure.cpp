/*
 * Serves the story fights: it admits a player to a normal or an elite section, counts the attempt,
 * charges stamina and hands over to beginFight for the FightVo that goes back. The Adventure state
 * behind it also carries the reset of a section's attempts, the purchase of elite fights, the star
 * chests and the red point, so a count changed by one request is what the next one checks.
 * Refusals leave through require or a thrown Refusal. Once a day the counters are set back and the
 * player is told.
 */
#include <algorithm>

#include "game/data/AdventureTables.h"
#include "game/data/CoreTables.h"
#include "game/data/ShopTables.h"
#include "game/rules/Items.h"
#include "game/rules/Prices.h"
#include "protocol/game_model_const.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/rules.h"
#include "server/story.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

FightVo fightSection(Player& player, int sectionDataId, int difficulty)
{
    const Reached at = reached(player, sectionDataId);
    require(at.normal != nullptr, sectionClosed);
    // Bound by reference, so the count raised below lands in the record that reached points at and
    // not in a copy.
    SectionVo& section = *at.section;
    const SectionData& row = *DataCache::getSectionData(sectionDataId);
    // One step beyond the stars already won, capped by the row: with star 1 and a row difficulty
    // of 3, difficulties 1 and 2 pass; with star 3 the cap keeps it at 3.
    require(difficulty >= 1 && difficulty <= std::min(section.star + 1, row.difficulty), sectionClosed);
    // The old count is compared and the raised one kept: with 5 allowed, a count of 4 passes and
    // becomes 5, and the notify below reports 0 left.
    require(section.dailyTimes++ < row.dailyTimes, noTimesLeft);
    requireRoomForSpoils(player, row);
    player.pay(&PlayerInfo::stamina, row.needStamina, notEnoughStamina);
    player.tell(AutoFightNotify{row.id, row.dailyTimes - section.dailyTimes});
    return beginFight(player, row, ordinaryFight, difficulty);
}

FightVo fightElite(Player& player, int sectionDataId)
{
    auto& adventure = player.state<Adventure>();
    // The reverse of the test in fightSection, so a section that passes there is refused here and
    // the two requests can't start each other's fights.
    require(!reached(player, sectionDataId).normal, sectionClosed);
    const SectionData& row = *DataCache::getSectionData(sectionDataId);
    require(adventure.eliteTimesLeft-- > 0, noTimesLeft);
    requireRoomForSpoils(player, row);
    player.pay(&PlayerInfo::stamina, row.needStamina, notEnoughStamina);
    player.tell(EliteTimesNotify{adventure.eliteTimesLeft});
    return beginFight(player, row, Const::FightVo_TYPE_ELITE_CHAPTER);
}

SectionVo resetSectionTimes(Player& player, int sectionDataId)
{
    const Reached at = reached(player, sectionDataId);
    require(at.normal != nullptr, sectionClosed);
    SectionVo& section = *at.section;
    // Only a used-up section can be reset, so nobody spends a token or gold while attempts remain.
    require(section.dailyTimes >= DataCache::getSectionData(sectionDataId)->dailyTimes, notPossible);
    // The token goes first; gold is charged only when the bag had none to take.
    if (!player.bag.take(rules::sectionToken, 1)) player.payGold(rules::sectionResetPrice);
    section.dailyTimes = 0;
    return section;
}

void addEliteTimes(Player& player)
{
    auto& adventure = player.state<Adventure>();
    const auto vip = DataCache::getVipData(player.info.vipLevel);
    require(vip && adventure.addEliteTimes < vip->eliteAdventureTimes, noMorePurchases);
    // The price depends on how many were bought before: the first purchase passes 0, the second 1.
    player.payGold(rules::eliteFightPrice(adventure.addEliteTimes++));
    player.tell(EliteTimesNotify{++adventure.eliteTimesLeft});
}

void openChest(Player& player, int chapterDataId, int chest)
{
    for (const NormalChapterPtr& chapter : player.state<Adventure>().chapters) {
        if (chapter->chapterDataId != chapterDataId) continue;
        require(chest >= 0 && chest < int(chapter->treasureStatus.size()), notPossible);
        // A reference, so that the status set after stowing is stored in the chapter. An opened
        // chest is tested first to get its own message; whatever else is not enabled counts as too
        // few stars.
        int& status = chapter->treasureStatus[chest];
        require(status != Const::NormalChapterVo_TREASURE_STATUS_GOT, chestOpened);
        require(status == Const::NormalChapterVo_TREASURE_STATUS_ENABLE, tooFewStars);
        player.stow(giftContents(DataCache::getChapterData(chapterDataId)->treasureItemIds[chest]));
        status = Const::NormalChapterVo_TREASURE_STATUS_GOT;
        return;
    }
    // Reached when the player has no chapter with this id.
    throw Refusal{sectionClosed};
}

/// Elite fights that the player could have now.
int eliteFightsWaiting(const Player& player)
{
    const auto& adventure = player.state<Adventure>();
    const bool open =
        std::ranges::any_of(adventure.eliteChapters, [](const ChapterPtr& chapter) { return chapter->status != Const::ChapterVo_STATUS_CLOSE; });
    // A single elite chapter that isn't closed is enough, but the module must be open too;
    // otherwise the red point gets 0, whatever is left.
    return open && player.isOpen(Const::ModuleOpenData_ID_ADVENTURE_ELITE) ? adventure.eliteTimesLeft : 0;
}

const Service adventureService([](ServiceTable& table) {
    table.serve(AdventureService::getAdventureRequest, adventureOf);

    table.serve(AdventureService::fightRequest, fightSection);
    table.serve(AdventureService::eliteFightRequest, fightElite);
    table.serve(AdventureService::resetSectionTimesRequest,
        [](Player& player, int sectionDataId) { return std::make_shared<SectionVo>(resetSectionTimes(player, sectionDataId)); });
    table.serve(AdventureService::addEliteTimesRequest, addEliteTimes);
    table.serve(AdventureService::getNormalChapterTreasureRequest, openChest);
    table.redPoint(Const::RedPointNotify_ID_ELITE_ADVENTURE, eliteFightsWaiting);

    table.eachDay([](Player& player) {
        auto& adventure = player.state<Adventure>();
        adventure.eliteTimesLeft = constant("elite_times_default_value").value;
        adventure.addEliteTimes = 0;
        adventure.clearMultiFightCdTimes = 0;
        for (const auto& chapter : adventure.chapters)
            for (const auto& section : chapter->sections) section->dailyTimes = 0;
        // Last, so that the notify carries the counts already set back.
        player.tell(PlayerAdventureNotify{adventureOf(player)});
    });

    // Assigns just the PlayerAdventureVo part; what Adventure adds of its own keeps its value.
    table.example("middle", [](Player& player) { static_cast<PlayerAdventureVo&>(player.state<Adventure>()) = storyAfter(4); });
    table.example("rich", [](Player& player) {
        static_cast<PlayerAdventureVo&>(player.state<Adventure>()) = storyAfter(int(DataCache::getDataList<ChapterData>().size()));
    });
});

}  // namespace

}  // namespace server
