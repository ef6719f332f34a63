// The ends of what scrolls.
#pragma once
#include <optional>

#include "stage/draw/picture.h"
#include "stage/node.h"

namespace stage {

/// Lies over the content. Where more follows, the content melts into the ground of its window, and a small arrow says so. Over a landscape,
/// which has no such ground, nothing is to be seen.
class ScrollEnds : public Node {
public:
    /// How far one can scroll back and on.
    void show(double before, double after, bool sideways);

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    struct End {
        PictureRef picture;
        Size size;
    };
    void melt(End& end, bool last, Color ground);

    double before_ = 0, after_ = 0;
    bool sideways_ = false, searched_ = false;
    std::optional<Color> ground_;
    End first_, last_;
};

}  // namespace stage
