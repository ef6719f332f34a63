// What a window has asked for is old once the line was cut: it asks again, or closes. So is what the server counts by the day, at its midnight.
#include "explorer.h"
#include "modules/reconnect/model/NetStateModel.h"

namespace {

/// What these have asked for holds until they close.
const std::set<std::string> askedForGood{"ExpeditionFightView", "HeroLineUpMainView"};

/// What these tell begins anew every day.
const std::set<std::string> countedByTheDay{"athletics.athleticsInfo", "dailyTask.getDailyTask", "decompose.getBlackMarket",
    "expedition.getExpedition", "friend.getFriends", "giftBag.showGiftBagInfo", "guild.getMemberList", "guild.getPlayerGuild", "home.getHome",
    "interval.getInterval", "shop.getPlayerShopInfo", "site.getSite", "trial.getTrialInfo", "warSoul.getWarSoulInfo"};

struct AskAnew : Explorer {
    std::set<std::string> askedBy(const std::function<void()>& deed)
    {
        std::set<std::string> asked;
        app.heard = [&](const std::string& action) { asked.insert(action); };
        deed();
        settle();
        app.heard = {};
        return asked;
    }
};

TEST_P(AskAnew, AfterACut)
{
    enter();
    std::set<std::string> seen = askedForGood;
    for (const Sample& sample : samples()) {
        if (!seen.insert(sample.window).second) continue;
        closeAll();
        const std::set<std::string> wanted = askedBy([&] { openSample(sample.window); });
        const std::set<std::string> again = askedBy([&] { app.app().events().send(NetStateModel::RECONNECT_SUC_EVENT); });
        if (!app.look(sample.window)) continue;
        EXPECT_THAT(again, testing::IsSupersetOf(wanted)) << sample.window;
    }
}

/// The phone's clock stays where it is.
TEST_P(AskAnew, AtTheServersMidnight)
{
    enter();
    std::set<std::string> seen;
    int nights = 0;
    for (const Sample& sample : samples()) {
        if (!seen.insert(sample.window).second) continue;
        closeAll();
        std::set<std::string> wanted = askedBy([&] { openSample(sample.window); });
        std::erase_if(wanted, [](const std::string& action) { return !countedByTheDay.contains(action); });
        if (wanted.empty() || !app.look(sample.window)) continue;
        const std::set<std::string> again = askedBy([&] { app.server().command(++nights % 2 ? "clock Mon 0:00" : "clock Tue 0:00"); });
        EXPECT_THAT(again, testing::IsSupersetOf(wanted)) << sample.window;
    }
}

INSTANTIATE_TEST_SUITE_P(, AskAnew, testing::Range(0, Explorer::parts));

}  // namespace
