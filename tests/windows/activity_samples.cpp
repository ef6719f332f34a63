#include "modules/activity/ActivityModule.h"
#include "modules/activity/cornucopia/GeodeBoxView.h"
#include "modules/dailyTask/DailyTaskModule.h"
#include "samples.h"

namespace {

const Samples activities([] {
    return std::vector<Sample>{
        {"ActivityView", "", [] { ActivityModule::openView(); }},
        {"ActivityView", "black market", [] { ActivityModule::openView(ActivityModule::KEY_BLACK_STORE); }},
        {"ActivityView", "growth plan", [] { ActivityModule::openView(2); }},
        {"ActivityView", "VIP", [] { ActivityModule::openView(7); }},
        {"ActivityView", "spent", [] { ActivityModule::openView(9); }},
        {"GeodeBoxView2", "",
            [] {
                GeodeBoxView2::open({10, 1, 50, "", "", {}, 0});
            }},
        {"DailyTaskView", "", DailyTaskModule::openDailyTaskView},
    };
});

}  // namespace
