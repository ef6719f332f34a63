#include "stage/widgets/text.h"

#include <algorithm>
#include <cmath>

namespace stage {

Text::Text(const std::string& text, const TextStyle& style)
{
    setUsualAnchor({0.5, 0.5});
    words_.lines = 0;
    words_.label.setStyle(style);
    setText(text);
}

void Text::setText(const std::string& text)
{
    words_.label.setText(text);
    fit();
}

void Text::setColor(Color color) { words_.label.setColor(color); }

void Text::setStyle(const TextStyle& style)
{
    words_.label.setStyle(style);
    fit();
}

void Text::setAlign(Align align, Rise rise)
{
    words_.align = align, words_.rise = rise;
    words_.label.setAlign(align, rise);
}

void Text::setSize(Size box)
{
    box_ = box;
    words_.fit(box_);
    fit();
}

/// Whatever the box leaves open follows the words.
void Text::fit()
{
    const Size needed = words_.label.size();
    const double width = box_.width > 0 ? box_.width : needed.width;
    const Size size{words_.close ? std::min(width, std::ceil(textWidth())) : width, box_.height > 0 ? box_.height : needed.height};
    words_.label.setPosition(size.width / 2, size.height / 2);
    Node::setSize(size);
}

std::shared_ptr<Widget> Text::twin() const
{
    const auto fresh = like(std::make_shared<Text>(std::string(), style()));
    fresh->words_.lines = words_.lines;
    fresh->words_.pad = words_.pad;
    fresh->words_.close = words_.close;
    fresh->setAlign(words_.align, words_.rise);
    fresh->setSize(box_);
    fresh->setText(text());
    return fresh;
}

void Text::draw(Canvas& canvas, const Brush& brush)
{
    Brush own = brush;
    own.grey |= !bright();
    words_.label.paint(canvas, own);
}

}  // namespace stage
