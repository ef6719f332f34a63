#include "modules/pve/view/AdventureListItem.h"

#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/pve/view/marks.h"
#include "protocol/game_model_const.h"
#include "utils/ArtisticNumUtil.h"
#include "utils/ItemUtils.h"

using Const = protocol::GameModelConst;

namespace {

std::string nameOf(int chapterDataId)
{
    const auto row = DataCache::getChapterData(chapterDataId);
    return row ? row->name : "";
}

/// What opens a chapter that is still closed. An elite one waits for the elite one before it, then for the story.
std::string conditionOf(const protocol::ChapterVo& chapter, bool elite)
{
    const int before = chapter.chapterDataId - 1;
    const auto held = PlayerAdventureManager::getInstance().getEliteChapterVo(before);
    if (!elite || (held && held->status != Const::ChapterVo_STATUS_PASS)) return "开启条件 通关-" + nameOf(before);
    const auto first = chapter.sections.empty() ? nullptr : DataCache::getSectionData(chapter.sections[0]->sectionDataId);
    const auto needed = first ? DataCache::getSectionData(first->needPassId) : nullptr;
    return "还需通关-" + nameOf(needed ? needed->chapterDataId : 0) + "(简单)";
}

}  // namespace

void AdventureListItem::setData(const protocol::ChapterPtr& chapter)
{
    chapter_ = chapter;
    const auto row = DataCache::getChapterData(chapter->chapterDataId);
    if (!row) return;
    const bool elite = row->type == Const::ChapterData_TYPE_ELITE;
    auto& ground = find<stage::Image>("bg_zhangjie");
    ground.setPicture(ItemUtils::getChapterBg(row->resIcon));
    ground.setTint(canOpen() ? stage::Color{} : stage::Color{50, 50, 50});
    showAtLeft(find("ic_mingcheng"), ArtisticNumUtil::getArtisticChapterName(row->name));

    setVisibleOf("Panel_tiaojian", !canOpen());
    if (!canOpen()) setText("text_kaiqitiaojian", conditionOf(*chapter, elite));
    setVisibleOf("Panel_xingxing", canOpen() && !elite);
    setVisibleOf("icon_tishi", !elite && PlayerAdventureManager::getInstance().hasTreasure(row->id));
    setNumber("text_yiyou", chapter->star);
    setText("text_xuyao", fmt::format("/{}", row->starTotal));
    setVisibleOf("ic_tongguan", chapter->status == Const::ChapterVo_STATUS_PASS);
}

bool AdventureListItem::canOpen() const { return chapter_ && chapter_->status != Const::ChapterVo_STATUS_CLOSE; }
