#pragma once
#include <memory>
#include <optional>
#include <string>

#include "libs/Singleton.h"
#include "stage/draw/veil.h"
#include "stage/puppets/figure.h"
#include "stage/scheduler.h"
#include "stage/touch.h"

/// The veil that lets the player touch only what the guide points at, and the finger that points.
class GuideMaskLayer : public Singleton<GuideMaskLayer> {
public:
    static constexpr auto MASK_TYPE_NO_MASK = "NO_MASK", MASK_TYPE_WINDOW_MASK = "WINDOW_MASK", MASK_TYPE_WIDGET_MASK = "WIDGET_MASK";

    ~GuideMaskLayer();

    /// It points at something now: lists stand still, and nothing else takes a touch.
    bool guiding() const { return pointing_ || closing_; }
    /// There; nothing while it does not point.
    std::optional<stage::Rect> pointedAt() const;

    /// It is there, and no other window lies over it: what comes up there, such as a new level, is for the player to close first.
    static bool reachable(const stage::Node* target);

    /// The finger keeps to the middle of the target, wherever that moves. While the target cannot be reached the player is free. The mask says
    /// what stays bright: the window, everything, or a round spot.
    void guideToWidget(stage::Node& target, stage::Node* window, const std::string& maskType);
    /// Nothing takes a touch until the guide points, or waits.
    void holdTouches();
    void wait();
    /// The lesson is over. Whatever hears of the last tap still finds it guiding.
    void guideCompleted();

    /// A guided widget was released; chapters and sections have a window only. The guide goes on if it waits for that one.
    void guideClickSucces(std::optional<int> windowId = {}, std::optional<int> widgetId = {});

private:
    void build();
    void follow();
    bool touched(const stage::Touch& touch);
    void released(const stage::Touch& touch);

    std::shared_ptr<stage::Node> filter_, ring_;  // who sees every touch; the round spot
    std::shared_ptr<stage::Veil> veil_;
    std::shared_ptr<stage::Figure> finger_;
    std::shared_ptr<stage::TouchListener> touches_;
    stage::Weak<stage::Node> target_;
    bool pointing_ = false, holding_ = false, closing_ = false;
    int count_ = 0;  // of what it has pointed at
    int slips_ = 0;  // off the present target
    stage::Lifetime life_;
};
