// What a window has asked for is old once the line was cut: it asks again, or closes.
#include "explorer.h"
#include "modules/reconnect/model/NetStateModel.h"

namespace {

/// What these have asked for holds until they close.
const std::set<std::string> askedForGood{"ExpeditionFightView", "HeroLineUpMainView"};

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

INSTANTIATE_TEST_SUITE_P(, AskAnew, testing::Range(0, Explorer::parts));

}  // namespace
