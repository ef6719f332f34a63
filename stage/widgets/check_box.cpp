#include "stage/widgets/check_box.h"

#include "stage/app.h"
#include "stage/draw/pictures.h"
#include "stage/log.h"

namespace stage {

CheckBox::CheckBox(const std::string& empty, const std::string& ticked) : Image(empty)
{
    if (!ticked.empty()) tickedPicture_ = App::get().pictures().get(ticked);
    setTouchable(true);
}

std::shared_ptr<Widget> CheckBox::twin() const
{
    const auto fresh = like(std::make_shared<CheckBox>());
    imprintLook(*fresh);
    fresh->tickedPicture_ = tickedPicture_;
    fresh->ticked_ = ticked_;
    return fresh;
}

void CheckBox::draw(Canvas& canvas, const Brush& brush)
{
    drawPicture(canvas, ticked_ && tickedPicture_ ? tickedPicture_ : picture(), {0, 0, size().width, size().height}, brush);
    drawWords(canvas, brush);
}

void CheckBox::tapped(Widget& widget, const Touch&)
{
    if (&widget != this) return;
    ticked_ = !ticked_;
    if (onChange_) guard(std::function(onChange_), ticked_);
}

}  // namespace stage
