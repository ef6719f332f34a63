#include "stage/draw/veil.h"

namespace stage {
namespace {

void mix(std::size_t& sum, double value) { sum = sum * 1099511628211u + std::hash<double>()(value); }

/// Changes with the outline of a node and what hangs below it.
void mixLook(std::size_t& sum, const Node& node)
{
    if (!node.visible()) return mix(sum, -1);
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
    picture_ = nullptr;
}

void Veil::cut(Canvas& canvas, Node& hole)
{
    const Transform place = hole.parent() ? hole.parent()->placeInScene() : placeInScene();
    std::size_t look = 0;
    for (const double value : {place.a, place.b, place.c, place.d, place.tx, place.ty}) mix(look, value);
    mixLook(look, hole);
    if (picture_ && look == seen_ && output_ == canvas.output()) return;
    seen_ = look, output_ = canvas.output();

    Pixels veil = canvas.apart(place, [&] { drawTree(canvas, hole); });
    for (std::uint32_t& pixel : veil.data) {
        // Whatever is more than a breath counts as drawn; in between the rim stays soft.
        const unsigned alpha = unsigned(alpha_) * (255 - std::min(255u, (pixel >> 24) * 8)) / 255;
        const auto part = [&](unsigned value) { return value * alpha / 255; };
        pixel = alpha << 24 | part(color_.r) << 16 | part(color_.g) << 8 | part(color_.b);
    }
    const Rect whole = canvas.outputInScene();
    picture_ = std::make_shared<const Picture>(std::make_shared<const Pixels>(std::move(veil)), Size{whole.width, whole.height});
}

void Veil::draw(Canvas& canvas, const Brush& brush)
{
    Brush flat = brush;
    flat.place = {};
    const Rect whole = canvas.outputInScene();
    if (const auto hole = hole_.lock()) {
        cut(canvas, *hole);
        canvas.picture(*picture_, {0, 0, whole.width, whole.height}, whole, flat);
    } else {
        flat.opacity *= alpha_ / 255.0;
        canvas.fill(whole, color_, flat);
    }
}

}  // namespace stage
