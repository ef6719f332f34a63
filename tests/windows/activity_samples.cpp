#include "manager/PlayerManager.h"
#include "modules/activity/ActivityModule.h"
#include "modules/activity/ActivityPages.h"
#include "modules/activity/cornucopia/GeodeBoxView.h"
#include "modules/dailyTask/DailyTaskModule.h"
#include "samples.h"
#include "stage/app.h"

namespace {

/// The window looks at the player once it has heard what is on offer.
void openForNewcomer()
{
    protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
    const auto change = [](protocol::PlayerInfo& of, std::int64_t paid, int vipLevel) { of.totalPayGold = paid, of.vipLevel = vipLevel; };
    stage::App::get().scheduler().once(0.3, [change, paid = player.totalPayGold, vipLevel = player.vipLevel] {
        if (const auto now = PlayerManager::getInstance().getPlayerInfo()) change(*now, paid, vipLevel);
    });
    change(player, 0, 0);
    ActivityModule::openView(1);
}

/// Those who look at all windows let the server run all activities.
const Samples activities([] {
    std::vector<Sample> samples{
        {"GeodeBoxView2", "",
            [] {
                GeodeBoxView2::open({10, 1, 50, "", "", {}, 0});
            }},
        {"DailyTaskView", "", DailyTaskModule::openDailyTaskView},
        {"ActivityView", "first recharge", openForNewcomer},
    };
    for (const ActivityEntry& entry : activityEntries())
        if (entry.key != 1)
            samples.push_back({"ActivityView", "page " + std::to_string(entry.key), [key = entry.key] { ActivityModule::openView(key); }});
    return samples;
});

}  // namespace
