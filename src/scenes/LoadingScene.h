// The loading screen: a hero, a tip, and a runner on a bar, between one view and the next.
#pragma once
#include <functional>
#include <optional>

#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "stage/puppets/figure.h"

class LoadingScene : public View {
public:
    explicit LoadingScene(std::function<void()> ready);

    static void setTipString(const std::string& text);
    void progress(double percent);

private:
    friend struct LoadingSceneFactory;
    void prepare();
    void showTip();
    void loadPictures();
    void open();
    void onDispose() override;

    std::function<void()> ready_;
    std::shared_ptr<stage::Figure> runner_;
    int shown_ = 0;
    bool preloaded_ = false;
};

struct LoadingSceneFactory {
    /// An update can bring a layout that it can't use.
    static bool canShow();
    /// `ready` runs once the screen is up. Whoever asked for it then builds the next view behind it.
    static std::shared_ptr<LoadingScene> show(std::function<void()> ready, std::optional<SceneManager::sceneType> next = {});
    /// So many seconds later nothing is left of the view before: who builds a large one waits for that.
    static constexpr double toLetGo = 0.2;
    /// Neither the screen nor what it leads to comes any more.
    static void callOff();
    /// Moves the bar forward, never back.
    static void progress(double percent);
};
