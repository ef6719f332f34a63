// A panel of a layout.
#pragma once
#include <optional>

#include "stage/widgets/image.h"

namespace stage {

/// Holds other widgets, with or without a picture behind them. Anchored at its lower left corner.
class Panel : public Image {
public:
    explicit Panel(Size size = {});

    void setColor(Color color, int alpha = 255);

    enum class Line { None, Row, Column, RowInRow };
    /// Keeps its visible children in a line, centred across it, with a gap between, and packed as the layout says. `None` leaves each
    /// where it is. A row in a row is always as long as what stands in it.
    void setLine(Line line, double gap);
    void setLine(Line line) { setLine(line, gap_); }  // with the gap of the layout
    /// As long as its line.
    void fitLine();

protected:
    std::shared_ptr<Widget> twin() const override;
    void imprintPanel(Panel& fresh) const;
    void draw(Canvas& canvas, const Brush& brush) override;
    void arrange() override;

    double gap_ = 0;
    double pack_ = 0;  // the share of the room left over that lies before the first one

private:
    friend class Builder;
    std::optional<Color> color_;
    int alpha_ = 255;
    Line line_ = Line::None;
};

/// The room that the visible children take in a line.
Size lineSize(const Node& home, bool sideways, double gap);
/// Lines them up from the top down, or from left to right, centred across this room.
void lineUp(const Node& home, bool sideways, double gap, Size room, double pack = 0);

}  // namespace stage
