#include "publicUi/newguider/GuiderManager.h"

#include <charconv>
#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "game/data/GuideTables.h"
#include "game/sdk/MySDK.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerManager.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuideNames.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "stage/app.h"
#include "stage/devices.h"

namespace {

constexpr int lastLevel = 22;  // of those who are guided
constexpr auto lastWonSection = "lastWinSection";

auto player() { return PlayerManager::getInstance().getPlayerInfo(); }

bool won(int sectionDataId)
{
    const auto section = PlayerAdventureManager::getInstance().getSectionVo(sectionDataId);
    return section && section->star > 0;
}

bool wonBeyond(int sectionDataId)
{
    const auto section = DataCache::getSectionData(sectionDataId);
    return section && won(section->nextId);
}

/// Its level or its victory lies behind him: it would never begin, and hold up all lessons after it.
bool outgrown(const GuideGroupData& group) { return group.forLevel ? group.forLevel < player()->level : wonBeyond(group.forSectionId); }

}  // namespace

GuiderManager::GuiderManager()
{
    if (player()) restore(player()->guideId);
}

void GuiderManager::forceRest()
{
    GuideController::reset();
    reset();
}

/// "group_step" is the last step that the player has passed. What he has outgrown is left out.
void GuiderManager::restore(const std::string& progress)
{
    int group = 0, step = 0;
    const auto [mark, noGroup] = std::from_chars(progress.data(), progress.data() + progress.size(), group);
    const bool read = noGroup == std::errc() && mark != progress.data() + progress.size() && *mark == '_' &&
        std::from_chars(mark + 1, progress.data() + progress.size(), step).ec == std::errc();
    if (!read) {
        if (!progress.empty()) return;
        stage::App::get().devices().preferences->setText(lastWonSection, "0");
        stage::App::get().devices().preferences->flush();
        return;
    }
    const int level = player()->level;
    finished_ = level > lastLevel;
    const auto saved = DataCache::getGuideGroupData(group);
    if (finished_ || !saved) {
        group_ = group;
        return;
    }
    const auto next = [&] { ++group, step = 1; };
    if (saved->forLevel) {
        constexpr int lessonOfLevelFive = 4, expAfterIt = 50;
        if (saved->forLevel < level || (level == 5 && group == lessonOfLevelFive && player()->exp >= expAfterIt)) next();
    }
    if (level == 6 && group == 5) next();
    updateNextStep(group, step);
    while (getCurrentGroup() && outgrown(*getCurrentGroup())) ++group_, step_ = 1;
    finished_ = !getCurrentGroup();
}

Found<GuideGroupData> GuiderManager::getCurrentGroup() const { return finished_ ? nullptr : DataCache::getGuideGroupData(group_); }

Found<GuideStepData> GuiderManager::getGroupStep(const GuideGroupData& group, int step)
{
    return DataCache::getGuideStepData(group.id * 100 + std::max(step, 1));
}

void GuiderManager::updateNextStep(int group, int step)
{
    const auto row = DataCache::getGuideGroupData(group);
    const bool more = row && getGroupStep(*row, step) && getGroupStep(*row, step + 1);
    group_ = more ? group : group + 1;
    step_ = more ? step + 1 : 1;
    finished_ = !DataCache::getGuideGroupData(group_);
}

bool GuiderManager::due(const GuideGroupData& group, std::optional<int> sectionDataId) const
{
    if (group.forLevel) return group.forLevel == player()->level;
    if (!won(group.forSectionId)) return false;
    if (sectionDataId) return *sectionDataId == group.forSectionId;
    // The device remembers the section; another player may have won somewhere since, or he himself on another device.
    return !wonBeyond(group.forSectionId) ||
        std::atoi(stage::App::get().devices().preferences->getText(lastWonSection).c_str()) == group.forSectionId;
}

void GuiderManager::checkActive(std::optional<int> sectionDataId)
{
    if (finished_) return MySDK::showToolBar();
    if (GuideController::isPlaying()) return GuideController::reGuide();
    const auto group = getCurrentGroup();
    if (!group || !player() || !due(*group, sectionDataId)) return;
    if (group->windowId.empty() || GuideNames::window(group->windowId) == GuideViewManager::getInstance().getTopWindowId())
        GuideController::startPlay(*group, step_);
}

bool GuiderManager::isLevelGuideDue() const
{
    const auto group = getCurrentGroup();
    const GuideStepData* step = GuideController::getCurrentStep();
    return group && player() && group->forLevel == player()->level &&
        (!step || GuideNames::window(step->windowId) == GuideParamsData::mainView::windowId);
}

void GuiderManager::saveStep(const GuideStepData& step)
{
    group_ = step.group(), step_ = step.saveTo ? step.saveTo : step.step();
    const std::string progress = fmt::format("{}_{}", group_, step_);
    ServiceAction::makeRequest(protocol::PlayerService::saveGuideRequest(progress), [this, progress, owner = stage::Owner(life_)] {
        if (owner.gone()) return;
        checkActive();
        PlayerManager::getInstance().getPlayerInfo()->guideId = progress;
    });
}
