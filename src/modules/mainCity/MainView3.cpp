/*
 * Puts the main city together: a sideways scroll view that holds the street, and the layer of
 * buttons over it. build() starts the street's loading; when the street reports back, the scroll
 * range is set from its width and the ready callback is scheduled. Requests for a person go to the
 * street and those for the buttons to the layer above, so build() has to come before them.
 */
#include "modules/mainCity/MainView3.h"

#include "game/base/GameScreen.h"
#include "game/sdk/MySDK.h"
#include "manager/SoundManager.h"
#include "modules/mainCity/view/MainViewScene.h"
#include "modules/mainCity/view/MainViewUI.h"
#include "modules/mainCity/view/NpcView.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"

namespace {

constexpr double fullBar = 1;  // so long the player sees it
constexpr double arrowReach = 50, strideSeconds = 0.4;

/// A tap on the arrow at the street's right end goes on by half a screen.
void goOnFromArrow(stage::ScrollView& street, stage::Vec2 tap)
{
    const bool hit = tap.x > GameScreen::SCENE_WIDTH - arrowReach && std::abs(tap.y - GameScreen::SCENE_HEIGHT / 2) < arrowReach;
    // The target is in percent of the scroll range: with a screen of 960 and a range of 1920, half
    // a screen adds 50 * 960 / 1920 = 25. The check of range() keeps a street that cannot scroll
    // from a division by zero.
    if (hit && street.range() > 0) street.scrollTo(street.percent() + 50 * GameScreen::SCENE_WIDTH / street.range(), strideSeconds);
}

}  // namespace

MainView3::MainView3(std::function<void()> ready) : View("MainView3"), ready_(std::move(ready))
{
    GuideViewManager::getInstance().registWindow(GuideParamsData::mainView::windowId, *this);
    setName("mainScene");
}

void MainView3::build()
{
    playMusic("19001");
    scrollView_ = addChild(std::make_shared<stage::ScrollView>(), 4);
    scrollView_->setName("street");
    scrollView_->setSideways(true);
    scrollView_->setSize({GameScreen::SCENE_WIDTH, GameScreen::SCENE_HEIGHT});
    scrollView_->onTouch([this](stage::Widget&, stage::Phase phase, const stage::Touch& touch) {
        if (phase == stage::Phase::Ended) goOnFromArrow(*scrollView_, touch.now);
    });
    // The callback reads scene_, which is assigned only after this statement, so loading is
    // started by a separate call.
    scene_ = scrollView_->content().addChild(std::make_shared<MainViewScene>([this] {
        scrollView_->setInnerSize({scene_->width(), GameScreen::SCENE_HEIGHT});
        stage::App::get().prepare(*this);
        after(fullBar, std::exchange(ready_, nullptr));
    }));
    scene_->load();  // its pictures come while the buttons are built
    ui_ = addChild(std::make_shared<MainViewUI>(), 5);
    ui_->setPosition(GameScreen::centre());
}

void MainView3::onEnter()
{
    GuiderManager::getInstance().checkActive();
    GuideController::isPlaying() ? MySDK::hideToolBar() : MySDK::showToolBar();
}

NpcView* MainView3::getNpcById(int npcId) { return scene_->getNpcById(npcId); }

void MainView3::guideTo(int npcId, std::function<void()> done)
{
    const NpcView* npc = getNpcById(npcId);
    // For an unknown id nothing scrolls and done is not called.
    if (!npc) return;
    const double way = npc->getGuidePoint().x - GameScreen::SCENE_WIDTH / 2;
    scrollView_->onArrived([this, done = std::move(done)] {
        scrollView_->onArrived({});
        if (done) done();
    });
    // For a person at 1200 on a screen of 960, way is 720; with a range of 1440 that is 50
    // percent.
    scrollView_->scrollTo(way / scrollView_->range() * 100, 0.5);
}

void MainView3::showRoleInfo() { ui_->showRoleInfo(); }
void MainView3::showButtons() { ui_->unfold(); }
