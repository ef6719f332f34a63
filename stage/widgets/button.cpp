#include "stage/widgets/button.h"

#include "stage/app.h"
#include "stage/draw/pictures.h"

namespace stage {

constexpr double pressedShare = 0.95;

Button::Button(const std::string& picture) : Image(picture) { setTouchable(true); }

void Button::setPressedPicture(const std::string& path) { pressedPicture_ = path.empty() ? nullptr : App::get().pictures().get(path); }

void Button::setBright(bool bright)
{
    Image::setBright(bright);
    for (const auto& child : children())
        if (auto* picture = dynamic_cast<Image*>(child.get())) picture->setBright(bright);
}

void Button::pressed(bool pressed)
{
    if (pressed && !rest_) {
        rest_ = {scaleX(), scaleY()};
        setScale(scaleX() * pressedShare, scaleY() * pressedShare);
    } else if (!pressed && rest_) {
        // Where an action or the window has changed the scale meanwhile, theirs counts.
        if (scaleX() == rest_->x * pressedShare && scaleY() == rest_->y * pressedShare) setScale(rest_->x, rest_->y);
        rest_.reset();
    }
}

std::shared_ptr<Widget> Button::twin() const
{
    const auto fresh = like(std::make_shared<Button>());
    imprintLook(*fresh);
    fresh->pressedPicture_ = pressedPicture_;
    fresh->main_ = main_, fresh->forCard_ = forCard_;
    if (rest_) fresh->setScale(rest_->x, rest_->y);
    return fresh;
}

void Button::draw(Canvas& canvas, const Brush& brush)
{
    drawPicture(canvas, rest_ && pressedPicture_ ? pressedPicture_ : picture(), {0, 0, size().width, size().height}, brush);
    drawWords(canvas, brush);
}

}  // namespace stage
