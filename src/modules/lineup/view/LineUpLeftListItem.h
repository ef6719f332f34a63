#pragma once
#include <functional>

#include "scenes/View.h"

/// One of the six places in the strip at the left: whoever stands there, or a lock. A red dot says that somebody could stand there, or that
/// he could carry something better.
class LineUpLeftListItem : ViewPart {
public:
    LineUpLeftListItem(stage::Widget& row, int place, std::function<void(int place)> choose);

    void refresh();
    void showDot();
    void setSelected(bool selected) { setVisibleOf("Image_xuanzhong", selected); }

private:
    void click();

    const int place_;
    const std::function<void(int)> choose_;
    bool locked_ = false;
};
