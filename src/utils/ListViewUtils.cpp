#include "utils/ListViewUtils.h"

#include <memory>

void ListViewUtils::lazyLoad(stage::ListView& list, int length, std::function<void(stage::Widget& row, int first)> setDataItem, int itemsInRow)
{
    constexpr int itemsInPage = 6;
    const auto loadPage = [&list, length, setDataItem = std::move(setDataItem), itemsInRow] {
        const int first = list.count() * itemsInRow;
        for (int item = first; item < std::min(first + itemsInPage, length); item += itemsInRow) setDataItem(list.append(), item);
    };
    list.removeAll();
    list.jumpToStart();
    loadPage();
    list.onScroll([loadPage](stage::ScrollEvent event) {
        if (event == stage::ScrollEvent::RestedAtEnd) loadPage();
    });
}
