/*
 * Starts a server on a database file, lets players act, ends that server and starts a second one
 * on the same file or on a copy of it. What a player sees after logging in to the second server is
 * then compared with what the first one had told. Where a first server must be gone before the
 * next one opens the file, an inner block ends its life. The last test instead feeds messages
 * through the server's inbox, which the handler here turns into gold.
 */
#include <filesystem>
#include <httplib.h>

#include "protocol/services/decompose.h"
#include "protocol/services/fight.h"
#include "protocol/services/gift_bag.h"
#include "protocol/services/guild.h"
#include "protocol/services/shop.h"
#include "protocol/services/site.h"
#include "test_client.h"

using namespace protocol;
using namespace server;

namespace {

struct PaidOrder {
    static constexpr auto className = "PaidOrder";
    std::string account;
    int gold = 0;
};
// Lists the members for Boost.Describe; a field that is not named here stays invisible to code
// that walks the described members.
BOOST_DESCRIBE_STRUCT(PaidOrder, (), (account, gold))

const Service orders([](ServiceTable& table) {
    table.receive<PaidOrder>([](Game& game, const PaidOrder& order) {
        const Player* player = game.role(order.account, 1);
        // An order for an account without a role stops here, before anything is changed. The last
        // test counts on this leaving one log entry and on the order still arriving once the role
        // exists.
        require(player, roleMissing);
        game.change(*player).gainGold(order.gold);
    });
});

/// Several lives of a server, on one file.
class LivesTest : public ClockTest {
protected:
    // The process id keeps test programs that run side by side off each other's database.
    const std::string file = testing::TempDir() + "world-" + std::to_string(::getpid()) + ".db";

    void SetUp() override { settings.file = file; }
    void TearDown() override
    {
        // Both names are needed because the first test points settings.file at a copy. Removing a
        // file that does not exist is no error, so it does not matter which side files SQLite has
        // left.
        for (const std::string& base : {file, settings.file})
            for (const char* end : {"", "-wal", "-shm"}) std::filesystem::remove(base + end);
    }

    // Creates or logs in the account, depending on the path, and returns the token. A reply
    // without one gives an empty string, which is how a wrong password shows.
    static std::string post(LocalServer& server, const char* path, const char* password)
    {
        httplib::Client web(server.accountUrl());
        web.set_read_timeout(60);  // a busy machine takes its time over a password's hash
        auto response = web.Post(path, httplib::Params{{"name", "史大郎"}, {"password", password}});
        return nlohmann::json::parse(response->body).value("/infos/token"_json_pointer, "");
    }

    /// All that the client can ask for.
    static std::string belongings(TestClient& client)
    {
        // Taken from the latest notice received rather than asked for, so the client must have
        // logged in before. The result is compared as plain text, so the order of entries counts
        // as well.
        std::string all = jsonText(client.last<PlayerNotify>().player);
        for (int type = 1; type <= 7; ++type) all += jsonText(client.ask(ItemService::getPackRequest(type)));
        return all + jsonText(client.ask(HeroService::getPlayerHerosRequest())) + jsonText(client.ask(ShopService::getPlayerShopInfoRequest())) +
            jsonText(client.ask(RewardService::getRewardsRequest())) + jsonText(client.ask(GiftBagService::showGiftBagInfoRequest()));
    }
};

}  // namespace

TEST_F(LivesTest, AKilledServerHasKeptWhatPlayersWereTold)
{
    std::string before;
    {
        LocalServer first(settings);
        TestClient client(first);
        client.login(post(first, "/ssoc/account/create", "九纹龙"));
        client.ask(PlayerService::createRoleRequest("史进", 1, 1));
        client.ask(ShopService::buyRequest(1001, 1));
        client.ask(ShopService::recruitedRequest(2, 1));
        client.ask(GiftBagService::getSignInRequest());
        client.ask(PlayerService::saveGuideRequest("1_2"));
        first.command("set level 12");
        // Takes in what the command has pushed, so that the text below starts from the player as
        // he is now.
        client.listen();
        before = belongings(client);
        settings.file = file + "-killed";  // what the files hold now is all that a kill would leave
        // The first server is still running, so its latest writes may stand only in the -wal file.
        // The -shm file is left out, as SQLite rebuilds it from the log.
        for (const char* end : {"", "-wal"}) std::filesystem::copy_file(file + end, settings.file + end);
    }

    // Runs on the copy, so nothing that the first server wrote while it shut down can help it.
    LocalServer second(settings);
    TestClient client(second);
    EXPECT_EQ(post(second, "/ssoc/login/test", "wrong"), "");
    ASSERT_TRUE(client.login(post(second, "/ssoc/login/test", "九纹龙")));
    EXPECT_EQ(belongings(client), before);
    // The bookings have to add up to the gold the player is shown; a change of gold without a
    // booking, or the reverse, would part the two sums.
    std::int64_t gold = 0;
    for (const Store::Booking& booking : second.store().bookings())
        if (booking.player == client.last<PlayerNotify>().player.id.text()) gold += booking.gold;
    EXPECT_EQ(gold, client.last<PlayerNotify>().player.gold);
    EXPECT_TRUE(log.empty()) << log[0];
}

TEST_F(LivesTest, WhoseGuildGoesWithAReadyMadePlayerIsFree)
{
    {
        LocalServer first(settings);
        TestClient rich(first), own(first);
        rich.login(first.loginToken("rich"));
        own.login(first.loginToken("史进", "middle"));
        // The guild is the one that the ready-made rich player brings along, so he has to be
        // logged in first.
        own.ask(GuildService::applyJoinGuildRequest(rich.last<PlayerNotify>().player.guildId));
        rich.ask(GuildService::joinGuildResultRequest(1, own.last<PlayerNotify>().player.id));
        own.ask(GuildService::getPlayerGuildRequest());
    }
    LocalServer second(settings);
    TestClient own(second);
    own.login(second.loginToken("史进"));
    // Only the member has come back here. A guild id kept from the first life would point at a
    // guild that went with the other player, and would stand in the way of founding a new one.
    EXPECT_TRUE(own.last<PlayerNotify>().player.guildId.none());
    EXPECT_EQ(own.refusal(GuildService::createGuildRequest(2, "新寨")), 0);
}

TEST_F(LivesTest, AClockThatWasAheadMakesNoWaitLonger)
{
    const std::int64_t right = now;
    {
        // Has to come before the server starts, so that all it stores is dated thirty days ahead.
        now += 30 * day;
        LocalServer ahead(settings);
        TestClient client(ahead);
        client.login(ahead.loginToken("史进", "middle"));
        client.ask(ShopService::recruitedRequest(2, 1));
        client.ask(ShopService::recruitedRequest(3, 1));
        client.ask(GiftBagService::getOnLineRequest());
        client.ask(DecomposeService::getBlackMarketRequest());
        ahead.command("set silver 100000000");
        client.ask(SiteService::upgradeSiteRequest(1));
    }
    // The stored times now lie in the future. Plain subtraction would turn a wait of one day into
    // thirty-one, so the checks below hold each wait to its normal length.
    now = right;
    LocalServer server(settings);
    TestClient client(server);
    client.login(server.loginToken("史进"));
    const auto recruits = client.ask(ShopService::getPlayerShopInfoRequest()).recruitedRecords;
    EXPECT_EQ(recruits.at(0).countdownTime, day);
    EXPECT_EQ(recruits.at(1).countdownTime, 3 * day);
    const auto gifts = client.ask(GiftBagService::showGiftBagInfoRequest());
    EXPECT_GT(gifts.onLineCountdown, 0);
    EXPECT_LE(gifts.onLineCountdown, 2 * hour);
    EXPECT_EQ(gifts.openServiceTimes, 1);
    EXPECT_LE(client.ask(DecomposeService::getBlackMarketRequest()).nextRefreshTimes, 12 * hour);
    for (const SitePtr& city : client.ask(SiteService::getSiteRequest()).sites) {
        EXPECT_LE(city->upgradeCD, city->totalUpgradeTime);
        EXPECT_LE(city->outputCD, day);
    }
}

TEST_F(LivesTest, AFightThatNobodyCanPlayOnIsFoughtToItsEnd)
{
    constexpr int section = 31;
    std::int64_t exp = 0;
    // Starts a fight, leaves it undecided and drops the connection when the client goes out of
    // scope. What that fight earned shows only at the next login, so each call returns the gain
    // from the call before.
    const auto lose = [&](LocalServer& server) {  // the line, in the first round
        TestClient client(server);
        client.login(server.loginToken("史进", "middle"));
        // Puts the present experience into exp and keeps the former value. With 100 from the last
        // call and 130 now, the lambda returns 30; the very first call has only 0 to compare with,
        // so its result is not used.
        const std::int64_t before = std::exchange(exp, client.last<PlayerNotify>().player.exp);
        client.ask(AdventureService::fightRequest(section, 1));
        EXPECT_NE(client.refusal(AdventureService::fightRewardRequest()), 0) << "it goes on";
        return exp - before;
    };
    {
        LocalServer first(settings);
        lose(first);
        EXPECT_GT(lose(first), 0);
    }
    LocalServer second(settings);
    // The fight measured here was begun on the first server by the second call and was still open
    // when that server ended.
    EXPECT_GT(lose(second), 0) << "the server was gone, too";
}

TEST_F(LivesTest, WhatTheWebServicePostsArrivesOnce)
{
    // Logs in anew each time, because the notice sent at login carries the current gold.
    auto gold = [](LocalServer& server, const char* account) {
        TestClient client(server);
        client.login(server.loginToken(account));
        return client.last<PlayerNotify>().player.gold;
    };
    std::int64_t before = 0;
    {
        LocalServer first(settings);
        before = gold(first, "buyer");
        EXPECT_TRUE(first.inbox().post("receipt 1", PaidOrder{"buyer", 100}));
        // The key alone marks an order as known, and it stays known after a restart, as the second
        // server shows.
        EXPECT_FALSE(first.inbox().post("receipt 1", PaidOrder{"buyer", 100})) << "the same receipt again";
        first.step();
        EXPECT_EQ(gold(first, "buyer"), before + 100);
        EXPECT_TRUE(first.inbox().post("receipt 2", PaidOrder{"later", 50}));
        first.step();
        EXPECT_EQ(log.size(), 1u) << "nobody can take it yet";
        first.loginToken("later");
        EXPECT_TRUE(first.inbox().post("receipt 3", PaidOrder{"buyer", 7}));  // and the server ends before its next step
    }
    LocalServer second(settings);
    EXPECT_FALSE(second.inbox().post("receipt 1", PaidOrder{"buyer", 100}));
    second.step();
    // 100 from the first receipt and 7 from the one that was still waiting when the first server
    // ended.
    EXPECT_EQ(gold(second, "buyer"), before + 107);
    // A new player starts with 50, and the order that found no role before adds its 50 exactly
    // once.
    EXPECT_EQ(gold(second, "later"), 50 + 50);
}
