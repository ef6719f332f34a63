#include "stage/widgets/progress_bar.h"

namespace stage {

ProgressBar::ProgressBar(const std::string& picture) : Image(picture) {}

void ProgressBar::setPercent(double percent) { percent_ = std::isfinite(percent) ? std::clamp(percent, 0.0, 100.0) : 0; }

std::shared_ptr<Widget> ProgressBar::twin() const
{
    const auto fresh = like(std::make_shared<ProgressBar>());
    imprintLook(*fresh);
    fresh->percent_ = percent_;
    return fresh;
}

/// A picture with borders keeps its round ends while it grows; any other is cut off, which also works while the bar is turned.
void ProgressBar::draw(Canvas& canvas, const Brush& brush)
{
    const double share = percent_ / 100;
    const Rect filled{0, 0, size().width * share, size().height};
    if (filled.width > 0 && picture()) {
        if (!whole()) drawPicture(canvas, picture(), filled, brush);
        else canvas.picture(*picture(), {0, 0, picture()->size().width * share, picture()->size().height}, filled, dulled(brush));
    }
    drawWords(canvas, brush);
}

Action fill(double seconds, double fromPercent, double toPercent)
{
    return over(seconds, [=](Node& node) -> std::function<void(double)> {
        auto* bar = dynamic_cast<ProgressBar*>(&node);
        return [=](double share) {
            if (bar) bar->setPercent(fromPercent + (toPercent - fromPercent) * share);
        };
    });
}

}  // namespace stage
