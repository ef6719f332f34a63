#include "manager/PlayerAdventureManager.h"

#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "modules/pve/PVEManager.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/game_model_const.h"
#include "stage/app.h"

using Const = protocol::GameModelConst;
using protocol::ChapterPtr;
using protocol::NormalChapterPtr;
using protocol::SectionPtr;

namespace {

template <class Ptr> Ptr* chapterIn(std::vector<Ptr>& chapters, int id)
{
    const auto found = std::ranges::find_if(chapters, [id](const Ptr& chapter) { return chapter->chapterDataId == id; });
    return found == chapters.end() ? nullptr : &*found;
}

SectionPtr sectionIn(const protocol::ChapterVo& chapter, int id)
{
    const auto found = std::ranges::find(chapter.sections, id, &protocol::SectionVo::sectionDataId);
    return found == chapter.sections.end() ? nullptr : *found;
}

}  // namespace

PlayerAdventureManager::PlayerAdventureManager() { reload(); }

void PlayerAdventureManager::reload()
{
    ServiceAction::makeRequest(
        protocol::AdventureService::getAdventureRequest(), [](const protocol::PlayerAdventureVo& adventure) { getInstance().replaceVo(adventure); });
}

void PlayerAdventureManager::replaceVo(protocol::PlayerAdventureVo adventure)
{
    if (!adventure_) adventure_ = std::make_shared<protocol::PlayerAdventureVo>();
    protocol::PlayerAdventureVo before = std::exchange(*adventure_, std::move(adventure));
    updateCD(adventure_->sweepFreeCd, adventure_->sweepFreeCount);
    dispatchEvent(PLAYER_ELITE_TIMES_UPDATE);
    dispatchEvent(PLAYER_TREASURE_UPDATE);
    const auto tell = [this](auto& known, const auto& chapters, const auto& changed, const auto& added) {
        for (const auto& chapter : chapters) dispatchEvent(chapterIn(known, chapter->chapterDataId) ? changed : added, chapter);
    };
    tell(before.chapters, adventure_->chapters, PLAYER_NORMAL_CHAPTER_UPDATE, PLAYER_NORMAL_CHAPTER_ADD);
    tell(before.eliteChapters, adventure_->eliteChapters, PLAYER_ELITE_CHAPTER_UPDATE, PLAYER_ELITE_CHAPTER_ADD);
    for (const NormalChapterPtr& chapter : adventure_->chapters)
        for (const SectionPtr& section : chapter->sections) dispatchEvent(PLAYER_SECTION_UPDATE_UPDATE, section);
}

void PlayerAdventureManager::updateChapters(const protocol::ChapterUpdateNotify& notice)
{
    for (const auto& chapter : notice.chapters) {
        if (const auto* normal = std::get_if<NormalChapterPtr>(&chapter)) updateNormalChapterVo(*normal);
        else updateEliteChapterVo(std::get<ChapterPtr>(chapter));
    }
}

template <class Ptr>
void PlayerAdventureManager::put(std::vector<Ptr>& chapters, const Ptr& chapter, const Event<const Ptr&>& changed, const Event<const Ptr&>& added)
{
    if (Ptr* held = chapterIn(chapters, chapter->chapterDataId)) {
        *held = chapter;
        return dispatchEvent(changed, chapter);
    }
    chapters.push_back(chapter);
    dispatchEvent(added, chapter);
}

bool PlayerAdventureManager::hasTreasure(int chapterDataId) const
{
    const protocol::NormalChapterPtr chapter = getNormalChapterVo(chapterDataId);
    return chapter && std::ranges::count(chapter->treasureStatus, int(Const::NormalChapterVo_TREASURE_STATUS_ENABLE)) > 0;
}

bool PlayerAdventureManager::hasTreasure() const
{
    return adventure_ &&
        std::ranges::any_of(adventure_->chapters, [this](const protocol::NormalChapterPtr& chapter) { return hasTreasure(chapter->chapterDataId); });
}

void PlayerAdventureManager::takeTreasure(int chapterDataId, int index)
{
    if (const protocol::NormalChapterPtr chapter = getNormalChapterVo(chapterDataId))
        chapter->treasureStatus.at(std::size_t(index)) = Const::NormalChapterVo_TREASURE_STATUS_GOT;
    dispatchEvent(PLAYER_TREASURE_UPDATE);
}

void PlayerAdventureManager::updateNormalChapterVo(const NormalChapterPtr& chapter)
{
    if (adventure_ && chapter) put(adventure_->chapters, chapter, PLAYER_NORMAL_CHAPTER_UPDATE, PLAYER_NORMAL_CHAPTER_ADD);
}

void PlayerAdventureManager::updateEliteChapterVo(const ChapterPtr& chapter)
{
    if (adventure_ && chapter) put(adventure_->eliteChapters, chapter, PLAYER_ELITE_CHAPTER_UPDATE, PLAYER_ELITE_CHAPTER_ADD);
}

void PlayerAdventureManager::updateSection(const SectionPtr& section)
{
    const auto row = section ? DataCache::getSectionData(section->sectionDataId) : nullptr;
    const NormalChapterPtr chapter = row ? getNormalChapterVo(row->chapterDataId) : nullptr;
    if (!chapter) return;
    const auto held = std::ranges::find(chapter->sections, section->sectionDataId, &protocol::SectionVo::sectionDataId);
    if (held != chapter->sections.end()) {
        *held = section;
        return dispatchEvent(PLAYER_SECTION_UPDATE_UPDATE, section);
    }
    chapter->sections.push_back(section);
    dispatchEvent(PLAYER_SECTION_UPDATE_ADD, section);
}

void PlayerAdventureManager::updateAutoFight(const protocol::AutoFightNotify& notice)
{
    const SectionPtr section = getSectionVo(notice.secionDataId);
    if (!section) return;
    section->dailyTimes = DataCache::getSectionData(section->sectionDataId)->dailyTimes - notice.timesLeft;
    updateSection(section);
}

void PlayerAdventureManager::updateEliteTimes(int timesLeft)
{
    if (!adventure_) return;
    adventure_->eliteTimesLeft = timesLeft;
    dispatchEvent(PLAYER_ELITE_TIMES_UPDATE);
}

NormalChapterPtr PlayerAdventureManager::getNormalChapterVo(int chapterDataId) const
{
    const NormalChapterPtr* held = adventure_ ? chapterIn(adventure_->chapters, chapterDataId) : nullptr;
    return held ? *held : nullptr;
}

ChapterPtr PlayerAdventureManager::getEliteChapterVo(int chapterDataId) const
{
    const ChapterPtr* held = adventure_ ? chapterIn(adventure_->eliteChapters, chapterDataId) : nullptr;
    return held ? *held : nullptr;
}

SectionPtr PlayerAdventureManager::getSectionVo(int sectionDataId) const
{
    const auto row = DataCache::getSectionData(sectionDataId);
    const NormalChapterPtr chapter = row ? getNormalChapterVo(row->chapterDataId) : nullptr;
    return chapter ? sectionIn(*chapter, sectionDataId) : nullptr;
}

void PlayerAdventureManager::updateCD(std::int64_t milliseconds, std::optional<int> freeSweeps)
{
    cd_ = milliseconds;
    since_ = stage::App::get().clock().seconds();
    if (freeSweeps && adventure_) adventure_->sweepFreeCount = *freeSweeps;
    tick();
}

/// The server's time counts on in whole seconds.
std::int64_t PlayerAdventureManager::timeLeft() const
{
    return std::max<std::int64_t>(0, cd_ - (stage::App::get().clock().seconds() - since_) * 1000);
}

void PlayerAdventureManager::tick()
{
    const std::int64_t left = timeLeft();
    if (left == 0) cd_ = 0;
    std::erase_if(listeners_, [](const auto& each) { return each.second.owner.gone(); });
    runOrStop();
    for (const auto& [handle, listener] : std::map(listeners_))
        if (listeners_.contains(handle) && !listener.owner.gone()) listener.call(left);
}

void PlayerAdventureManager::runOrStop()
{
    const bool needed = cd_ > 0 && !listeners_.empty();
    if (needed == (timer_ != 0)) return;
    stage::Scheduler& scheduler = stage::App::get().scheduler();
    if (needed)
        timer_ = scheduler.every(
            1, [this] { tick(); }, life_);
    else scheduler.remove(std::exchange(timer_, 0));
}

int PlayerAdventureManager::addCDCallBack(CountDown callback, stage::Owner owner)
{
    if (!callback) return 0;
    listeners_[++lastHandle_] = {std::move(callback), std::move(owner)};
    const int handle = lastHandle_;
    tick();
    return handle;
}

void PlayerAdventureManager::removeCDCallBack(int handle)
{
    listeners_.erase(handle);
    runOrStop();
}

void PlayerAdventureManager::TimesExpandRequest() { AddingEliteTimeView::showView(); }

void PlayerAdventureManager::forget()
{
    adventure_.reset();
    updateCD(0);
}
