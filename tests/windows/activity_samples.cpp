#include "modules/activity/ActivityModule.h"
#include "modules/activity/ActivityPages.h"
#include "modules/activity/cornucopia/GeodeBoxView.h"
#include "modules/dailyTask/DailyTaskModule.h"
#include "samples.h"

namespace {

/// Those who look at all windows let the server run all activities.
const Samples activities([] {
    std::vector<Sample> samples{
        {"GeodeBoxView2", "",
            [] {
                GeodeBoxView2::open({10, 1, 50, "", "", {}, 0});
            }},
        {"DailyTaskView", "", DailyTaskModule::openDailyTaskView},
    };
    for (const ActivityEntry& entry : activityEntries())
        samples.push_back({"ActivityView", "page " + std::to_string(entry.key), [key = entry.key] { ActivityModule::openView(key); }});
    return samples;
});

}  // namespace
