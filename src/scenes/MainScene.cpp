#include "scenes/MainScene.h"

#include "game/base/GameScreen.h"
#include "game/sdk/MySDK.h"
#include "manager/SoundManager.h"
#include "stage/draw/still.h"
#include "stage/log.h"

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
