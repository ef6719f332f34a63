#pragma once
#include <functional>

#include "stage/widgets/list_view.h"

struct ListViewUtils {
    /// A list that grows by six items whenever the player has scrolled to its end.
    /// `setDataItem` fills a copy of the list's template with the items from `first` on, counted from 0. It is called again for new data.
    static void lazyLoad(stage::ListView& list, int length, std::function<void(stage::Widget& row, int first)> setDataItem, int itemsInRow = 2);

    /// Scrolls no further than it takes to have that whole row in sight, if there is one.
    static void reveal(stage::ListView& list, int index);

    /// Moves on or back to where a row begins, by less than a row, so that the first in sight is whole.
    static void align(stage::ListView& list);
};
