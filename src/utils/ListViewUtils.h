#pragma once
#include <functional>

#include "stage/widgets/list_view.h"

/// Lists that grow by six items whenever the player has scrolled to their end.
struct ListViewUtils {
    /// `setDataItem` fills a copy of the list's template with the items from `first` on, counted from 0. It is called again for new data.
    static void lazyLoad(stage::ListView& list, int length, std::function<void(stage::Widget& row, int first)> setDataItem, int itemsInRow = 2);
};
