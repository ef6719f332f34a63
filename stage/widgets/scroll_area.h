// What scrolls: the common base of scroll, list, page and table views.
#pragma once
#include "stage/widgets/panel.h"
#include "stage/widgets/scroll_motion.h"

namespace stage {

class ScrollEnds;

/// The start is the top, or the left end. RestedAtEnd: a scroll by finger is over and ended there, whether anything bounced or not.
enum class ScrollEvent { Scrolling, ReachedStart, ReachedEnd, RestedAtEnd };

/// Scrolls downward, or sideways to the right. Content that fits does not scroll.
class ScrollArea : public Panel, public Scroller {
public:
    ScrollArea();

    void setSideways(bool sideways);
    bool sideways() const { return sideways_; }
    void setDraggable(bool draggable) { draggable_ = draggable; }  // by finger; the code may scroll in any case
    void setBounce(bool bounce) { motion_.bounce = bounce; }
    void setArrow(bool arrow) { arrow_ = arrow; }  // on its edge, where it goes on

    // All of these count what was added in the same call.
    double range();    // points that it can scroll
    double percent();  // 0 to 100
    void jumpTo(double percent);
    void jumpToStart() { jumpTo(0); }
    void jumpToEnd() { jumpTo(100); }
    void scrollTo(double percent, double seconds);  // at even speed

    /// Once, when a scroll that the code started is over.
    void onArrived(std::function<void()> handler) { onArrived_ = std::move(handler); }
    void onScroll(std::function<void(ScrollEvent)> handler) { onScroll_ = std::move(handler); }
    /// When a touch begins on it or on anything inside: `setDraggable` counts for that touch already.
    void onReached(std::function<void()> handler) { onReached_ = std::move(handler); }

    /// The inner area, which holds the children.
    Widget& content() override { return *inner_; }
    void setSize(Size size) override;

    bool wantsTouch(const Touch& touch) override;
    TouchListener& scrolling() override { return *drag_; }
    bool roll(double way) override;

protected:
    /// Lays out the content and gives its size.
    virtual Size layOut() = 0;
    /// The content has another place.
    virtual void moved() {}
    /// A finger has let go.
    virtual void letGo() {}
    virtual bool goesOn() const { return true; }  // one thing after the other, of which the last may be seen in part
    virtual void rested() {}

    void arrange() override;
    void reached(const Touch& touch) override;
    void onEnter() override;
    void drawOverEdge(Canvas& canvas, const Brush& brush) override;
    void imprintArea(ScrollArea& fresh) const;
    double extent() const { return sideways_ ? size().width : size().height; }
    ScrollMotion& motion() { return motion_; }
    /// Moves the content to where the motion has it.
    void place();

private:
    double along(const Touch& touch) const;
    void catchTouches();
    void step(double seconds);
    void tell(ScrollEvent event);
    void tellEnds(double way);

    std::shared_ptr<Widget> inner_;
    std::shared_ptr<ScrollEnds> cover_;  // over the content, also for touches that stop a swing
    std::shared_ptr<TouchListener> drag_;
    ScrollMotion motion_;
    bool sideways_ = false, draggable_ = true, arrow_ = true, stepping_ = false, awaited_ = false, letGo_ = false;
    int finger_ = 0;
    double grip_ = 0, shown_ = 0;
    ScrollEvent lastEnd_ = ScrollEvent::Scrolling;  // reported once until it has left there
    std::function<void()> onArrived_, onReached_;
    std::function<void(ScrollEvent)> onScroll_;
};

}  // namespace stage
