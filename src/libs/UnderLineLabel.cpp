#include "libs/UnderLineLabel.h"

#include <cmath>

#include "utils/TextFieldUtils.h"

UnderLineLabel::UnderLineLabel()
{
    setAnchor({0, 0});
    label_ = addChild(std::make_shared<stage::Label>());
    label_->setAnchor({0, 0});
    show(false);
}

void UnderLineLabel::setString(const std::string& text, double size)
{
    label_->setFontSize(size);
    label_->setText(text);
    setSize(label_->size());
}

void UnderLineLabel::setLinkColor(stage::Color color)
{
    color_ = color;
    show(false);
}

void UnderLineLabel::show(bool light)
{
    const auto lighter = [](std::uint8_t part) { return part == 0 ? std::uint8_t(128) : std::uint8_t(std::min(255.0, part * 1.5)); };
    shown_ = light ? stage::Color{lighter(color_.r), lighter(color_.g), color_.b} : color_;
    TextFieldUtils::setColor(*label_, shown_);
}

void UnderLineLabel::onTouchEvent(stage::Phase phase, const stage::Touch& touch)
{
    const bool near = std::abs(touch.now.x - touch.start.x) < 10 && std::abs(touch.now.y - touch.start.y) < 10;
    if (phase == stage::Phase::Began) {
        pressed_ = contains(touch.start);
        if (pressed_) show(true);
        return;
    }
    if (!pressed_ || (phase == stage::Phase::Moved && near)) return;
    pressed_ = false;
    show(false);
    const auto click = click_;
    if (phase == stage::Phase::Ended && near && click) click();
}

void UnderLineLabel::draw(stage::Canvas& canvas, const stage::Brush& brush) { canvas.segment({0, 0}, {size().width, 0}, 0.8, shown_, brush); }
