#pragma once
#include "modules/pve/model/activities.h"
#include "scenes/View.h"

/// An activity in the list of chapters.
class FBActiveListItem : ViewPart {
public:
    explicit FBActiveListItem(stage::Widget& row) : ViewPart(row) {}
    void setData(const protocol::IntervalVo& interval, const Activity& activity);
};
