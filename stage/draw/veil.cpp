/*
 * Lays a colour over the scene and spares the shape that another node draws. At each drawing a sum
 * over the node's placement and outline is compared with the last one. If that or the output has
 * changed, the node is drawn apart and its alpha turned round into a picture no larger than what
 * it covers. This picture and up to four plain boxes around it make up the veil; without a hole a
 * single box does.
 */
#include "stage/draw/veil.h"

#include <algorithm>

namespace stage {
namespace {

void mix(std::size_t& sum, double value) { sum = sum * 1099511628211u + std::hash<double>()(value); }

/// Changes with the outline of a node and what hangs below it.
void mixLook(std::size_t& sum, const Node& node)
{
    // What changes below a hidden node does not alter the sum.
    if (!node.visible()) return mix(sum, -1);
    // Opacity counts only as some or none, so a fade does not cut the hole anew at each step.
    const Transform place = node.placeInParent();
    for (const double value :
        {place.a, place.b, place.c, place.d, place.tx, place.ty, node.size().width, node.size().height, double(node.opacity() > 0)})
        mix(sum, value);
    for (const auto& child : node.children()) mixLook(sum, *child);
}

}  // namespace

void Veil::setHole(const std::shared_ptr<Node>& hole)
{
    hole_ = hole;
    // Another node could have the same sum as the last one, so the old picture must go.
    picture_ = nullptr;
}

void Veil::cut(Canvas& canvas, Node& hole)
{
    const Transform place = hole.parent() ? hole.parent()->placeInScene() : placeInScene();
    // The parent's place goes in too, as the hole also moves when something above it does.
    std::size_t look = 0;
    for (const double value : {place.a, place.b, place.c, place.d, place.tx, place.ty}) mix(look, value);
    mixLook(look, hole);
    if (picture_ && look == seen_ && output_ == canvas.output()) return;
    seen_ = look, output_ = canvas.output();

    const Pixels seen = canvas.apart(place, [&] { drawTree(canvas, hole); });
    // Starts inside out, so the first drawn pixel sets all four sides; `right` and `bottom` are
    // one past the last.
    int left = seen.width, right = 0, top = seen.height, bottom = 0;
    for (int y = 0; y < seen.height; ++y)
        for (int x = 0; x < seen.width; ++x)
            if (seen.row(y)[x] >> 24) left = std::min(left, x), right = std::max(right, x + 1), top = std::min(top, y), bottom = y + 1;
    if (right == 0) left = top = 0, right = bottom = 1;  // it draws nothing

    // With the veil's alpha at 255, a seen alpha of 16 counts as 128 and leaves 127; from 32 on
    // nothing of the veil is left.
    Pixels veil(right - left, bottom - top);
    for (int y = 0; y < veil.height; ++y)
        for (int x = 0; x < veil.width; ++x) {
            // Whatever is more than a breath counts as drawn; in between the rim stays soft.
            const unsigned alpha = unsigned(alpha_) * (255 - std::min(255u, (seen.row(top + y)[left + x] >> 24) * 8)) / 255;
            const auto part = [&](unsigned value) { return value * alpha / 255; };
            veil.row(y)[x] = alpha << 24 | part(color_.r) << 16 | part(color_.g) << 8 | part(color_.b);
        }
    const Rect whole = canvas.outputInScene();
    const double pixel = whole.width / seen.width;
    // Rows count down and the scene counts up: at 0.5 points a pixel and a top of 600, a `bottom`
    // of 200 puts the lower side at 500.
    part_ = {whole.x + left * pixel, whole.top() - bottom * pixel, veil.width * pixel, veil.height * pixel};
    picture_ = std::make_shared<const Picture>(std::make_shared<const Pixels>(std::move(veil)), Size{part_.width, part_.height});
}

void Veil::draw(Canvas& canvas, const Brush& brush)
{
    Brush flat = brush;
    // All rectangles here are in the scene's points, so the veil's own place must not move them.
    flat.place = {};
    const Rect whole = canvas.outputInScene();
    const auto hole = hole_.lock();
    if (hole) {
        cut(canvas, *hole);
        canvas.picture(*picture_, {0, 0, part_.width, part_.height}, part_, flat);
    }
    // Comes after the picture, whose pixels hold this alpha already.
    flat.opacity *= alpha_ / 255.0;
    if (!hole) return canvas.fill(whole, color_, flat);
    // The boxes above and below take the full width, those at the sides just the height of the
    // part: an overlap would be veiled twice.
    for (const Rect& beside :
        {Rect{whole.x, part_.top(), whole.width, whole.top() - part_.top()}, Rect{whole.x, whole.y, whole.width, part_.y - whole.y},
            Rect{whole.x, part_.y, part_.x - whole.x, part_.height}, Rect{part_.right(), part_.y, whole.right() - part_.right(), part_.height}})
        if (beside.width > 0.01 && beside.height > 0.01) canvas.fill(beside, color_, flat);
}

}  // namespace stage
