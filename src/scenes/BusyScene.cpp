#include "scenes/BusyScene.h"

#include "game/base/GameScreen.h"
#include "scenes/MainScene.h"
#include "stage/app.h"
#include "stage/puppets/figure.h"
#include "stage/puppets/figures.h"

BusyScene::BusyScene()
{
    veil_ = std::make_shared<stage::ColorLayer>(stage::Color{0, 0, 0}, 200, stage::Size{GameScreen::SCENE_WIDTH, GameScreen::SCENE_HEIGHT});
    stage::App::get().figures().load(
        "actor/actor_1112/actor_1112",
        [this](double progress) {
            if (progress < 1) return;
            const auto figure = veil_->addChild(std::make_shared<stage::Figure>("actor_1112"));
            figure->setAnchor({0.5, 0.5});
            figure->setPosition(GameScreen::centre());
            figure->play("actor_1112", stage::Figure::Repeat::Always);
        },
        veil_.get());
    MainScene::getMsgLayer().addChild(veil_);

    block_ = std::make_shared<stage::TouchListener>();
    block_->began = [](const stage::Touch&) { return true; };
    stage::App::get().touches().addFixed(-1024, block_, veil_.get());
}

void BusyScene::refresh()
{
    const bool shown = asked_ || !held_.expired();
    veil_->setVisible(shown);
    block_->swallow = shown;
}

std::shared_ptr<void> BusyScene::hold()
{
    BusyScene& scene = getInstance();
    std::shared_ptr<void> held = scene.held_.lock();
    if (held) return held;
    held = {nullptr, [](void*) {
                if (exists()) getInstance().refresh();
            }};
    scene.held_ = held;
    scene.refresh();
    return held;
}

void BusyScene::show()
{
    getInstance().asked_ = true;
    getInstance().refresh();
}

void BusyScene::hide()
{
    if (!exists()) return;
    getInstance().asked_ = false;
    getInstance().refresh();
}

bool BusyScene::shown() { return exists() && getInstance().veil_->visible(); }
