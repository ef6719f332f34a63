#include "publicUi/newguider/GuideController.h"

#include "game/data/GuideTables.h"
#include "game/sdk/MySDK.h"
#include "libs/Singleton.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideNames.h"
#include "publicUi/newguider/GuideNeeds.h"
#include "publicUi/newguider/GuideStepExcutors.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "publicUi/newguider/GuiderView.h"
#include "stage/app.h"

namespace {

class Lesson : public Singleton<Lesson> {
public:
    void start(const GuideGroupData& group, int number)
    {
        MySDK::hideToolBar();
        group_ = &group, number_ = number, ledAgainIn_ = {};
        stage::App::get().scheduler().remove(watch_);
        watch_ = stage::App::get().scheduler().every(
            0, [this] { watch(); }, life_);
        playNext();
        lost_ = true, top_ = nullptr;  // he may have left in the middle of a window
    }
    bool playing() const { return group_ != nullptr; }
    const GuideStepData* step() const { return step_; }

    void pass()
    {
        if (!step_) return;
        if (step_->passSave) GuiderManager::getInstance().saveStep(*step_);
        number_ = step_->step() + 1;
        playNext();
    }

    void again()
    {
        resting_ = false;
        if (started_ && excutor().repeats) started_ = false;
        tryStart();
    }

    void rest()
    {
        resting_ = lost_ = true;
        hide();
    }

private:
    const GuideStepExcutor& excutor() const { return GuideStepExcutor::of(*step_); }

    void playNext()
    {
        const auto next = GuiderManager::getGroupStep(*group_, number_);
        step_ = next ? &*next : nullptr;
        started_ = resting_ = lost_ = false;
        hide();
        if (step_) return tryStart();
        stage::App::get().scheduler().remove(std::exchange(watch_, 0));
        const GuideGroupData& over = *std::exchange(group_, nullptr);
        GuiderManager::getInstance().updateNextStep(over.id, number_);
        GuideMaskLayer::getInstance().guideCompleted();
    }

    /// A step may pass within its own start.
    void tryStart()
    {
        if (step_ && !GuideNeeds::look(*step_)) return goOnWith(step_->elseTo);
        if (!step_ || started_ || resting_ || !excutor().ready(*step_)) return;
        started_ = true;
        excutor().start(*step_);
    }

    void goOnWith(int number)
    {
        number_ = number;
        playNext();
    }

    /// He is in the city, and the step in a window: what he was shown has failed, or he has come back. The finger leads him there once more,
    /// and then again when he returns to the city from elsewhere.
    bool leadAgain()
    {
        constexpr int city = GuideParamsData::mainView::windowId;
        const bool astray = GuideViewManager::getInstance().getTopWindowId() == city && GuideNames::window(step_->windowId) != city;
        stage::Node* here = GuideViewManager::getInstance().getTopWindow();
        if (!lost_ || !astray || excutor().ready(*step_) || ledAgainIn_.lock().get() == here) return false;
        ledAgainIn_ = here;
        int number = step_->step();
        while (number > 1 && GuiderManager::getGroupStep(*group_, number)->type != "GOTO_MAINCITY") --number;
        goOnWith(number);
        return true;
    }

    void watch()
    {
        const stage::Node* top = GuideViewManager::getInstance().getTopWindow();
        if (std::exchange(top_, top) != top) {
            if (!leadAgain()) again();
            return;
        }
        if (started_ && excutor().repeats && !excutor().ready(*step_)) {
            started_ = false;
            hide();
        }
        tryStart();
    }

    static void hide()
    {
        GuideMaskLayer::getInstance().wait();
        GuiderView::hide();
    }

    const GuideGroupData* group_ = nullptr;
    const GuideStepData* step_ = nullptr;
    int number_ = 0;        // of the step
    bool started_ = false;  // its target was there
    bool resting_ = false;
    bool lost_ = false;                    // a tap on its target has not passed it, or nobody has led him there
    stage::Weak<stage::Node> ledAgainIn_;  // that city
    const stage::Node* top_ = nullptr;     // only ever compared
    stage::Scheduler::Id watch_ = 0;
    stage::Lifetime life_;
};

}  // namespace

void GuideController::startPlay(const GuideGroupData& group, int step) { Lesson::getInstance().start(group, step); }
bool GuideController::isPlaying() { return Lesson::exists() && Lesson::getInstance().playing(); }
const GuideStepData* GuideController::getCurrentStep() { return Lesson::exists() ? Lesson::getInstance().step() : nullptr; }
void GuideController::passStep() { Lesson::getInstance().pass(); }

void GuideController::reGuide()
{
    if (isPlaying()) Lesson::getInstance().again();
}

void GuideController::rest()
{
    if (isPlaying()) Lesson::getInstance().rest();
}

void GuideController::reset()
{
    Lesson::reset();
    GuideMaskLayer::reset();
    GuiderView::hide();
}
