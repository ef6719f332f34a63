#include "stage/widgets/page_view.h"

#include "stage/log.h"

namespace stage {
namespace {

constexpr double turnSeconds = 0.3, flick = 250;  // points a second that turn a page however short the way was

}  // namespace

void PageView::add(std::shared_ptr<Widget> page)
{
    content().addChild(std::move(page));
    arrange();
}

void PageView::removeAll()
{
    for (const auto& page : std::vector(content().children())) page->dispose();
    showPage(0);
}

Size PageView::layOut()
{
    double at = 0;
    for (const auto& page : content().children()) {
        page->setAnchor({0, 0});
        page->setPosition(sideways() ? Vec2{at, 0} : Vec2{0, std::max(1, count()) * extent() - at - extent()});
        at += extent();
    }
    return sideways() ? Size{at, size().height} : Size{size().width, at};
}

void PageView::showPage(int page)
{
    page_ = limited(page);
    arrange();
    motion().put(page_ * extent());
    place();
}

void PageView::turnTo(int page)
{
    arrange();
    motion().go(limited(page) * extent(), turnSeconds);
}

bool PageView::roll(double way)
{
    if (motion().state() == ScrollMotion::State::Resting) turnTo(page_ + (way > 0 ? 1 : -1));
    return true;
}

void PageView::letGo()
{
    const double speed = motion().speed(), at = motion().at() / std::max(1.0, extent());
    const double next = speed > flick ? std::ceil(at) : speed < -flick ? std::floor(at) : std::round(at);
    motion().settle(std::clamp(limited(int(next)), page_ - 1, page_ + 1) * extent());
}

void PageView::rested()
{
    page_ = limited(int(std::lround(motion().at() / std::max(1.0, extent()))));
    if (onTurned_) guard(std::function(onTurned_), page_);
}

std::shared_ptr<Widget> PageView::twin() const
{
    const auto fresh = like(std::make_shared<PageView>());
    imprintArea(*fresh);
    return fresh;
}

}  // namespace stage
