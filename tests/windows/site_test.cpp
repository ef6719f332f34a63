#include <algorithm>

#include "game/rules/Site.h"
#include "modules/site/SiteControl.h"
#include "modules/site/SiteModule.h"
#include "modules/site/model/SiteModel.h"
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
        app.until([] { return model().getCity(1) != nullptr; });
        app.step(0.5);
    }
    static SitePtr city(int id, int level, std::int64_t upgradeCd)
    {
        auto record = std::make_shared<SiteVo>();
        record->id = id, record->level = level;
        record->active = record->occupy = true;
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
    model().setSiteVo({{producing}, 19, 0, 60'000, 0});
    app.step(0.2);
    EXPECT_THAT(app.textOf("Panel_shengji"), HasSubstr("07:30/10:00"));
    EXPECT_FALSE(shown("txt_keshouhuo"));
    app.frame(180);
    app.step(1);
    EXPECT_EQ(model().getCity(1)->vo.level, 8) << "the upgrade has ended by itself";
    EXPECT_EQ(model().hammers(), 20);
    EXPECT_FALSE(shown("txt_keshouhuo")) << "its end does not touch the specialty";
    app.frame(30);
    app.step(1);
    EXPECT_TRUE(shown("txt_keshouhuo"));

    app.frame(1000);
    EXPECT_EQ(model().hammers(), 20);
    EXPECT_EQ(model().untilHammer(), 0) << "the clock stands at the limit";
    model().addHammers(-1);
    EXPECT_EQ(model().untilHammer(), rules::hammerTime) << "and begins with the hammer that is spent";
}

TEST_F(SiteWindowsTest, ANewCityBeforeTheFirstAnswerChangesNothing)
{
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
    app.heard = [&](const std::string& action) { exactions += action == "site.impress", attacks += action == "site.attack"; };
    openMap();
    for (int tap = 0; tap < 2; ++tap) SiteControl::impressRequest(2, [] {}), SiteControl::attackRequest(3);
    app.wait("UsePropGetAwardWindow");
    EXPECT_EQ(exactions, 1);
    EXPECT_EQ(attacks, 1);
}

/// Whatever the player does, the map goes on as the server does.
TEST_F(SiteWindowsTest, AfterAnHourOfTapsItShowsWhatANewAnswerBrings)
{
    const auto state = [] {
        std::vector<std::int64_t> seen{
            model().hammers(), model().untilHammer() / 5000, model().totalLevel(), model().exactions(), model().hammerPurchases()};
        for (const auto& [id, city] : model().cities())
            for (const std::int64_t value : {std::int64_t{id}, std::int64_t{city.vo.level}, std::int64_t{city.vo.typeIcon}, city.upgradeLeft() / 5000,
                     city.specialtyLeft() / 5000})
                seen.push_back(value);
        return seen;
    };
    openMap();
    unsigned chance = 1;
    for (int tap = 0; tap < 120; ++tap) {
        chance = chance * 1664525u + 1013904223u;
        const int id = 1 + int(chance >> 16) % 2;
        const SiteModel::City& city = *model().getCity(id);
        switch (chance >> 28) {
        case 0: SiteControl::harvestRequest(id); break;
        case 1:
            SiteControl::impressRequest(id, [kind = city.vo.typeIcon] {
                if (kind != rules::goldBag && kind != rules::silverBag) model().countExaction();
            });
            break;
        case 2: SiteControl::buyHammerRequest(); break;
        case 3:
        case 4:
        case 5: SiteControl::upgradeSiteRequest(id, [] {}); break;
        default:
            if (city.upgradeLeft()) SiteControl::cleanUpdgradeTimeRequest(id);
        }
        app.step(0.3);
        app.frame(30);
        app.step(1.1);
    }
    const auto shownNow = state();
    SiteControl::getSiteVO();
    app.step(0.2);
    EXPECT_EQ(state(), shownNow);
    EXPECT_GT(model().totalLevel(), 44);
}

}  // namespace
