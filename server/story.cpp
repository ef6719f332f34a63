#include "server/story.h"

#include <algorithm>

#include "game/data/AdventureTables.h"
#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/data/ScenarioTables.h"
#include "protocol/game_model_const.h"
#include "server/calendar.h"
#include "server/player.h"
#include "server/rules.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

/// The chapter's sections: all won, or only the first, which is there to be fought.
void fill(ChapterVo& chapter, const ChapterData& row, int status)
{
    chapter.chapterDataId = row.id;
    chapter.status = status;
    for (const SectionData& section : DataCache::getDataList<SectionData>()) {
        if (section.chapterDataId != row.id) continue;
        int star = status == Const::ChapterVo_STATUS_PASS ? section.difficulty : 0;
        chapter.star += star;
        chapter.sections.push_back(std::make_shared<SectionVo>(SectionVo{.sectionDataId = section.id, .star = star}));
        if (star == 0) return;
    }
}

/// Those that have enough stars now. The chests of a chapter stand at equal distances.
void openChests(NormalChapterVo& chapter, const ChapterData& row)
{
    const int chests = int(std::ranges::count_if(row.treasureItemIds, [](int chest) { return chest != 0; }));
    chapter.treasureStatus.resize(row.treasureItemIds.size(), Const::NormalChapterVo_TREASURE_STATUS_DISABLE);
    for (int chest = 0; chest < chests; ++chest) {
        int& status = chapter.treasureStatus[chest];
        if (status == Const::NormalChapterVo_TREASURE_STATUS_DISABLE && chapter.star >= row.starTotal / chests * (chest + 1))
            status = Const::NormalChapterVo_TREASURE_STATUS_ENABLE;
    }
}

NormalChapterPtr normalChapter(const ChapterData& row, int status)
{
    auto chapter = std::make_shared<NormalChapterVo>();
    fill(*chapter, row, status);
    openChests(*chapter, row);
    return chapter;
}

bool won(const PlayerAdventureVo& adventure, int sectionDataId)
{
    return std::ranges::any_of(adventure.chapters, [&](const auto& chapter) {
        return std::ranges::any_of(
            chapter->sections, [&](const auto& section) { return section->sectionDataId == sectionDataId && section->star > 0; });
    });
}

/// The elite chapter that waited for what has just been won, if there is one.
ChapterPtr openEliteChapter(PlayerAdventureVo& adventure)
{
    bool afterWonOne = true;
    for (const ChapterPtr& chapter : adventure.eliteChapters) {
        if (chapter->status == Const::ChapterVo_STATUS_CLOSE) {
            const auto first = chapter->sections.empty() ? nullptr : DataCache::getSectionData(chapter->sections[0]->sectionDataId);
            if (!afterWonOne || !first || !won(adventure, first->needPassId)) return nullptr;
            chapter->status = Const::ChapterVo_STATUS_OPEN;
            return chapter;
        }
        afterWonOne = chapter->status == Const::ChapterVo_STATUS_PASS;
    }
    return nullptr;
}

/// After the first victory in a section: the next one of the chapter, or the next chapter. True when the chapter is passed.
bool goOn(PlayerAdventureVo& adventure, ChapterVo& chapter, const SectionData& section, ChapterUpdateNotify& news)
{
    const auto next = DataCache::getSectionData(section.nextId);
    if (next && next->chapterDataId == section.chapterDataId) {
        chapter.sections.push_back(std::make_shared<SectionVo>(SectionVo{.sectionDataId = next->id}));
        return false;
    }
    chapter.status = Const::ChapterVo_STATUS_PASS;
    const auto nextChapter = next ? DataCache::getChapterData(next->chapterDataId) : nullptr;
    if (nextChapter && nextChapter->type == Const::ChapterData_TYPE_NORMAL)
        news.chapters.push_back(adventure.chapters.emplace_back(normalChapter(*nextChapter, Const::ChapterVo_STATUS_OPEN)));
    return true;
}

}  // namespace

void FreeSweeps::use(int count, std::int64_t now)
{
    if (count == 0) return;
    left -= count;
    if (!backAt) backAt = now + untilReturn;
}

PlayerAdventureVo adventureOf(Player& player)
{
    const auto& sweeps = player.state<FreeSweeps>();
    PlayerAdventureVo adventure = player.state<Adventure>();
    adventure.sweepFreeCount = sweeps.left;
    adventure.sweepFreeCd = sweeps.backAt ? sweeps.backAt - player.now() : 0;
    return adventure;
}

PlayerAdventureVo storyAfter(int passedChapters)
{
    PlayerAdventureVo adventure;
    adventure.eliteTimesLeft = constant("elite_times_default_value").value;
    for (const ChapterData& row : DataCache::getDataList<ChapterData>()) {
        if (row.type == Const::ChapterData_TYPE_NORMAL && row.id <= passedChapters + 1)
            adventure.chapters.push_back(normalChapter(row, row.id <= passedChapters ? Const::ChapterVo_STATUS_PASS : Const::ChapterVo_STATUS_OPEN));
        if (row.type == Const::ChapterData_TYPE_ELITE)
            fill(*adventure.eliteChapters.emplace_back(std::make_shared<ChapterVo>()), row, Const::ChapterVo_STATUS_CLOSE);
    }
    openEliteChapter(adventure);
    return adventure;
}

Reached reached(Player& player, int sectionDataId)
{
    auto& adventure = player.state<Adventure>();
    auto sectionIn = [&](const ChapterVo& chapter) -> SectionPtr {
        for (const SectionPtr& section : chapter.sections)
            if (section->sectionDataId == sectionDataId && chapter.status != Const::ChapterVo_STATUS_CLOSE) return section;
        return nullptr;
    };
    for (const NormalChapterPtr& chapter : adventure.chapters)
        if (SectionPtr section = sectionIn(*chapter)) return {chapter, chapter, std::move(section)};
    for (const ChapterPtr& chapter : adventure.eliteChapters)
        if (SectionPtr section = sectionIn(*chapter)) return {chapter, nullptr, std::move(section)};
    throw Refusal{sectionClosed};
}

void awaitScene(Player& player, int chapterDataId)
{
    constexpr int ofFirstChapter = 102101, apart = 100;
    const auto scene = DataCache::getQuestScenarioData(ofFirstChapter + apart * (chapterDataId - 1));
    if (!scene) return;
    player.info.scenarioId = scene->id;
    player.tell(QuestScenarioNotify{scene->id, false});
}

Step advance(Player& player, const SectionData& section, int difficulty)
{
    auto& adventure = player.state<Adventure>();
    const auto [chapter, normal, own] = reached(player, section.id);
    Step step{own->star < difficulty, own->star == 0, false};
    if (step.firstWin) {
        ChapterUpdateNotify news;
        chapter->star += difficulty - std::exchange(own->star, difficulty);
        if (normal) openChests(*normal, *DataCache::getChapterData(section.chapterDataId));
        if (step.firstPass) step.firstPassChapter = goOn(adventure, *chapter, section, news);
        if (const ChapterPtr elite = step.firstPass ? openEliteChapter(adventure) : nullptr) news.chapters.emplace_back(elite);
        normal ? news.chapters.emplace_back(normal) : news.chapters.emplace_back(chapter);
        player.tell(news);
        if (step.firstPassChapter && normal) awaitScene(player, chapter->chapterDataId + 1);
    }
    if (normal) player.tell(SectionNotify{own});
    return step;
}

}  // namespace server
