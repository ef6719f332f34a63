// Words that a widget draws itself, so that they do not count among its children.
#pragma once
#include <memory>

#include "stage/draw/label.h"

namespace stage {

class PaintedLabel : public Label {
public:
    /// Placed in the widget that the brush belongs to.
    void paint(Canvas& canvas, Brush brush)
    {
        brush.place = brush.place * placeInParent();
        draw(canvas, brush);
    }
};

/// The words of a widget, in its box.
struct Words {
    PaintedLabel label;
    Align align = Align::Left;
    Rise rise = Rise::Middle;
    int lines = 1;
    bool close = false;  // the box becomes no wider than they are
    Vec2 pad;            // room between the edge and the words

    /// In this box; without a width as large as the text.
    void fit(Size box);
    std::unique_ptr<Words> copy() const;
};

}  // namespace stage
