/*
 * Keeps the lesson and step that the player has reached, and starts a lesson when it is due. The
 * progress is read from the player's record on construction and sent to the server by saveStep,
 * whose answer leads back to checkActive. There, lessons that are past or have nothing left to
 * teach are left out before one is started through GuideController. A lesson is a group of steps
 * in the tables, and finished_ means that no further one will come.
 */
#include "publicUi/newguider/GuiderManager.h"

#include <charconv>
#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/data/GuideTables.h"
#include "game/sdk/MySDK.h"
#include "manager/PlayerAdventureManager.h"
#include "manager/PlayerManager.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuideNames.h"
#include "publicUi/newguider/GuideNeeds.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "stage/app.h"
#include "stage/devices.h"

namespace {

constexpr int lastLevel = 22;                      // of those who are guided
constexpr auto lastWonSection = "lastWinSection";  // the device's word for it; what counts is the player's record

auto player() { return PlayerManager::getInstance().getPlayerInfo(); }

bool won(int sectionDataId)
{
    const auto section = PlayerAdventureManager::getInstance().getSectionVo(sectionDataId);
    return section && section->star > 0;
}

bool due(const GuideGroupData& group)
{
    if (!player()) return false;
    // A lesson for a level is due at exactly that level; one for a section is due once that is
    // won, from its level upwards.
    return group.byLevel() ? group.forLevel == player()->level : won(group.forSectionId) && group.forLevel <= player()->level;
}

/// Something is left of it that the player has not done on his own.
bool teaches(const GuideGroupData& group, int number)
{
    for (auto step = GuiderManager::getGroupStep(group, number); step; step = GuiderManager::getGroupStep(group, number)) {
        const bool fits = GuideNeeds::look(*step).has_value();
        if (fits && step->type != "GOTO_MAINCITY") return true;
        // A step that does not fit leads to its elseTo: if step 2 has 5 there, steps 3 and 4 are
        // not looked at. It has to point forwards, or the walk would not end. Going to the city
        // teaches nothing by itself and is walked past.
        number = fits ? step->step() + 1 : step->elseTo;
    }
    return false;
}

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

/// "group_step" is the last step that the player has passed.
void GuiderManager::restore(const std::string& progress)
{
    int group = 0, step = 0;
    const auto [mark, noGroup] = std::from_chars(progress.data(), progress.data() + progress.size(), group);
    // The end is checked before the mark is read. For "3_2" the group is 3 and the step 2; "3" or
    // "3_" does not count as read.
    const bool read = noGroup == std::errc() && mark != progress.data() + progress.size() && *mark == '_' &&
        std::from_chars(mark + 1, progress.data() + progress.size(), step).ec == std::errc();
    if (!read) {
        // A text that cannot be read leaves the defaults, lesson 1 and step 1. An empty one does
        // so too, but also resets the device's word for the last section.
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
    if (saved->byLevel()) {
        constexpr int lessonOfLevelFive = 4, expAfterIt = 50;
        if (saved->forLevel < level || (level == 5 && group == lessonOfLevelFive && player()->exp >= expAfterIt)) next();
    }
    if (level == 6 && group == 5) next();
    updateNextStep(group, step);
}

/// What the next login would pass over: a lesson whose level has gone by would never begin, and hold up all others.
void GuiderManager::leaveOut()
{
    if (!player()) return;
    const auto over = [this](const GuideGroupData& group) {
        // A lesson that is not due yet is not over, so the loop below stops at it and later ones
        // wait behind it.
        return (group.byLevel() && group.forLevel < player()->level) || (due(group) && !teaches(group, step_));
    };
    while (getCurrentGroup() && over(*getCurrentGroup())) ++group_, step_ = 1;
    finished_ = finished_ || player()->level > lastLevel || !DataCache::getGuideGroupData(group_);
}

Found<GuideGroupData> GuiderManager::getCurrentGroup() const { return finished_ ? nullptr : DataCache::getGuideGroupData(group_); }

Found<GuideStepData> GuiderManager::getGroupStep(const GuideGroupData& group, int step)
{
    // Steps are numbered within their group by hundreds: step 2 of group 3 is row 302, and step 0
    // gives 301. A group can therefore have no more than 99 steps before it runs into the next
    // one.
    return DataCache::getGuideStepData(group.id * 100 + std::max(step, 1));
}

void GuiderManager::updateNextStep(int group, int step)
{
    const auto row = DataCache::getGuideGroupData(group);
    // Both this step and the following one must exist. If 3_2 is the last of its group, the guide
    // goes on at 4_1, and it is finished when there is no group 4.
    const bool more = row && getGroupStep(*row, step) && getGroupStep(*row, step + 1);
    group_ = more ? group : group + 1;
    step_ = more ? step + 1 : 1;
    finished_ = !DataCache::getGuideGroupData(group_);
}

void GuiderManager::checkActive()
{
    // A lesson that is playing is only pointed out afresh; leaving out or starting another one
    // would pull its place away.
    if (GuideController::isPlaying()) return GuideController::reGuide();
    leaveOut();
    if (finished_) return MySDK::showToolBar();
    const auto group = getCurrentGroup();
    if (!group || !due(*group)) return;
    // A lesson tied to a window begins only while that one is on top; otherwise nothing happens
    // until the next call.
    if (group->windowId.empty() || GuideNames::window(group->windowId) == GuideViewManager::getInstance().getTopWindowId())
        GuideController::startPlay(*group, step_);
}

bool GuiderManager::awaitsHim() const
{
    constexpr int city = GuideParamsData::mainView::windowId;
    const auto group = getCurrentGroup();
    // While a lesson plays, its current step decides alone. Otherwise the lesson must be due and
    // have something left to teach, and one without a known window counts as belonging to the
    // city.
    if (const GuideStepData* step = GuideController::getCurrentStep()) return GuideNames::window(step->windowId) == city;
    return group && due(*group) && teaches(*group, step_) && GuideNames::window(group->windowId).value_or(city) == city;
}

void GuiderManager::saveStep(const GuideStepData& step)
{
    // A saveTo other than zero is kept in place of the step's own number, so a later login goes on
    // from there.
    group_ = step.group(), step_ = step.saveTo ? step.saveTo : step.step();
    const std::string progress = fmt::format("{}_{}", group_, step_);
    // The answer may come after forceRest has ended this object; the owner made from life_ tells
    // so before any member is touched.
    ServiceAction::makeRequest(protocol::PlayerService::saveGuideRequest(progress), [this, progress, owner = stage::Owner(life_)] {
        if (owner.gone()) return;
        checkActive();
        PlayerManager::getInstance().getPlayerInfo()->guideId = progress;
    });
}
