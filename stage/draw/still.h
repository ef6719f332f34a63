// Pictures that never move, drawn as one.
#pragma once
#include "stage/draw/picture.h"
#include "stage/node.h"

namespace stage {

/// Shows a tree of nodes, which is drawn anew only when the display has changed. It fills the scene, and the tree has the scene's points.
class Still : public Node {
public:
    explicit Still(std::shared_ptr<Node> content) : content_(std::move(content)) {}

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    std::shared_ptr<Node> content_;
    PictureRef picture_;
    Size output_;
};

}  // namespace stage
