#include "stage/draw/still.h"

namespace stage {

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

}  // namespace stage
