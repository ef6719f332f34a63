// The one scene of the run. Everything that the player sees hangs in one of its layers.
#pragma once
#include <memory>
#include <string_view>

#include "stage/node.h"
#include "stage/touch.h"

class MainScene : public stage::Node {
public:
    enum class Layer { BACK_LAYER, SCENE_LAYER, UI_LAYER, GUIDE_LAYER, GUIDER_LAYER, MSG_LAYER, NOTICE_LAYER, SYSMSG_LAYER };

    MainScene();
    ~MainScene() override;

    static stage::Node& getLayerByType(Layer layer);
    static stage::Node& getBackLayer() { return getLayerByType(Layer::BACK_LAYER); }
    static stage::Node& getSceneLayer() { return getLayerByType(Layer::SCENE_LAYER); }
    static stage::Node& getUiLayer() { return getLayerByType(Layer::UI_LAYER); }
    static stage::Node& getGuideLayer() { return getLayerByType(Layer::GUIDE_LAYER); }
    static stage::Node& getGuiderLayer() { return getLayerByType(Layer::GUIDER_LAYER); }
    static stage::Node& getMsgLayer() { return getLayerByType(Layer::MSG_LAYER); }
    static stage::Node& getNoticLayer() { return getLayerByType(Layer::NOTICE_LAYER); }
    static stage::Node& getSysMsgLayer() { return getLayerByType(Layer::SYSMSG_LAYER); }

    /// The dark mask below the open windows; while it is shown the current view gets no touches.
    static void setMaskLayerVisible(bool visible = true);
    static void setSwalowTouches(bool swallow);
    /// The current view is drawn as it is now, until it goes on.
    static void pauseView(bool paused);
    /// It shows something new: also while it pauses.
    static void viewChanged();

private:
    void onEnter() override;
    void onLeave() override;

    static inline MainScene* one_ = nullptr;
    std::vector<std::shared_ptr<stage::Node>> layers_;
    std::shared_ptr<stage::ColorLayer> mask_;
    std::shared_ptr<stage::TouchListener> maskTouch_;
};
