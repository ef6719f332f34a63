// Long lists: only the rows in sight exist, and they are filled again for other places while the player scrolls.
#pragma once
#include <functional>
#include <memory>
#include <utility>

#include "stage/widgets/table_view.h"

/// Rows of one class, all as large as the first one. `setItemData` fills a row for a place counted from 0; `args` go to every new row.
template <class Row, class... Args>
stage::TableSource rowsOf(std::function<int()> getLength, std::function<void(Row& row, int index)> setItemData, Args... args)
{
    const auto make = [args...]() -> std::shared_ptr<stage::Widget> { return std::make_shared<Row>(args...); };
    auto first = make();
    return {
        .count = std::move(getLength),
        .cellSize = [size = first->size()] { return size; },
        .make = [make, first]() mutable { return first ? std::exchange(first, nullptr) : make(); },
        .fill = [setItemData = std::move(setItemData)](stage::Widget& row, int index) { setItemData(static_cast<Row&>(row), index); },
    };
}

/// A list that fills a panel of a layout, whose words tell that there are no rows. Windows hold it as a member.
class TableViewUtils {
public:
    explicit TableViewUtils(stage::Widget& panel, bool sideways = false);

    void lazyLoad(stage::TableSource rows, int jumpIndex = 0);
    /// After the data has changed.
    void updateItems();
    /// The same where it takes a new `lazyLoad`: the player stays at the place in the list where he was.
    void inPlace(const std::function<void()>& refill);
    /// Brings the row of that index, counted from 0, to the top, as far as the list goes.
    void jumpTo(int index, double seconds = 0);

    stage::TableView& table() { return *table_; }

private:
    void tellNone();

    std::shared_ptr<stage::TableView> table_;
    std::string none_;
    std::function<int()> getLength_;
    std::function<stage::Size()> getSize_;
};

using TableViewPanel = TableViewUtils;
