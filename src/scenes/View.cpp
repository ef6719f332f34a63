#include "scenes/View.h"

#include "game/base/GameScreen.h"
#include "scenes/SceneManager.h"
#include "stage/layout/layouts.h"

void View::loadLayout(const std::string& path)
{
    layout_ = stage::App::get().layouts().load(path);
    if (!layout_) throw std::runtime_error("no layout " + path);
    layout_->setAnchor({0.5, 0.5});
    layout_->setPosition(0, 0);
    const bool fillsScene = layout_->size().width == GameScreen::SCENE_WIDTH;
    if (!fillsScene) layout_->setScale(GameScreen::UI_SCALE);
    addChild(layout_);
}

void View::listen(std::string stageEvent, std::function<void()> listener)
{
    stage::App::get().events().listen(
        std::move(stageEvent), [listener = std::move(listener)](const std::any&) { listener(); }, this);
}

stage::Scheduler::Id View::every(double seconds, std::function<void()> call)
{
    return stage::App::get().scheduler().every(seconds, std::move(call), this);
}
stage::Scheduler::Id View::after(double seconds, std::function<void()> call)
{
    return stage::App::get().scheduler().once(seconds, std::move(call), this);
}

void Window::close() { SceneManager::removeUI(*this); }
