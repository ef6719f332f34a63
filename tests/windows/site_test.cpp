/*
 * Tests the city map and its windows against a test server, with time advanced by the tests
 * themselves. Most cases write a city into SiteModel or send commands to the server, let some
 * seconds pass and then compare model and widgets. The last one taps at random for an hour of that
 * time and checks that the map, which has counted on by itself, agrees with a new answer of the
 * server.
 */
#include <random>
#include <regex>
#include <set>

#include "game/rules/Site.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "modules/site/SiteControl.h"
#include "modules/site/SiteModule.h"
#include "modules/site/model/SiteModel.h"
#include "stage/widgets/progress_bar.h"
#include "windows_test.h"

using namespace protocol;

namespace {

class SiteWindowsTest : public WindowsTest {
protected:
    static SiteModel& model() { return SiteModel::getInstance(); }
    void server(const std::string& line) { app.server().command(line); }
    void openMap()
    {
        SiteModule::openSiteView();
        app.wait("SiteView");
        // The window stands before its data does; tests that write their own cities must wait for
        // the first answer, or it would overwrite them.
        app.until([] { return model().getCity(1); });
        app.step(0.5);
    }
    static SitePtr city(int id, int level, std::int64_t upgradeCd)
    {
        auto record = std::make_shared<SiteVo>();
        record->id = id, record->level = level;
        record->active = record->occupy = true;
        // The flag follows from the time left, so a city cannot be upgrading with nothing left to
        // wait for. The full time is ten minutes.
        record->upgrade = upgradeCd > 0;
        record->upgradeCD = upgradeCd, record->totalUpgradeTime = 600'000;
        return record;
    }
};

TEST_F(SiteWindowsTest, TimeGoesOnWhileThePhoneSleeps)
{
    openMap();
    auto producing = city(1, 7, 150'000);
    producing->outputItems = {2}, producing->outputItemNumber = {5};
    producing->typeIcon = 2, producing->itemQuality = 3, producing->outputCD = 200'000;
    // 19 hammers, and 60 seconds until the next one.
    model().setSiteVo({{producing}, 19, 0, 60'000, 0});
    app.step(0.2);
    // 600 seconds in full less 150 left are 450 gone, which is 07:30.
    EXPECT_THAT(app.textOf("Panel_shengji"), HasSubstr("07:30/10:00"));
    EXPECT_FALSE(shown("txt_keshouhuo"));
    // A single frame of three minutes, as after sleep: it passes the end of the upgrade at 150
    // seconds and of the hammer at 60, but not that of the output at 200.
    app.frame(180);
    app.step(1);
    EXPECT_EQ(model().getCity(1)->vo.level, 8) << "the upgrade has ended by itself";
    EXPECT_EQ(model().hammers(), 20);
    EXPECT_FALSE(shown("txt_keshouhuo")) << "its end does not touch the specialty";
    // Some 212 seconds have now gone by, so the output is due as well.
    app.frame(30);
    app.step(1);
    EXPECT_TRUE(shown("txt_keshouhuo"));

    app.frame(1000);
    EXPECT_EQ(model().hammers(), 20);
    EXPECT_EQ(model().untilHammer(), 0) << "the clock stands at the limit";
    // The 1000 seconds at the limit must not be credited: the wait starts at its full length.
    model().addHammers(-1);
    EXPECT_EQ(model().untilHammer(), rules::hammerTime) << "and begins with the hammer that is spent";
}

TEST_F(SiteWindowsTest, SwordsAndHammerStrikeFromTheStart)
{
    openMap();
    for (const char* tool : {"ic_dao01", "ic_dao02", "ic_chuizi"}) {
        // The angle is compared across one short frame, so a tool that starts only after a pause
        // fails here.
        const double before = app.wait(tool).rotation();
        app.frame(0.05);
        EXPECT_NE(app.wait(tool).rotation(), before) << tool;
    }
}

TEST_F(SiteWindowsTest, NobodyPaysForOtherGoodsThanHeSees)
{
    openMap();
    SiteModule::openCitySpecialtyInfoView(2);
    app.wait("CitySpecialtyInfoView");
    // Carried out on the server directly, so the client still shows goods that are already taken.
    // The reconnect event below has to bring the new state and close the window.
    server("as wu site.impress 2");  // the answer was lost
    app.app().events().send(NetStateModel::RECONNECT_SUC_EVENT);
    app.step(0.2);
    EXPECT_FALSE(shown("CitySpecialtyInfoView"));
}

TEST_F(SiteWindowsTest, ANewCityBeforeTheFirstAnswerChangesNothing)
{
    // The push arrives while the answer is still held back. The list must stay empty until then,
    // and afterwards hold the three cities of the answer, not one of them twice.
    server("delay site.getSite 0.5");
    SiteModule::openSiteView();
    server("push OpenSiteNotify {\"siteId\": 3}");
    app.step(0.3);
    EXPECT_TRUE(model().cities().empty());
    app.step(1);
    EXPECT_EQ(model().cities().size(), 3u);
}

TEST_F(SiteWindowsTest, AHastySecondTapDoesNothing)
{
    int exactions = 0, attacks = 0;
    // Each comparison adds 0 or 1, so both counters follow one stream of requests that reach the
    // server.
    app.heard = [&](const std::string& action) { exactions += action == "site.impress", attacks += action == "site.attack"; };
    openMap();
    // Both rounds run without a frame between them, so the second comes before the first can have
    // been answered.
    for (int tap = 0; tap < 2; ++tap) SiteControl::impressRequest(2, [] {}), SiteControl::attackRequest(3);
    app.wait("UsePropGetAwardWindow");
    EXPECT_EQ(exactions, 1);
    EXPECT_EQ(attacks, 1);
}

TEST_F(SiteWindowsTest, WithoutAFullTimeTheBarsAreEmpty)
{
    openMap();
    auto busy = city(1, 7, 150'000);
    // The share of time gone would be a division by zero; the bars have to show 0 percent instead,
    // here and in the specialty window.
    busy->totalUpgradeTime = 0;
    busy->outputItems = {2}, busy->outputItemNumber = {5}, busy->outputCD = 200'000;  // of no kind
    model().setSiteVo({{busy}, 1, 0, 0, 0});
    EXPECT_EQ(dynamic_cast<stage::ProgressBar&>(app.wait("pb_shengji")).percent(), 0);
    SiteModule::openCitySpecialtyInfoView(1);
    EXPECT_EQ(dynamic_cast<stage::ProgressBar&>(app.wait("pb_jindu")).percent(), 0);
}

/// What the map shows: its words and pictures, and apart from them the times, in seconds.
struct Seen {
    std::string words;
    std::vector<std::uint64_t> pictures;
    std::vector<double> times;
};

// Walks depth first and leaves out whatever lies below a hidden node. Pictures are kept in the
// order of the tree, so a swap of two counts as a difference too.
void look(const stage::Node& node, Seen& seen)
{
    if (!node.visible() || node.name().starts_with("eff_")) return;  // those come and go with the tools
    if (const auto* image = dynamic_cast<const stage::Image*>(&node); image && image->picture()) seen.pictures.push_back(image->picture()->id());
    for (const auto& child : node.children()) look(*child, seen);
}

class SiteTapsTest : public SiteWindowsTest {
protected:
    Seen seen()
    {
        Seen seen;
        look(*app.look("SiteView"), seen);
        const std::string text = app.textOf("SiteView");
        // Splits the text in two: 07:30 goes into times as 450 and stands as 0:00 in words. Words
        // can then be compared exactly, and times with a tolerance.
        static const std::regex time(R"((\d+):(\d\d))");
        for (std::sregex_iterator each(text.begin(), text.end(), time), end; each != end; ++each)
            seen.times.push_back(std::stoi((*each)[1]) * 60 + std::stoi((*each)[2]));
        seen.words = std::regex_replace(text, time, "0:00");
        return seen;
    }

    /// The window in which he can tap: the map, or what it has opened. Others close.
    stage::Node& top()
    {
        // A question is looked for first, because it has to be answered before anything else.
        if (stage::Node* question = app.look("CommonHintWindow")) return *question;
        const std::set<std::string> own{"SiteView", "AttackCityView", "CityUpgradeView", "CitySpecialtyInfoView", "UsePropGetAwardWindow"};
        // Goes from the last child of the layer backwards to the first View. A foreign window is
        // removed and a frame run before looking again; the map itself ends the loop.
        for (;; app.frame()) {
            const auto& windows = MainScene::getUiLayer().children();
            const auto last = std::find_if(windows.rbegin(), windows.rend(), [](const auto& each) { return dynamic_cast<View*>(each.get()); });
            auto& window = dynamic_cast<View&>(**last);
            if (own.contains(window.cname())) return window;
            SceneManager::removeUI(window);
        }
    }

    /// Any button but the way out.
    void tapAnywhere()
    {
        std::vector<const stage::Widget*> buttons;
        // A lambda cannot name itself, so it is handed to itself as the first argument for the
        // recursion.
        const auto gather = [&buttons](const auto& self, const stage::Node& node) -> void {
            if (!node.visible()) return;
            const auto* widget = dynamic_cast<const stage::Widget*>(&node);
            if (widget && widget->touchable() && widget->enabled() && widget->name() != "btn_fanhui") buttons.push_back(widget);
            for (const auto& child : node.children()) self(self, *child);
        };
        gather(gather, top());
        // At least one button must have been found, or the remainder would be taken by zero.
        const stage::Vec2 at = buttons[chance_() % buttons.size()]->boxInScene().centre();
        app.app().touches().begin(*app.app().scene(), 1, at);
        app.app().touches().end(1, at);
        app.step(0.3);
    }

private:
    // A fixed seed: std::mt19937 gives the same numbers everywhere, so a failing run can be
    // repeated.
    std::mt19937 chance_{1};
};

/// Whatever the player does, the map goes on as the server does.
TEST_F(SiteTapsTest, AfterAnHourTheMapShowsWhatANewAnswerBrings)
{
    std::map<std::string, int> asked;
    app.heard = [&](const std::string& action) { ++asked[action]; };
    openMap();
    // Each round lasts 0.3 + 8.6 + 5 * 0.22 = 10 seconds; 360 rounds make the hour, not counting
    // the fights.
    constexpr int taps = 360;
    for (int tap = 0; tap < taps; ++tap) {
        // A tap may have started a fight, which leaves the map's scene. It is skipped here, and
        // the map must be back before the next tap.
        if (SceneManager::getCurrentSceneName() != "MainView3") {  // he fights for a city
            app.wait("btn_tiaoguo", 20);
            app.step(2);
            app.tap("btn_tiaoguo");
            app.wait("SiteView", 30);
            app.step(1);
        }
        tapAnywhere();
        app.frame(8.6);
        for (int i = 0; i < 5; ++i) app.frame(0.22);
    }
    // Shows that the random taps really reached every kind of request; without this the comparison
    // below could pass on a map where little happened.
    for (const char* action : {"site.attack", "site.upgradeSite", "site.cleanUpdgradeTime", "site.harvest", "site.impress", "site.buyHammer"})
        EXPECT_GT(asked[action], 0) << action;

    // Taken before the new answer is asked for, so it shows only what the client has worked out
    // itself.
    const Seen before = seen();
    SiteControl::getSiteVO();
    app.step(0.1);
    const Seen now = seen();
    EXPECT_EQ(now.words, before.words);
    EXPECT_EQ(now.pictures, before.pictures);
    // Demands the same number of times as well, each within one second, since a moment passes
    // between the two looks.
    EXPECT_THAT(now.times, testing::Pointwise(testing::DoubleNear(1), before.times));
}

}  // namespace
