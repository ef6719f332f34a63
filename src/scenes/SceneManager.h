// Which view the player is in, and which windows stand open above it.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "libs/Singleton.h"
#include "scenes/MainScene.h"
#include "stage/node.h"

class View;

class SceneManager : public Singleton<SceneManager> {
public:
    enum class sceneType { BATTLE_SCENE, MAINCITY_SCENE };

    /// Closes all windows, then replaces the current view. Windows that were opened during the change appear now,
    /// unless the new view is itself only a loading screen.
    static void showScene(std::shared_ptr<View> view);
    /// Replaces the current view and keeps the open windows.
    static void showUiScene(std::shared_ptr<View> view);
    static void replaceUiScene(std::shared_ptr<View> view) { showUiScene(std::move(view)); }

    static void addUI(std::shared_ptr<View> window, MainScene::Layer layer = MainScene::Layer::UI_LAYER);
    static void removeUI(View& window);
    /// What is asked on the layer of system messages stays until it has been answered.
    static void removeAllUI();
    /// For whoever leaves the game: nothing stays, nor comes up with the next view. What is hidden on the layer of system messages waits for him.
    static void clear();

    /// The latest open window of that class, or nothing.
    static View* getUIByName(std::string_view cname);
    static View* getCurrentScene();
    static std::string getCurrentSceneName();  // " " without a view
    static void setCurrentSceneType(std::optional<sceneType> type) { getInstance().type_ = type; }
    static std::optional<sceneType> getCurrentSceneType() { return getInstance().type_; }
    static bool isSceneExitsByName(std::string_view nodeName);

    /// False while one view gives way to the next: windows opened meanwhile wait for it.
    static bool isLoadFinish() { return getInstance().loadFinish_; }
    static void setLoadFinish(bool finished) { getInstance().loadFinish_ = finished; }
    static int uiCount() { return getInstance().uiCount_; }

private:
    struct Waiting {
        std::shared_ptr<View> window;
        MainScene::Layer layer;
    };
    void place(const std::shared_ptr<View>& window, MainScene::Layer layer);
    void replaceView(std::shared_ptr<View> view);

    stage::Weak<View> view_;
    std::vector<stage::Weak<View>> windows_;  // in the order in which they were shown
    std::vector<Waiting> waiting_;
    std::optional<sceneType> type_;
    bool loadFinish_ = true;
    int uiCount_ = 0;
};
