// Layers that follow a scrolling area at speeds of their own.
#pragma once
#include <vector>

#include "stage/node.h"

namespace stage {

/// Lies in the content of a scrolling area. When that moves by d, a layer moves by its ratio of d on the screen.
class Parallax : public Node {
public:
    void addLayer(const std::shared_ptr<Node>& node, int z, Vec2 ratio, Vec2 offset);

protected:
    void arrange() override;

private:
    struct Layer {
        Weak<Node> node;
        Vec2 ratio, offset;
    };
    std::vector<Layer> layers_;
};

}  // namespace stage
