// Where the new player's guide points into a window, each fault meets what he is told to tap. The guide goes on, or leaves him alone.
#include <fmt/ranges.h>

#include "faults.h"
#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "game/data/GuideTables.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideNames.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"

namespace {

/// Of the guide, in the first hour.
constexpr int lastLesson = 6;

class GuideFaults : public Faults {
protected:
    /// Every step of the first hour that leads there.
    void checkGuided(const Sample& sample)
    {
        fault_ = Fault::None;
        open(sample);
        const auto window = GuideViewManager::getInstance().getTopWindowId();
        const bool city = window == GuideParamsData::mainView::windowId;
        if (!window || (city && sample.window != "MainView3")) return;
        const int before = logins();
        for (const GuideStepData& step : DataCache::getDataList<GuideStepData>())
            if (step.group() <= lastLesson && GuideNames::window(step.windowId) == window && !steps_.contains(step.id)) checkStep(sample, step);
        if (logins() > before) likeness = "rich", enter();
    }

    /// As one who has come as far as that lesson.
    void enterFor(const GuideGroupData& lesson)
    {
        constexpr int levelOfVictory = 7;
        likeness = "new", enter();
        app.server().command(fmt::format("reach {}", lesson.byLevel() ? lesson.id + 1 : DataCache::getSectionData(lesson.forSectionId)->nextId));
        app.server().command(fmt::format("set level {}", lesson.forLevel ? lesson.forLevel : levelOfVictory));
        settle();
        closeAll();  // what tells of the new level
    }

    void checkStep(const Sample& sample, const GuideStepData& step)
    {
        for (const Fault fault : {Fault::Refused, Fault::Cut, Fault::Unanswered, Fault::Late, Fault::Lost}) {
            where = fmt::format("{} {}, led there by step {}, {}", sample.window, sample.values, step.id, faultNames[int(fault)]);
            const GuideGroupData& lesson = *DataCache::getGuideGroupData(step.group());
            enterFor(lesson);
            GuideController::startPlay(lesson, step.step());
            sample.open();
            settle();
            app.step(0.6);  // he walks to people
            if (GuideController::getCurrentStep() != &step || !told()) return;
            steps_.insert(step.id);
            asked_.clear();
            fault_ = fault;
            touch(*told());
            app.step(0.1);
            const bool asks = !asked_.empty(), silent = fault == Fault::Cut || fault == Fault::Unanswered;
            if (!silent) settle();
            if (asks && (silent || !ServiceManager::getInstance().connected())) reconnect();
            fault_ = Fault::None;
            settle();
            checkGoesOn();
            if (!asks) return;
        }
    }

    /// Nobody is held to what does nothing.
    void checkGoesOn()
    {
        const GuideStepData* before = nullptr;
        for (int taps = 0; taps < 3 && told(); ++taps) {
            if (std::exchange(before, GuideController::getCurrentStep()) != GuideController::getCurrentStep()) taps = 0;
            app.frame(before->delay);
            touch(*told());
            settle();
        }
        if (told()) return fail(fmt::format("the guide holds him at step {}", before->id));
        const auto free = [this] {
            if (told() || app.look("talkView") || SceneManager::getCurrentSceneName() != "MainView3") return true;  // the story goes on
            std::vector<stage::Widget*> widgets;
            gather(*app.app().scene(), widgets);
            return std::ranges::any_of(widgets, [this](const stage::Widget* each) { return takesTouches(each); });
        };
        if (!app.until(free, 20)) fail("nothing takes his touches");
    }

    /// Where he is to tap now, if anywhere.
    std::optional<stage::Vec2> told()
    {
        if (const stage::Node* notice = app.look("guideNotice")) return notice->boxInScene().centre();
        const auto target = GuideMaskLayer::getInstance().pointedAt();
        return target ? std::optional(target->centre()) : std::nullopt;
    }
    void touch(stage::Vec2 at)
    {
        app.app().touches().begin(*app.app().scene(), 1, at);
        app.app().touches().end(1, at);
    }

    std::set<int> steps_;  // of the guide
};

TEST_P(GuideFaults, LeaveHimTheGuide)
{
    for (const Sample& sample : samples()) checkGuided(sample);
    if (GetParam() == 0) checkGuided({"MainView3", "", [] {}});
    fmt::print("the guide leads there by its steps {}\n", fmt::join(steps_, " "));
}

INSTANTIATE_TEST_SUITE_P(, GuideFaults, testing::Range(0, Explorer::parts));

}  // namespace
