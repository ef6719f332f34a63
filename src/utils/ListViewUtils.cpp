#include "utils/ListViewUtils.h"

#include <cmath>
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

void ListViewUtils::reveal(stage::ListView& list, int index)
{
    const double all = list.range();
    const stage::Widget* row = list.row(index);
    if (!row || all <= 0) return;
    const stage::Rect box = row->placeInParent().box({0, 0, row->size().width, row->size().height});
    const double start = list.sideways() ? box.x : list.content().size().height - box.top();
    const double beyond = list.sideways() ? start + box.width - list.size().width : start + box.height - list.size().height;
    list.jumpTo(std::min(std::max(list.percent() / 100 * all, beyond), start) / all * 100);
}

void ListViewUtils::align(stage::ListView& list)
{
    const double all = list.range();
    const stage::Widget *first = list.row(0), *second = list.row(1);
    if (!second || all <= 0) return;
    const stage::Vec2 step = second->position() - first->position();
    const double length = std::abs(list.sideways() ? step.x : step.y);
    list.jumpTo(std::round(list.percent() / 100 * all / length) * length / all * 100);
}
