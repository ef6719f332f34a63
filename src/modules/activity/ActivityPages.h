// The pages of the activities window: one table says which there are, when they are offered, and who makes them.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "publicUi/Cell.h"

using ActivityPage = std::shared_ptr<Cell>;

struct ActivityEntry {
    int key = 0;
    const char* icon = "";            // two digits of its picture
    const char* name = "";            // below it
    bool (*listed)() = nullptr;       // null for those that are listed while the server's activity runs
    int activity = 0;                 // its number there
    int redPoint = 0;                 // of the server; 0 for none
    bool (*recommended)() = nullptr;  // may be null
    ActivityPage (*make)() = nullptr;

    std::string getActivityIcon() const;
};

const std::vector<ActivityEntry>& activityEntries();

/// The rules of an activity, as its row of ActiviteData has them.
std::string getActivityDocs(int activity);
