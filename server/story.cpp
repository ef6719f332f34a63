#include "server/story.h"

#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "protocol/game_model_const.h"
#include "server/rules.h"

#include <algorithm>

namespace server {

using namespace protocol;
using Const = GameModelConst;

/// The chapter's sections: all won, or only the first, which is there to be fought.
static void fill(ChapterVo& chapter, const ChapterData& row, int status)
{
    chapter.chapterDataId = row.id;
    chapter.status = status;
    for (const SectionData& section : DataCache::getDataList<SectionData>()) {
        if (section.chapterDataId != row.id) continue;
        int star = status == Const::ChapterVo_STATUS_PASS ? section.difficulty : 0;
        chapter.star += star;
        chapter.sections.push_back(std::make_shared<SectionVo>(SectionVo{section.id, star, 0}));
        if (star == 0) return;
    }
}

static bool won(const PlayerAdventureVo& adventure, int sectionDataId)
{
    return std::any_of(adventure.chapters.begin(), adventure.chapters.end(), [&](const auto& chapter) {
        return std::any_of(chapter->sections.begin(), chapter->sections.end(),
            [&](const auto& section) { return section->sectionDataId == sectionDataId && section->star > 0; });
    });
}

PlayerAdventureVo storyAfter(int passedChapters)
{
    PlayerAdventureVo adventure;
    adventure.eliteTimesLeft = constant("elite_times_default_value").value;
    for (const ChapterData& row : DataCache::getDataList<ChapterData>()) {
        if (row.type == Const::ChapterData_TYPE_NORMAL && row.id <= passedChapters + 1) {
            auto chapter = std::make_shared<NormalChapterVo>();
            bool passed = row.id <= passedChapters;
            fill(*chapter, row, passed ? Const::ChapterVo_STATUS_PASS : Const::ChapterVo_STATUS_OPEN);
            for (int chest : row.treasureItemIds)
                chapter->treasureStatus.push_back(
                    chest && passed ? Const::NormalChapterVo_TREASURE_STATUS_ENABLE : Const::NormalChapterVo_TREASURE_STATUS_DISABLE);
            adventure.chapters.push_back(std::move(chapter));
        }
        if (row.type == Const::ChapterData_TYPE_ELITE) {
            auto chapter = std::make_shared<ChapterVo>();
            fill(*chapter, row, Const::ChapterVo_STATUS_CLOSE);
            const SectionData* first = chapter->sections.empty() ? nullptr : DataCache::getSectionData(chapter->sections[0]->sectionDataId);
            bool afterWonOne = adventure.eliteChapters.empty() || adventure.eliteChapters.back()->status == Const::ChapterVo_STATUS_PASS;
            if (first && afterWonOne && won(adventure, first->needPassId)) chapter->status = Const::ChapterVo_STATUS_OPEN;
            adventure.eliteChapters.push_back(std::move(chapter));
        }
    }
    return adventure;
}

}  // namespace server
