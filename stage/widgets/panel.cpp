#include "stage/widgets/panel.h"

namespace stage {

namespace {

/// As its parent sees it.
Size shownSize(const Node& child) { return {child.size().width * std::abs(child.scaleX()), child.size().height * std::abs(child.scaleY())}; }

void putCorner(Node& child, Size size, Vec2 corner)
{
    const Vec2 place{corner.x + child.anchor().x * size.width, corner.y + child.anchor().y * size.height};
    if (place != child.position()) child.setPosition(place);
}

}  // namespace

Size lineSize(const Node& home, bool sideways, double gap)
{
    double length = 0, across = 0;
    for (const auto& child : home.children()) {
        if (!child->visible()) continue;
        const Size size = shownSize(*child);
        length += (length > 0 ? gap : 0) + (sideways ? size.width : size.height);
        across = std::max(across, sideways ? size.height : size.width);
    }
    return sideways ? Size{length, across} : Size{across, length};
}

void lineUp(const Node& home, bool sideways, double gap, Size room, double pack)
{
    const Size needed = lineSize(home, sideways, gap);
    double at = sideways ? pack * (room.width - needed.width) : room.height - pack * (room.height - needed.height);
    for (const auto& child : home.children()) {
        if (!child->visible()) continue;
        const Size size = shownSize(*child);
        if (!sideways) at -= size.height;
        putCorner(*child, size, sideways ? Vec2{at, (room.height - size.height) / 2} : Vec2{(room.width - size.width) / 2, at});
        at += sideways ? size.width + gap : -gap;
    }
}

Panel::Panel(Size size)
{
    setUsualAnchor({0, 0});
    setSize(size);
}

void Panel::setColor(Color color, int alpha)
{
    color_ = color;
    alpha_ = alpha;
}

void Panel::setLine(Line line, double gap)
{
    line_ = line;
    gap_ = gap;
    arrange();
}

void Panel::fitLine()
{
    const bool row = line_ != Line::Column;
    const Size needed = lineSize(*this, row, gap_);
    setSize(row ? Size{needed.width, size().height} : Size{size().width, needed.height});
}

void Panel::arrange()
{
    if (line_ == Line::None) return;
    for (const auto& child : children())
        if (auto* row = dynamic_cast<Panel*>(child.get()); row && row->line_ == Line::RowInRow) row->arrange(), row->fitLine();
    lineUp(*this, line_ != Line::Column, gap_, size(), pack_);
}

std::shared_ptr<Widget> Panel::twin() const
{
    const auto fresh = like(std::make_shared<Panel>());
    imprintPanel(*fresh);
    return fresh;
}

void Panel::imprintPanel(Panel& fresh) const
{
    imprintLook(fresh);
    fresh.color_ = color_, fresh.alpha_ = alpha_;
    fresh.line_ = line_, fresh.gap_ = gap_, fresh.pack_ = pack_;
}

void Panel::draw(Canvas& canvas, const Brush& brush)
{
    if (color_) {
        Brush veil = brush;
        veil.opacity *= alpha_ / 255.0;
        canvas.fill({0, 0, size().width, size().height}, *color_, veil);
    }
    Image::draw(canvas, brush);
}

}  // namespace stage
