#include "scenes/SceneManager.h"

#include <algorithm>
#include <fmt/format.h>

#include "game/base/GameScreen.h"
#include "scenes/CoversView.h"
#include "scenes/View.h"
#include "stage/app.h"
#include "stage/draw/pictures.h"
#include "stage/log.h"
#include "stage/puppets/figures.h"
#include "utils/CommonUtils.h"

namespace {

/// What has just closed holds its pictures to the end of a frame: of the one that comes, when a tap between two frames has closed it.
void dropPictures()
{
    stage::App& app = stage::App::get();
    const auto drop = [&app] {
        app.pictures().dropUnusedSheets();
        app.pictures().dropUnused();
    };
    app.scheduler().once(0, [&app, drop] { app.scheduler().once(0, drop); });
}

/// Part of each window, and so hears of its end, however that comes.
class Watch : public stage::Node {
public:
    explicit Watch(std::function<void()> closed) : closed_(std::move(closed)) {}

private:
    void onDispose() override { closed_(); }

    const std::function<void()> closed_;
};

/// With every window that comes or goes it may have changed.
void drawBelow(const std::vector<stage::Weak<View>>& windows)
{
    MainScene::pauseView(!windows.empty() && dynamic_cast<const PausesBelow*>(SceneManager::getCurrentScene()));
    const bool covered = std::ranges::any_of(windows, [](const auto& each) { return dynamic_cast<const CoversView*>(each.lock().get()); });
    MainScene::getSceneLayer().setOpacity(covered ? 0 : 255);
    const stage::Node* darkened = nullptr;  // the layer, below such a window
    for (auto each = windows.rbegin(); each != windows.rend(); ++each) {
        const auto window = each->lock();
        if (!window) continue;
        window->setOpacity(darkened && window->parent() == darkened ? 0 : 255);
        if (dynamic_cast<const CoversWindows*>(window.get())) darkened = window->parent();
    }
}

}  // namespace

void SceneManager::replaceView(std::shared_ptr<View> view)
{
    if (const auto old = view_.lock()) old->dispose();
    view_ = view;
    drawBelow(windows_);
}

void SceneManager::showScene(std::shared_ptr<View> view)
{
    SceneManager& manager = getInstance();
    removeAllUI();
    manager.replaceView(view);
    MainScene::getSceneLayer().addChild(view);
    dropPictures();
    if (!manager.loadFinish_) return;
    for (const Waiting& each : std::exchange(manager.waiting_, {})) {
        each.window->setVisible(true);
        manager.place(each.window, each.layer);
        ++manager.uiCount_;
    }
}

void SceneManager::showUiScene(std::shared_ptr<View> view)
{
    getInstance().replaceView(view);
    view->setPosition(GameScreen::centre());
    MainScene::getSceneLayer().addChild(view);
}

void SceneManager::place(const std::shared_ptr<View>& window, MainScene::Layer layer)
{
    MainScene::setMaskLayerVisible(true);
    // The mask darkens the view; a window over another one brings its own veil.
    if (auto* veil = stage::seek<stage::Widget>(*window, "veil"); veil && !windows_.empty()) veil->setVisible(true);
    windows_.emplace_back(window);
    MainScene::getLayerByType(layer).addChild(window);
    drawBelow(windows_);
}

void SceneManager::addUI(std::shared_ptr<View> window, MainScene::Layer layer)
{
    SceneManager& manager = getInstance();
    if (!window || !manager.view_) return;
    stage::log(fmt::format("uiCount: {}", ++manager.uiCount_));
    window->setPosition(GameScreen::centre());
    window->addChild(std::make_shared<Watch>([&manager, ended = window.get()] {
        const auto closed = std::erase_if(manager.windows_, [](const auto& each) { return !each; }) +
            std::erase_if(manager.waiting_, [&](const Waiting& each) { return each.window.get() == ended; });
        if (closed == 0) return;  // with all others
        manager.uiCount_ = std::max(0, manager.uiCount_ - int(closed));
        if (manager.uiCount_ == 0) MainScene::setMaskLayerVisible(false);
        drawBelow(manager.windows_);
        if (manager.loadFinish_) stage::App::get().figures().dropAll();  // otherwise a view under way has loaded some that it does not show yet
        dropPictures();
    }));
    if (manager.loadFinish_) return manager.place(window, layer);
    window->setVisible(false);
    manager.waiting_.push_back({std::move(window), layer});
}

void SceneManager::removeUI(View& window)
{
    window.setVisible(false);
    window.dispose();
}

void SceneManager::removeAllUI()
{
    SceneManager& manager = getInstance();
    for (const auto& each : std::exchange(manager.windows_, {})) {
        const auto window = each.lock();
        if (!window) continue;
        if (window->parent() == &MainScene::getSysMsgLayer()) manager.windows_.push_back(each);
        else window->dispose();
    }
    manager.uiCount_ = int(manager.windows_.size());
    MainScene::setMaskLayerVisible(manager.uiCount_ > 0);
    drawBelow(manager.windows_);
    CommonUtils::logMemory();
}

void SceneManager::clear()
{
    for (const Waiting& each : std::exchange(getInstance().waiting_, {})) each.window->dispose();
    for (const auto& each : std::vector(MainScene::getSysMsgLayer().children()))
        if (each->visible()) each->dispose();
    removeAllUI();
}

View* SceneManager::getUIByName(std::string_view cname)
{
    const auto& windows = getInstance().windows_;
    for (auto each = windows.rbegin(); each != windows.rend(); ++each)
        if (const auto window = each->lock(); window && window->cname() == cname) return window.get();
    return nullptr;
}

View* SceneManager::getCurrentScene() { return getInstance().view_.lock().get(); }

std::string SceneManager::getCurrentSceneName()
{
    const View* view = getCurrentScene();
    return view ? view->cname() : " ";
}

bool SceneManager::isSceneExitsByName(std::string_view nodeName) { return MainScene::getSceneLayer().childByName(nodeName) != nullptr; }
