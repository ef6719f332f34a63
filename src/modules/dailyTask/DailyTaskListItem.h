#pragma once
#include <functional>

#include "game/data/DataCache.h"
#include "scenes/View.h"

/// A task of the day, and the way to where it is done.
class DailyTaskListItem : ViewPart {
public:
    explicit DailyTaskListItem(stage::Widget& row) : ViewPart(row) {}
    void setData(const DailyTaskData& task, int finishTimes, std::function<void()> go);
};
