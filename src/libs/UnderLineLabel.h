#pragma once
#include <functional>

#include "stage/draw/label.h"
#include "stage/widgets/widget.h"

/// An underlined text that can be clicked, inside a rich text. The window hands it every phase of the rich text's touches.
class UnderLineLabel : public stage::Widget {
public:
    UnderLineLabel();
    void setString(const std::string& text, double size = 18);
    void setLinkColor(stage::Color color);
    void setOnClick(std::function<void()> click) { click_ = std::move(click); }
    void onTouchEvent(stage::Phase phase, const stage::Touch& touch);

protected:
    void draw(stage::Canvas& canvas, const stage::Brush& brush) override;

private:
    void show(bool light);

    std::shared_ptr<stage::Label> label_;
    stage::Color color_{0, 0, 255}, shown_;
    bool pressed_ = false;
    std::function<void()> click_;
};
