#include "modules/pve/view/ArrowLine.h"

#include "stage/app.h"
#include "stage/widgets/find.h"
#include "utils/twoPointToDegree.h"

namespace {

constexpr double roomAtPoints = 60;
constexpr double stepSeconds = 0.15;

}  // namespace

ArrowLine::ArrowLine(const stage::Widget& arrow, stage::Vec2 from, stage::Vec2 to)
{
    setPosition((from + to) * 0.5);
    setRotation(-twoPointToDegree(from, to));
    const double width = arrow.size().width;
    const int count = std::max(0, int(((to - from).length() - roomAtPoints) / width));
    for (int i = 0; i < count; ++i) {
        const auto& each = arrows_.emplace_back(addChild(stage::copy(arrow)));
        each->setPosition((i - (count - 1) / 2.0) * width, 0);
        each->setVisible(true);
        lit_ = std::size_t(i);
        light(false);
    }
}

void ArrowLine::setActive()
{
    if (arrows_.empty()) return;
    stage::App::get().scheduler().every(
        stepSeconds,
        [this] {
            light(false);
            lit_ = (lit_ + 1) % arrows_.size();
            light(true);
        },
        this);
}

void ArrowLine::light(bool on) { stage::find(*arrows_[lit_], "judianjiantou02").setVisible(on); }
