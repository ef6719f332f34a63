#include "scenes/View.h"

#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "game/services/service_notify_listeners.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerManager.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "net/kt9/ServiceManager.h"
#include "scenes/SceneManager.h"
#include "stage/layout/layouts.h"

void View::loadLayout(const std::string& path)
{
    layout_ = stage::App::get().layouts().load(path);
    if (!layout_) throw std::runtime_error("no layout " + path);
    layout_->setAnchor({0.5, 0.5});
    layout_->setPosition(0, 0);
    const bool fillsScene = std::abs(layout_->size().width - GameScreen::SCENE_WIDTH) < 1;
    if (!fillsScene) layout_->setScale(GameScreen::UI_SCALE);
    addChild(layout_);
    lookIn(*layout_);
}

void ViewTools::setGauge(std::string_view bar, std::string_view text, std::int64_t value, std::int64_t limit)
{
    find<stage::ProgressBar>(bar).setPercent(limit > 0 ? 100.0 * double(value) / double(limit) : 100);
    setText(text, fmt::format("{}/{}", value, limit));
}

void ViewTools::listen(std::string stageEvent, std::function<void()> listener)
{
    stage::App::get().events().listen(
        std::move(stageEvent), [listener = std::move(listener)](const std::any&) { listener(); }, life_);
}

stage::Scheduler::Id ViewTools::every(double seconds, std::function<void()> call)
{
    return stage::App::get().scheduler().every(seconds, std::move(call), life_);
}
stage::Scheduler::Id ViewTools::after(double seconds, std::function<void()> call)
{
    return stage::App::get().scheduler().once(seconds, std::move(call), life_);
}

void ViewTools::whenOutdated(std::function<void()> load)
{
    listen(NetStateModel::RECONNECT_SUC_EVENT, load);
    listen(PlayerManager::getInstance(), PlayerManager::PLAYER_VIP_LV_UPDATE, load);
    listen(newDay, load);
}

void Window::close() { SceneManager::removeUI(*this); }

void Window::closeIfCut(const protocol::AppException* error)
{
    ErrorMessageManager::showError(error);
    if (!ServiceManager::getInstance().connected()) close();
}
