#include "stage/draw/label.h"

#include "stage/app.h"

namespace stage {

Label::Label(std::string text, TextStyle style) : text_(std::move(text)), style_(std::move(style))
{
    setUsualAnchor({0.5, 0.5});
    fit();
}

void Label::setText(std::string text)
{
    if (text == text_) return;
    text_ = std::move(text);
    fit();
}

void Label::setStyle(TextStyle style)
{
    if (style == style_) return;
    style_ = std::move(style);
    fit();
}

void Label::setFontSize(double size)
{
    TextStyle style = style_;
    style.size = size;
    setStyle(std::move(style));
}

void Label::setColor(Color color)
{
    TextStyle style = style_;
    style.fill = color, style.lower = {};
    setStyle(std::move(style));
}

void Label::setEdge(Color color, double width, int alpha)
{
    TextStyle style = style_;
    style.edge = color, style.edgeWidth = width, style.edgeAlpha = alpha;
    setStyle(std::move(style));
}

void Label::setBox(Size box, int lines)
{
    if (box == box_ && lines == boxLines_) return;
    box_ = box, boxLines_ = lines;
    fit();
}

void Label::setAlign(Align align, Rise rise) { align_ = align, rise_ = rise; }

void Label::fit()
{
    const Fonts& fonts = App::get().fonts();
    lines_ = box_.width > 0 ? fonts.fit(text_, style_, box_, boxLines_) : fonts.measure(text_, style_);
    drawn_.clear();
    setSize({box_.width > 0 ? box_.width : lines_.width, box_.height > 0 ? box_.height : lines_.height()});
}

Rect Label::boxOf(std::size_t line) const { return place(line, App::get().fonts().width(lines_.lines.at(line), style_.font, lines_.size)); }

Rect Label::place(std::size_t line, double width) const
{
    const double step = lineHeight(lines_.size), over = size().height - lines_.height(), room = size().width - width;
    const double top = size().height - (rise_ == Rise::Top ? 0 : rise_ == Rise::Middle ? over / 2 : over);
    return {align_ == Align::Left ? 0 : align_ == Align::Centre ? room / 2 : room, top - double(line + 1) * step, width, step};
}

void Label::draw(Canvas& canvas, const Brush& brush)
{
    if (drawn_.empty())
        for (const std::string& line : lines_.lines) drawn_.push_back(App::get().fonts().line(line, style_, lines_.size));
    for (std::size_t line = 0; line < drawn_.size(); ++line) {
        const Rect box = place(line, drawn_[line].width);
        drawn_[line].draw(canvas, {box.x, box.y + box.height / 2}, brush);
    }
}

}  // namespace stage
