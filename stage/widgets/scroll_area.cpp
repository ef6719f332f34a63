#include "stage/widgets/scroll_area.h"

#include <limits>
#include <utility>

#include "stage/app.h"
#include "stage/log.h"
#include "stage/widgets/scroll_ends.h"

namespace stage {
namespace {

constexpr double travelToScroll = 10, speedToCatch = 60;

}  // namespace

ScrollArea::ScrollArea() : inner_(addChild(std::make_shared<Widget>())), drag_(std::make_shared<TouchListener>())
{
    setClipping(true);
    setTouchable(true);
    drag_->began = [this](const Touch& touch) {
        motion_.grab();
        finger_ = touch.id;
        grip_ = along(touch);
        lastEnd_ = ScrollEvent::Scrolling;
        return true;
    };
    drag_->moved = [this](const Touch& touch) {
        if (touch.id != finger_) return;  // the last finger on it has it
        const double now = along(touch), way = now - grip_;
        grip_ = now;
        motion_.drag(way);
        place();
        tellEnds(way);
    };
    drag_->ended = drag_->cancelled = [this](const Touch& touch) {
        if (touch.id != finger_) return;
        motion_.release();
        letGo_ = true;
    };
    catchTouches();
}

/// A finger that comes down while the content swings stops it, and presses nothing.
void ScrollArea::catchTouches()
{
    const auto catcher = std::make_shared<TouchListener>();
    catcher->widget = true;
    catcher->began = [this](const Touch& touch) {
        return draggable_ && touch.id != Touch::wheel && std::abs(motion_.speed()) > speedToCatch && drag_->began(touch);
    };
    catcher->ended = catcher->cancelled = drag_->ended;
    cover_ = addChild(std::make_shared<ScrollEnds>(*inner_), std::numeric_limits<int>::max());
    cover_->addTouchListener(catcher);
}

void ScrollArea::drawOverEdge(Canvas& canvas, const Brush& brush)
{
    if (arrow_) cover_->drawArrow(canvas, brush);
}

void ScrollArea::setSize(Size size)
{
    Panel::setSize(size);
    cover_->setSize(size);
}

void ScrollArea::setSideways(bool sideways)
{
    sideways_ = sideways;
    motion_.put(0);
    arrange();
}

double ScrollArea::along(const Touch& touch) const
{
    const Vec2 own = fromScene(touch.now);
    return sideways_ ? -own.x : own.y;
}

bool ScrollArea::wantsTouch(const Touch& touch)
{
    if (!draggable_ || !touchable() || !enabled()) return false;
    if (motion_.range() <= 0 && !onScroll_) return false;  // a list that loads its next page at the end wants to know all the same
    const Vec2 way = touch.now - touch.start;
    const double with = std::abs(sideways_ ? way.x : way.y), across = std::abs(sideways_ ? way.y : way.x);
    return with >= travelToScroll && with >= across;
}

bool ScrollArea::roll(double way)
{
    if (!draggable_ || !touchable() || !enabled() || motion_.range() <= 0) return false;
    motion_.roll(way);
    return true;
}

void ScrollArea::reached(const Touch&)
{
    if (onReached_) guard(std::function(onReached_));
}

void ScrollArea::arrange()
{
    const Size content = layOut(), own = size();
    inner_->setSize({std::max(content.width, own.width), std::max(content.height, own.height)});
    motion_.setRange(sideways_ ? content.width - own.width : content.height - own.height);
    place();
}

void ScrollArea::place()
{
    const double at = motion_.at();
    inner_->setPosition(sideways_ ? Vec2{-at, 0} : Vec2{0, size().height - inner_->size().height + at});
    if (goesOn()) cover_->show(at, motion_.range() - at, sideways_);
    moved();
}

double ScrollArea::range()
{
    arrange();
    return motion_.range();
}

double ScrollArea::percent()
{
    const double all = range();
    return all > 0 ? std::clamp(motion_.at() / all * 100, 0.0, 100.0) : 0;
}

void ScrollArea::jumpTo(double percent) { scrollTo(percent, 0), awaited_ = false; }

void ScrollArea::scrollTo(double percent, double seconds)
{
    const double share = std::isfinite(percent) ? std::clamp(percent, 0.0, 100.0) / 100 : 0;
    motion_.go(share * range(), seconds);
    awaited_ = true;
    place();
}

void ScrollArea::onEnter()
{
    if (std::exchange(stepping_, true)) return;
    App::get().addMover(
        [this](double seconds) {
            if (onStage()) step(seconds);
        },
        this);
}

void ScrollArea::step(double seconds)
{
    const std::shared_ptr<Node> held = shared_from_this();
    arrange();
    const bool resting = motion_.state() == ScrollMotion::State::Resting;
    const double before = motion_.at();
    motion_.step(seconds);
    if (std::exchange(letGo_, false) && motion_.state() == ScrollMotion::State::Swinging) letGo();
    if (motion_.at() != before) place();
    if (motion_.at() != std::exchange(shown_, motion_.at())) tell(ScrollEvent::Scrolling);
    if (motion_.state() != ScrollMotion::State::Held) tellEnds(motion_.at() - before);

    if (!resting && motion_.state() == ScrollMotion::State::Resting) {
        rested();
        if (motion_.byFinger() && motion_.atEnd()) tell(ScrollEvent::RestedAtEnd);
    }
    if (awaited_ && motion_.state() != ScrollMotion::State::Going) {
        awaited_ = false;
        if (onArrived_ && !disposed()) guard(std::function(onArrived_));
    }
}

void ScrollArea::tell(ScrollEvent event)
{
    if (onScroll_ && !disposed()) guard(std::function(onScroll_), event);
}

/// Each end is reported when it is reached, and when a finger pushes on although it is.
void ScrollArea::tellEnds(double way)
{
    if (way == 0) return;
    const bool start = way < 0 && motion_.at()<0.5, end = way> 0 && motion_.at() > motion_.range() - 0.5;
    const ScrollEvent now = start ? ScrollEvent::ReachedStart : end ? ScrollEvent::ReachedEnd : ScrollEvent::Scrolling;
    if (std::exchange(lastEnd_, now) != now && now != ScrollEvent::Scrolling) tell(now);
}

void ScrollArea::imprintArea(ScrollArea& fresh) const
{
    imprintPanel(fresh);
    fresh.setSize(size());
    fresh.setSideways(sideways_);
    fresh.draggable_ = draggable_, fresh.arrow_ = arrow_;
    fresh.motion_.bounce = motion_.bounce;
}

}  // namespace stage
