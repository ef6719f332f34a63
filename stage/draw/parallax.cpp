#include "stage/draw/parallax.h"

#include "stage/touch.h"

namespace stage {

void Parallax::addLayer(const std::shared_ptr<Node>& node, int z, Vec2 ratio, Vec2 offset)
{
    node->setPosition(offset);
    addChild(node, z);
    layers_.push_back({node, ratio, offset});
}

void Parallax::arrange()
{
    Vec2 scrolled;
    for (const Node* each = this; each->parent(); each = each->parent())
        if (dynamic_cast<const Scroller*>(each->parent())) {
            scrolled = each->position();
            break;
        }
    for (const Layer& layer : layers_)
        if (const auto node = layer.node.lock())
            node->setPosition(layer.offset + Vec2{scrolled.x * (layer.ratio.x - 1), scrolled.y * (layer.ratio.y - 1)});
}

}  // namespace stage
