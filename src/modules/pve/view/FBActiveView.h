#pragma once
#include "modules/pve/model/activities.h"

/// The difficulties of an activity.
struct FBActiveView {
    static void show(const protocol::IntervalVo& interval, const Activity& activity);
};

/// Who waits in one of them, and what may be won there.
struct FBActiveBossView {
    static void show(const protocol::IntervalMonstersVo& monsters, int sectionDataId);
};
