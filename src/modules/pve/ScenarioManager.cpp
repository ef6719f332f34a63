/*
 * Plays a section's scripted steps in order: spoken lines, then usually a fight. ScenarioManager
 * picks the steps and starts a controller, which takes one step at a time from the front of its
 * queue. After a line the talk view calls back into playNext(); a fight does not, so steps behind
 * it are never played. The manager holds the controller only weakly, and the pending callback
 * keeps it alive.
 */
#include "modules/pve/ScenarioManager.h"

#include <algorithm>
#include <deque>

#include "game/data/DataCache.h"
#include "game/data/ScenarioTables.h"
#include "manager/FightEntryManager.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/talkScene/talkView.h"
#include "protocol/services/fight.h"
#include "scenes/SceneManager.h"
#include "stage/app.h"
#include "stage/draw/pictures.h"

namespace {

using Steps = std::deque<FightScenarioData>;
enum StepType { TALK = 1, SECTION_FIGHT };  // any other is a scripted fight

Steps stepsOf(int sectionDataId)
{
    Steps steps;
    for (const FightScenarioData& step : DataCache::getDataList<FightScenarioData>())
        if (step.sectionDataId == sectionDataId) steps.push_back(step);
    // The sort is stable, so steps with the same number keep the order of the table.
    std::ranges::stable_sort(steps, {}, &FightScenarioData::step);
    return steps;
}

}  // namespace

class ScenarioStepController : public std::enable_shared_from_this<ScenarioStepController> {
public:
    explicit ScenarioStepController(Steps steps) : steps_(std::move(steps))
    {
        for (const FightScenarioData& step : steps_)
            if (step.stepType == TALK)
                stage::App::get().pictures().load(
                    talkView::portraitOf(step.actorAvater),
                    [this](const std::string&, bool, const stage::PictureRef& picture) { portraits_.push_back(picture); }, life_);
    }

    /// A fight ends the scene.
    void playNext()
    {
        if (steps_.empty()) return;
        // The step is copied because pop_front() destroys the original.
        const FightScenarioData step = steps_.front();
        steps_.pop_front();
        // The callback's strong pointer is what carries the controller from line to line. After
        // the last line playNext() finds the queue empty, and the controller goes with the
        // callback.
        if (step.stepType == TALK)
            return talkView::playWithScript({.avatar = step.actorAvater, .name = step.actorName, .content = step.content, .last = step.last},
                [self = shared_from_this()] { self->playNext(); });
        SceneManager::removeAllUI();
        if (step.stepType != SECTION_FIGHT) return FightEntryManager::requestScriptFight(step.stepTarget);
        // Here the target must be a number in text form, such as "3"; a scripted fight gets its
        // target as plain text.
        FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, step.sectionDataId, std::stoi(step.stepTarget));
    }

private:
    Steps steps_;                               // still to play
    std::vector<stage::PictureRef> portraits_;  // of all who speak: no line waits for its picture
    stage::Lifetime life_;
};

bool ScenarioManager::checkNeedScenario(int sectionDataId)
{
    const auto section = PlayerAdventureManager::getInstance().getSectionVo(sectionDataId);
    // An unknown section, one with stars or one without steps has no scene.
    return section && section->star == 0 && !stepsOf(sectionDataId).empty();
}

void ScenarioManager::playerScenario(int sectionDataId)
{
    if (!playing_.expired()) return;
    // This local pointer keeps the controller alive until the first line's callback has taken hold
    // of it.
    const auto controller = std::make_shared<ScenarioStepController>(stepsOf(sectionDataId));
    playing_ = controller;
    controller->playNext();
}
