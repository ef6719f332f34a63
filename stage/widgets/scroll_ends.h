// The ends of what scrolls.
#pragma once
#include <optional>

#include "stage/draw/picture.h"
#include "stage/widgets/image.h"

namespace stage {

/// Lies over the content. Where more follows, a small arrow says so, and what is cut there melts into the ground of its window. Over a
/// landscape, which has no such ground, nothing melts.
class ScrollEnds : public Node {
public:
    explicit ScrollEnds(const Node& content) : content_(content) {}

    /// What lies across an edge: how much of it is seen, and how long it is.
    struct Across {
        double seen = 0, length = 0;
    };

    /// How far one can scroll back and on.
    void show(double before, double after, bool sideways);
    /// Sits on the edge itself, so that it covers nothing of the last row, unless what lies around has no room for it.
    void drawArrow(Canvas& canvas, const Brush& brush);

protected:
    void draw(Canvas& canvas, const Brush& brush) override;

private:
    struct End {
        PictureRef picture;
        Size size;
    };
    /// What lies below it: its colours, and from where to where it reaches, in points below the upper edge of this.
    struct Sheet {
        Ground colors;
        double top, foot;
    };
    std::optional<Sheet> sheetBelow() const;
    void drawArrow(Canvas& canvas, const Brush& brush, bool last);
    void melt(End& end, bool last, bool wholly);
    Across cut(bool last) const;

    const Node& content_;
    double before_ = 0, after_ = 0;
    bool sideways_ = false, searched_ = false;
    std::optional<Sheet> sheet_;
    End ends_[2][2];  // the first and the last; what melts into the ground, and what hides in it
    PictureRef arrows_[2];
};

}  // namespace stage
