#include "publicUi/newguider/GuideMaskLayer.h"

#include <algorithm>

#include "game/base/GameScreen.h"
#include "game/data/GuideTables.h"
#include "manager/EffectManager.h"
#include "publicUi/newguider/GuideController.h"
#include "publicUi/newguider/GuideNames.h"
#include "scenes/MainScene.h"
#include "scenes/View.h"
#include "stage/app.h"
#include "stage/draw/sprite.h"

namespace {

constexpr int darkness = 100;
constexpr double reach = 50;            // of a tap, from the middle of the target
constexpr double handLength = 100;      // to the left of what it points at
constexpr double fingertip = 35;        // over the target: the rest of the hand would hide its words
constexpr double brim = 5, slope = 16;  // where the target is wide, its words lie in the way: the fingertip stays on its lower brim
constexpr double untilClosed = 0.02;
constexpr double longestTap = 3;  // people in the street take no longer way for one
constexpr int patience = 3;

}  // namespace

/// When it is first needed: most players never see it.
void GuideMaskLayer::build()
{
    if (filter_) return;
    filter_ = std::make_shared<stage::Node>();
    ring_ = std::make_shared<stage::Sprite>("images/guide/maskRing.png");
    stage::Node& layer = MainScene::getGuideLayer();
    veil_ = layer.addChild(std::make_shared<stage::Veil>(stage::Color{0, 0, 0}, darkness));
    finger_ = layer.addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_GUIDE_FINGER), 10);
    layer.addChild(filter_);

    touches_ = std::make_shared<stage::TouchListener>();
    touches_->began = [this](const stage::Touch& touch) { return touched(touch); };
    touches_->ended = [this](const stage::Touch& touch) { released(touch); };
    filter_->addTouchListener(touches_);
    stage::App::get().scheduler().every(
        0, [this] { follow(); }, life_);
}

GuideMaskLayer::~GuideMaskLayer()
{
    if (!filter_) return;
    for (const std::shared_ptr<stage::Node>& node : {filter_, std::shared_ptr<stage::Node>(veil_), std::shared_ptr<stage::Node>(finger_)})
        node->dispose();
}

void GuideMaskLayer::guideToWidget(stage::Node& target, stage::Node* window, const std::string& maskType)
{
    build();
    target_ = &target;
    holding_ = false;
    slips_ = 0;
    ++count_;
    if (maskType == MASK_TYPE_WINDOW_MASK && window) veil_->setHole(window->shared_from_this());
    else veil_->setHole(ring_);
    veil_->setOpacity(maskType == MASK_TYPE_NO_MASK ? 0 : 255);
    follow();
}

void GuideMaskLayer::holdTouches()
{
    build();
    wait();
    holding_ = true;
    follow();
}

void GuideMaskLayer::wait()
{
    target_ = {};
    holding_ = false;
    if (filter_) follow();
}

std::optional<stage::Rect> GuideMaskLayer::pointedAt() const
{
    const auto target = target_.lock();
    return pointing_ && target ? std::optional(target->boxInScene()) : std::nullopt;
}

bool GuideMaskLayer::reachable(const stage::Node* target)
{
    if (!target || !target->onStage()) return false;
    const auto& windows = MainScene::getUiLayer().children();
    const auto top =
        std::find_if(windows.rbegin(), windows.rend(), [](const auto& each) { return each->visible() && dynamic_cast<const View*>(each.get()); });
    return top == windows.rend() || top->get() == target || (*top)->isAncestorOf(*target);
}

/// Each frame, since windows come in with a swing.
void GuideMaskLayer::follow()
{
    const auto target = target_.lock();
    const stage::Vec2 middle = target ? target->boxInScene().centre() : stage::Vec2{};
    pointing_ = reachable(target.get()) && stage::Rect{0, 0, GameScreen::SCENE_WIDTH, GameScreen::SCENE_HEIGHT}.contains(middle);
    filter_->setVisible(pointing_ || holding_);
    veil_->setVisible(pointing_);
    finger_->setVisible(pointing_);
    if (!pointing_) return;
    ring_->setPosition(middle);
    const stage::Rect box = target->boxInScene();
    const bool wide = box.width > 1.5 * box.height;
    const double aside = wide ? 0 : std::clamp(box.width / 2 - fingertip, 0.0, reach - 10);
    const double below = wide ? std::clamp(box.height / 2 - brim, 0.0, reach - 10) : 0;
    const int side = middle.x - aside < handLength ? -1 : 1;
    finger_->setPosition(middle - stage::Vec2{side * aside, below});
    finger_->setScale(side, 1);
    finger_->setRotation(wide ? -side * slope : 0);
}

/// Who lies below hears of the touch when this answers no.
bool GuideMaskLayer::touched(const stage::Touch& touch)
{
    follow();
    const auto target = pointedAt();
    touches_->swallow = !target || !target->contains(touch.now) || (touch.now - target->centre()).length() >= reach;
    return target || holding_;
}

/// Whatever a tap does, it has done by the next frame. A target that does nothing any more must not lock the player out, but a finger that
/// has slipped may try again.
void GuideMaskLayer::released(const stage::Touch& touch)
{
    const auto target = pointedAt();
    if (touches_->swallow || !target) return;
    const bool slipped = !target->contains(touch.now) || (touch.now - touch.start).length() > longestTap;
    if (slipped && ++slips_ <= patience) return;
    stage::App::get().scheduler().once(
        0,
        [this, count = count_] {
            if (count == count_ && pointing_) GuideController::rest();
        },
        life_);
}

void GuideMaskLayer::guideCompleted()
{
    wait();
    closing_ = true;
    stage::App::get().scheduler().once(
        untilClosed, [this] { closing_ = false; }, life_);
}

void GuideMaskLayer::guideClickSucces(std::optional<int> windowId, std::optional<int> widgetId)
{
    const GuideStepData* step = GuideController::getCurrentStep();
    if (!step) return;
    const auto window = GuideNames::window(step->windowId), widget = GuideNames::widget(step->windowId, step->widgetId);
    if ((window && window != windowId) || (widget && widget != widgetId)) return;
    GuideController::passStep();
}
