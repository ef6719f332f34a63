// What scrolls: the common base of scroll, list, page and table views.
#pragma once
#include "stage/widgets/image.h"
#include "stage/widgets/scroll_motion.h"

namespace stage {

/// Scrolling, and both ends of it. RestedAtEnd: a scroll by finger has ended there, whether anything bounced or not.
enum class ScrollEvent { Scrolling, ReachedStart, ReachedEnd, RestedAtEnd };

/// Scrolls downward, or sideways to the right. The start is the top, or the left end. Content that fits does not scroll.
class ScrollArea : public Panel, public Scroller {
public:
    ScrollArea();

    void setSideways(bool sideways);
    bool sideways() const { return sideways_; }
    void setDraggable(bool draggable) { draggable_ = draggable; }  // by finger; the code may scroll in any case
    void setBounce(bool bounce) { motion_.bounce = bounce; }

    // All of these count rows that were added in the same call.
    double range();    // points that it can scroll
    double percent();  // 0 to 100
    void jumpTo(double percent);
    void jumpToStart() { jumpTo(0); }
    void jumpToEnd() { jumpTo(100); }
    void scrollTo(double percent, double seconds);
    /// Once, when a scroll that the code started has ended.
    void onArrived(std::function<void()> handler) { onArrived_ = std::move(handler); }
    void onScroll(std::function<void(ScrollEvent)> handler) { onScroll_ = std::move(handler); }

    /// The inner area, which holds the children.
    Widget& content() override { return *inner_; }
    void setSize(Size size) override;

    bool wantsTouch(const Touch& touch) override;
    TouchListener& scrolling() override { return *drag_; }

protected:
    /// Lays out the content and gives its size.
    virtual Size layOut() = 0;
    /// After every movement.
    virtual void moved() {}
    /// Where a finger's scroll comes to rest, if not by its swing alone.
    virtual std::optional<double> stop(double /*at*/, double /*speed*/) { return std::nullopt; }
    virtual void rested() {}
    void arrange() override;
    void onEnter() override;
    void imprintArea(ScrollArea& fresh) const;

    double along(Vec2 way) const { return sideways_ ? -way.x : way.y; }
    double extent() const { return sideways_ ? size().width : size().height; }
    ScrollMotion& motion() { return motion_; }

private:
    void step(double seconds);
    void place();
    void report(ScrollEvent event);
    void reportEnds();

    std::shared_ptr<Widget> inner_;
    std::shared_ptr<Node> catcher_;  // lies over the content, and stops it under a new finger
    std::shared_ptr<TouchListener> drag_;
    ScrollMotion motion_;
    bool sideways_ = false, draggable_ = true, stepping_ = false;
    double shown_ = 0, grip_ = 0;  // where it was last drawn; where the finger was
    std::optional<ScrollEvent> reported_;
    std::function<void()> onArrived_;
    std::function<void(ScrollEvent)> onScroll_;
};

}  // namespace stage
