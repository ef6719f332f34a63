/*
 * Checks the site rules by direct calls and the rest by playing: a test logs in as a prepared
 * player, sends requests through the client and compares the answers. Commands to the server
 * change level or gold, and adding to now makes time pass, as the server reads its clock there. In
 * each played test the login comes first.
 */
#include <algorithm>

#include "game/rules/Site.h"
#include "protocol/services/fight.h"
#include "protocol/services/hero.h"
#include "protocol/services/player.h"
#include "protocol/services/site.h"
#include "test_client.h"

using namespace protocol;

class SiteTest : public ServerTest {
protected:
    void play(const char* likeness) { client.login(server.loginToken("tester", likeness)); }
    SiteInfoVo territory() { return client.ask(SiteService::getSiteRequest()); }
    // Asks the server afresh at each call, so two calls around an event show its effect. The site
    // is copied out because the answer ends with the call; an unknown id gives a default SiteVo.
    SiteVo city(int id)
    {
        for (const SitePtr& each : territory().sites)
            if (each->id == id) return *each;
        return {};
    }

    TestClient client{server};
};

TEST(SiteRules, PricesAndTimes)
{
    for (const auto& [level, price] : {std::pair{1, 26}, {2, 40}, {4, 78}, {5, 103}, {16, 603}, {17, 6702}, {101, 281'268}})
        EXPECT_EQ(rules::upgradePrice(level), price) << level;
    constexpr std::int64_t hour = 3'600'000;
    EXPECT_EQ(rules::exactionPrice(2, 4 * hour, 0), 25);
    EXPECT_EQ(rules::exactionPrice(2, 4 * hour, 2), 75);
    EXPECT_EQ(rules::exactionPrice(2, 1000, 0), 10);
    EXPECT_EQ(rules::exactionPrice(rules::goldBag, 7 * 24 * hour, 9), 500);
    EXPECT_EQ(rules::exactionPrice(0, 0, 0), 10);
    // Ten more for each one bought before: 10 * (5 + 1) = 60 and 10 * (19 + 1) = 200, where it
    // stays, as 30 shows.
    for (const auto& [bought, price] : {std::pair{0, 10}, {5, 60}, {19, 200}, {30, 200}}) EXPECT_EQ(rules::hammerPrice(bought), price) << bought;
}

TEST_F(SiteTest, TheFirstVisitEndsWithTheFirstSpecialty)
{
    play("new");
    server.command("set level 17");
    ASSERT_EQ(territory().sites.size(), 1u);
    EXPECT_EQ(client.refusal(SiteService::attackRequest(2)), 31007);
    EXPECT_EQ(client.refusal(SiteService::upgradeSiteRequest(1)), 31012);
    server.command("set level 99");  // alone he would need friends
    for (int attack = 0; attack < 50 && !city(1).occupy; ++attack) client.ask(SiteService::attackRequest(1));
    ASSERT_TRUE(city(1).occupy);
    server.command("set level 17");
    EXPECT_EQ(client.refusal(SiteService::attackRequest(1)), 31007) << "it is his already";

    client.heard();
    for (int level = 1; level < 5; ++level) {
        SitePtr record = client.ask(SiteService::upgradeSiteRequest(1));
        EXPECT_EQ(record->totalUpgradeTime, 5 * level * minute);
        while (record->upgrade && !HasFailure()) record = client.ask(SiteService::cleanUpdgradeTimeRequest(1));
        EXPECT_EQ(record->level, level + 1);
    }
    EXPECT_EQ(territory().hammer, 0) << "just enough";
    EXPECT_EQ(client.last<OutputNotify>().outputCD, 8 * hour);
    EXPECT_EQ(client.refusal(SiteService::harvestRequest(1)), 31010);
}

TEST_F(SiteTest, HammersBringAnUpgradeToItsEnd)
{
    play("middle");
    const SiteVo before = city(2);
    ASSERT_TRUE(before.upgrade);
    EXPECT_EQ(client.refusal(SiteService::upgradeSiteRequest(2)), 31009);
    EXPECT_EQ(client.refusal(SiteService::cleanUpdgradeTimeRequest(1)), 10000);
    SitePtr after;
    int hammers = territory().hammer;
    EXPECT_EQ(hammers, 10);
    // after is null until the first hammer falls, hence the test for it. The local count goes down
    // with each request: an end after three leaves 10 - 3 = 7, which the server must confirm
    // below.
    for (; hammers > 0 && (!after || after->upgrade); --hammers) after = client.ask(SiteService::cleanUpdgradeTimeRequest(2));
    EXPECT_EQ(after->level, before.level + 1);
    EXPECT_FALSE(after->upgrade);
    EXPECT_EQ(territory().hammer, hammers);
}

TEST_F(SiteTest, TimeEndsAnUpgradeToo)
{
    play("middle");
    const Id own = client.last<PlayerNotify>().player.id;
    const auto power = [&] { return client.ask(PlayerService::showPlayerRequest(own)).power; };
    const auto defence = [&] {
        const auto heroes = client.ask(HeroService::getPlayerHerosRequest()).heroVos;
        return (*std::ranges::find(heroes, 1, &PlayerHeroVo::lineup))->physicalDefence;
    };
    const std::int64_t before = power(), defenceBefore = defence();
    const SiteVo upgraded = city(2);
    // The values above must be read before this: one second past the countdown, the next steps of
    // the server finish the upgrade.
    now += upgraded.upgradeCD + 1000;
    client.listen();
    EXPECT_EQ(city(2).level, upgraded.level + 1);
    EXPECT_GT(power(), before) << "everybody in the line-up is stronger";
    EXPECT_EQ(defence() - defenceBefore, 4) << "by what the map tells";
}

TEST_F(SiteTest, SpecialtiesAreHarvestedOrExacted)
{
    play("middle");
    const SiteHarvestVo first = client.ask(SiteService::harvestRequest(1));
    EXPECT_FALSE(first.harvestItems.empty());
    EXPECT_EQ(first.outputCD, 8 * hour);
    EXPECT_EQ(client.refusal(SiteService::harvestRequest(1)), 31010);

    server.command("set gold 1000");
    client.ask(SiteService::impressRequest(1));
    EXPECT_EQ(client.last<PlayerCurrencyNotify>().value >= 950, true);
    EXPECT_EQ(territory().impressTimes, 1);
    now += 9 * hour;
    client.heard();
    client.ask(SiteService::impressRequest(1));
    // Dividing by day numbers the days in UTC, while the clock starts at eight local time. In UTC
    // itself 8 + 9 = 17 stays within the day and the count remains 1; eight hours west of it, 16 +
    // 9 = 25 begins a new day and the count is 0 again.
    EXPECT_EQ(territory().impressTimes, now / day == (now - 9 * hour) / day ? 1 : 0) << "what is ready costs nothing";
}

TEST_F(SiteTest, HammersComeBackUpToALimitAndCanBeBought)
{
    play("middle");  // with a VIP level: up to 20
    EXPECT_EQ(territory().addHammerCD, 5 * minute);
    // Ten hammers to begin with, and two full spans of five minutes in twelve: 10 + 2 = 12.
    now += 12 * minute;
    EXPECT_EQ(territory().hammer, 12);
    server.command("set gold 25");
    client.ask(SiteService::buyHammerRequest(10));
    EXPECT_EQ(territory().hammer, 22);
    EXPECT_EQ(territory().addHammerCD, 0);
    // Ten hammers are one purchase: it took 10 of the 25 gold, and the 15 left are too few.
    EXPECT_EQ(client.refusal(SiteService::buyHammerRequest(10)), 10005) << "the second purchase of a day costs 20";
    EXPECT_EQ(client.refusal(SiteService::buyHammerRequest(-10)), 10000);
}
