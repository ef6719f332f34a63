#include "stage/draw/still.h"

namespace stage {
namespace {

constexpr double widest = 4096;  // that every graphics card takes

}  // namespace

void Still::draw(Canvas& canvas, const Brush& brush)
{
    const Rect whole = canvas.outputInScene();
    if (!picture_ || output_ != canvas.output()) {
        output_ = canvas.output();
        Pixels pixels = canvas.apart({}, [&] { drawTree(canvas, *content_); });
        picture_ = std::make_shared<const Picture>(std::make_shared<const Pixels>(std::move(pixels)), Size{whole.width, whole.height});
    }
    canvas.picture(*picture_, {0, 0, whole.width, whole.height}, whole, brush);
}

Resting::Resting(Size size) : content_(addChild(std::make_shared<Node>()))
{
    setSize(size);
    content_->setSize(size);
    content_->setOpacity(0);
}

void Resting::draw(Canvas& canvas, const Brush& brush)
{
    const Size box = size();
    const double density = std::min(canvas.output().width / canvas.outputInScene().width, widest / std::max(box.width, box.height));
    if (!picture_ || density != density_) {
        density_ = density;
        const auto apart = openMemory(int(std::lround(box.width * density)), int(std::lround(box.height * density)));
        apart->begin(box);
        for (const auto& child : content_->children()) drawTree(*apart, *child);
        apart->end();
        picture_ = std::make_shared<const Picture>(std::make_shared<const Pixels>(apart->read()), box);
    }
    canvas.picture(*picture_, {0, 0, box.width, box.height}, {0, 0, box.width, box.height}, brush);
}

}  // namespace stage
