#include "scenes/MainScene.h"

#include "conf.h"
#include "game/base/GameScreen.h"
#include "game/sdk/MySDK.h"
#include "manager/SoundManager.h"
#include "stage/app.h"
#include "stage/draw/still.h"
#include "stage/log.h"
#include "stage/widgets/widget.h"

namespace {

/// What is drawn last lies on top. Whatever covers it takes the tap.
const stage::Widget* wayBack(const stage::Node& in)
{
    const auto& children = in.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (const stage::Widget* found = (*child)->visible() ? wayBack(**child) : nullptr) return found;
    const auto* widget = dynamic_cast<const stage::Widget*>(&in);
    return widget && widget->back() ? widget : nullptr;
}

}  // namespace

MainScene::MainScene()
{
    one_ = this;
    maskTouch_ = std::make_shared<stage::TouchListener>();
    maskTouch_->began = [](const stage::Touch&) { return true; };
    maskTouch_->swallow = false;
    mask_ = std::make_shared<stage::ColorLayer>(stage::Color{0, 0, 0}, 200, stage::Size{GameScreen::SCENE_WIDTH, GameScreen::SCENE_HEIGHT});
    mask_->addTouchListener(maskTouch_);
    mask_->setVisible(false);

    for (const int z : {1, 2, 3, 100, 101, 102, 103, 104})
        layers_.push_back(addChild(z == 2 ? std::make_shared<stage::Pausing>() : std::make_shared<stage::Node>(), z));
    getUiLayer().addChild(mask_);
    stage::Keys& keys = stage::App::get().keys();
    keys.listen(getBackLayer(), [this, &keys](stage::Key key) {
        const stage::Widget* way = key == stage::Key::Back && !conf::G_USESDK() ? wayBack(*this) : nullptr;  // a channel asks whether to leave
        if (way) keys.tap(*way);
    });
}

MainScene::~MainScene() { one_ = nullptr; }

stage::Node& MainScene::getLayerByType(Layer layer) { return *one_->layers_.at(std::size_t(layer)); }

void MainScene::setMaskLayerVisible(bool visible)
{
    one_->mask_->setVisible(visible);
    setSwalowTouches(visible);
}

void MainScene::setSwalowTouches(bool swallow) { one_->maskTouch_->swallow = swallow; }

void MainScene::viewChanged() { dynamic_cast<stage::Pausing&>(getSceneLayer()).changed(); }
void MainScene::pauseView(bool paused) { dynamic_cast<stage::Pausing&>(getSceneLayer()).pause(paused); }

void MainScene::onEnter()
{
    stage::log("MainScene:onNodeEvent onEnter");
    SoundManager::applySwitches();
}

void MainScene::onLeave()
{
    stage::log("MainScene:onNodeEvent onExit");
    MySDK::close();
}
