// A long table of equal cells. Only those in sight exist; they are filled again for other places, never built again.
#pragma once
#include <map>

#include "stage/widgets/scroll_area.h"

namespace stage {

/// Where a table's cells come from. Each table has a source of its own.
struct TableSource {
    std::function<int()> count;
    std::function<Size()> cellSize;                     // of every cell
    std::function<std::shared_ptr<Widget>()> make;      // a new cell, not filled yet
    std::function<void(Widget& cell, int index)> fill;  // for the place `index`, counted from 0
};

class TableView : public ScrollArea {
public:
    void setSource(TableSource source);
    /// Asks again for the number and for every cell in sight. The table stays where it is, if it can.
    void reload();

    /// Where the lower left corner of the content is. It is set exactly as given; what a finger can reach is the range.
    Vec2 offset();
    void setOffset(Vec2 offset, double seconds = 0);
    std::pair<Vec2, Vec2> offsetRange();

    /// The cells that exist now.
    void eachCell(const std::function<void(Widget& cell, int index)>& call);
    Widget* cell(int index);

protected:
    std::shared_ptr<Widget> twin() const override;
    Size layOut() override;
    void moved() override;

private:
    double length() const { return count_ * (sideways() ? cell_.width : cell_.height); }
    void put(Widget& cell, int index);

    TableSource source_;
    int count_ = 0;
    Size cell_;
    std::map<int, std::shared_ptr<Widget>> shown_;
    std::vector<std::shared_ptr<Widget>> spare_;
};

}  // namespace stage
