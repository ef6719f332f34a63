// A veil over the whole scene with a hole in it.
#pragma once
#include "stage/draw/picture.h"
#include "stage/node.h"

namespace stage {

/// Covers the scene except where another node draws anything at all. That node may itself be on the stage; one without a parent is placed as
/// if it were a child of the veil.
class Veil : public Node {
public:
    Veil(Color color, int alpha) : color_(color), alpha_(alpha) {}
    void setHole(const std::shared_ptr<Node>& hole);  // it is not held; none covers everything

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    void cut(Canvas& canvas, Node& hole);

    Color color_;
    int alpha_;
    Weak<Node> hole_;
    PictureRef picture_;    // of the part in which the hole lies
    Rect part_;             // of the scene
    std::size_t seen_ = 0;  // how the hole looked when it was cut
    Size output_;
};

}  // namespace stage
