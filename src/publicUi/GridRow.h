// Lists with several things side by side.
#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "publicUi/Cell.h"
#include "utils/TableViewUtils.h"

/// A row of cells. Each is a `Part`: a ViewPart on a panel of the row's layout, which its `setData` fills with one thing.
template <class Part> class GridRow : public Cell {
public:
    template <class... Args> GridRow(const std::string& layoutPath, const std::vector<std::string>& panels, const Args&... args) : Cell(layoutPath)
    {
        for (const std::string& panel : panels) cells_.emplace_back(&find(panel), std::make_unique<Part>(find(panel), args...));
    }

    /// Cells for which there is nothing are hidden.
    template <class Thing> void setItemData(const std::vector<Thing>& things)
    {
        for (std::size_t i = 0; i < cells_.size(); ++i) {
            cells_[i].first->setVisible(i < things.size());
            if (i < things.size()) cells_[i].second->setData(things[i]);
        }
    }

private:
    std::vector<std::pair<stage::Widget*, std::unique_ptr<Part>>> cells_;
};

/// A table of such rows, for `lazyLoad`. `args` go to every new cell.
template <class Part, class Thing, class... Args>
stage::TableSource gridOf(std::string layoutPath, std::vector<std::string> panels, std::vector<std::vector<Thing>> rows, Args... args)
{
    const auto things = std::make_shared<const std::vector<std::vector<Thing>>>(std::move(rows));
    return rowsOf<GridRow<Part>>([things] { return int(things->size()); },
        [things](GridRow<Part>& row, int index) { row.setItemData((*things)[std::size_t(index)]); }, std::move(layoutPath), std::move(panels),
        std::move(args)...);
}
