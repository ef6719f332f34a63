#include <ctime>
#include <fstream>
#include <httplib.h>
#include <sys/resource.h>

#include "protocol/services/gift_bag.h"
#include "protocol/services/trial.h"
#include "server/gateway.h"
#include "test_client.h"

using namespace protocol;
using Names = std::vector<std::string>;

namespace {

nlohmann::json post(httplib::Client& web, const char* path, const httplib::Params& form)
{
    auto response = web.Post(path, form);
    return response ? nlohmann::json::parse(response->body, nullptr, false) : nlohmann::json();
}

/// Memory that this program has now.
std::size_t inUse()
{
    std::size_t whole = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> whole >> resident;
    return resident * std::size_t(::sysconf(_SC_PAGESIZE));
}

/// Connects to the gateway, which need not know of it yet.
int connected(const server::Gateway& gateway)
{
    const int client = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in name{};
    name.sin_family = AF_INET, name.sin_port = htons(std::uint16_t(gateway.port())), name.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    EXPECT_EQ(::connect(client, reinterpret_cast<sockaddr*>(&name), sizeof name), 0);
    return client;
}

}  // namespace

TEST_F(ServerTest, SomebodyNewRegistersAndPlays)
{
    httplib::Client web(server.accountUrl());
    post(web, "/ssoc/account/create", {{"name", "史大郎"}, {"password", "九纹龙&=1"}});  // the answer is lost, and he taps again
    std::string token = post(web, "/ssoc/account/create", {{"name", "史大郎"}, {"password", "九纹龙&=1"}})["infos"]["token"];
    auto place = nlohmann::json::parse(web.Get("/ssoc/servers/1?v=1.0")->body)["servers"][0];
    EXPECT_EQ(place["port"], server.port());

    TestClient client(server, false);
    client.send(FrameKind::queryServices, "");
    client.listen();
    EXPECT_EQ(nlohmann::json::parse(client.services)[0]["id"], place["accessId"]);
    client.send(FrameKind::selectService, place["accessId"].dump());

    EXPECT_FALSE(client.login(token)) << "has no role yet";
    EXPECT_EQ(client.refusal(HeroService::getPlayerHerosRequest()), 10021);
    EXPECT_GT(client.refusal(PlayerService::createRoleRequest("wu12" + std::string(50'000, '\x80'), 1, 1)), 0)
        << "no more characters, but far more bytes";
    std::string name = client.ask(PlayerService::randomNameRequest(1)).name;
    client.heard();
    client.ask(PlayerService::createRoleRequest(name, 1, 1));
    EXPECT_EQ(client.heard(), (Names{"PlayerNotify", "Amf3Response", "ServerTimeNotify", "RedPointNotify"}));
    EXPECT_EQ(client.last<PlayerNotify>().player.name, name);

    auto heroes = client.ask(HeroService::getPlayerHerosRequest());
    ASSERT_EQ(heroes.heroVos.size(), 1u);
    EXPECT_EQ(heroes.heroVos[0]->name, name);
    EXPECT_GT(heroes.heroVos[0]->attack, 0);
    EXPECT_EQ(client.ask(ItemService::getPackRequest(1)).size, 50);
    EXPECT_EQ(client.ask(AdventureService::getAdventureRequest()).chapters.size(), 1u);

    TestClient again(server);
    EXPECT_TRUE(again.login(post(web, "/ssoc/login/test", {{"name", "史大郎"}, {"password", "九纹龙&=1"}})["infos"]["token"]));
}

TEST_F(ServerTest, AccountsAreGuarded)
{
    httplib::Client web(server.accountUrl());
    EXPECT_GT(post(web, "/ssoc/login/test", {{"name", "rich"}, {"password", "guess"}})["code"], 0);
    EXPECT_GT(post(web, "/ssoc/login/test", {{"name", "nobody"}, {"password", ""}})["code"], 0);
    EXPECT_GT(post(web, "/ssoc/account/create", {{"name", "rich"}, {"password", "mine now"}})["code"], 0);
    EXPECT_GT(post(web, "/ssoc/account/create", {{"name", "thief"}, {"password", ""}})["code"], 0);
    EXPECT_GT(post(web, "/ssoc/account/create", {{"name", "\xff\xfe"}, {"password", "no text"}})["code"], 0);
    EXPECT_GT(post(web, "/ssoc/order/id", {{"token", "made up"}})["code"], 0);

    std::string token = server.loginToken("rich");
    EXPECT_EQ(post(web, "/ssoc/order/id", {{"token", token}})["code"], 0);
    now += day;
    server.step();
    EXPECT_NE(post(web, "/ssoc/order/id", {{"token", token}})["code"], 0) << "tokens expire";
    TestClient client(server);
    EXPECT_EQ(client.refusal(PlayerService::loginRequest(token, 1, "")), 10004);

    token = server.loginToken("rich");
    client.login(token);
    now += 2 * day;
    server.step();
    EXPECT_EQ(post(web, "/ssoc/order/id", {{"token", token}})["code"], 0) << "not while he plays";
}

TEST_F(ServerTest, SlowWebRequestsHoldUpNobody)
{
    const int port = std::stoi(server.accountUrl().substr(server.accountUrl().rfind(':') + 1));
    std::vector<int> slow;
    for (int i = 0; i < 16; ++i) {
        slow.push_back(::socket(AF_INET, SOCK_STREAM, 0));
        sockaddr_in name{};
        name.sin_family = AF_INET, name.sin_port = htons(std::uint16_t(port)), name.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        ASSERT_EQ(::connect(slow.back(), reinterpret_cast<sockaddr*>(&name), sizeof name), 0);
        ASSERT_EQ(::send(slow.back(), "POST", 4, MSG_NOSIGNAL), 4);
    }
    httplib::Client web(server.accountUrl());
    web.set_read_timeout(std::chrono::seconds(1));
    EXPECT_TRUE(web.Get("/ssoc/servers/1"));
    for (const int handle : slow) ::close(handle);
}

TEST_F(ServerTest, WhoeverGuessesPasswordsTakesNoMemory)
{
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "what is free is kept back there";
#endif
    const std::size_t before = inUse();
    std::atomic<bool> guessing = true;
    std::size_t most = 0;
    std::thread watcher([&] {
        while (guessing) most = std::max(most, inUse()), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    });
    std::vector<std::thread> guessers;
    for (int i = 0; i < 16; ++i)
        guessers.emplace_back([&] {
            httplib::Client web(server.accountUrl());
            web.set_read_timeout(60);
            EXPECT_GT(post(web, "/ssoc/login/test", {{"name", "rich"}, {"password", "guess"}})["code"], 0);
        });
    for (std::thread& guesser : guessers) guesser.join();
    guessing = false;
    watcher.join();
    EXPECT_LT(most, before + (64 << 20));
}

TEST_F(ServerTest, ASecondLoginEndsTheFirst)
{
    TestClient first(server), second(server);
    EXPECT_TRUE(first.login(server.loginToken("middle")));
    EXPECT_TRUE(second.login(server.loginToken("middle")));
    first.listen();
    EXPECT_EQ(first.leaveReason, "duplicate_login");
    EXPECT_TRUE(first.closed);
    EXPECT_EQ(second.refusal(GiftBagService::showGiftBagInfoRequest()), 0);
}

TEST_F(ServerTest, NonsenseEndsALineAndTheOthersPlayOn)
{
    using namespace std::string_literals;
    TestClient player(server);
    player.login(server.loginToken("new"));
    const std::pair<const char*, std::string> cases[] = {
        {"a frame that is too long", "\x7f\xff\xff\xff\x03"s},
        {"far more than anybody asks", frameBytes(FrameKind::request, std::string(longestRequest + 1, '1'))},
        {"an unknown kind", frameBytes(FrameKind(9), "")},
        {"a kind that only the gateway sends", frameBytes(FrameKind::leave, "")},
        {"no AMF3", frameBytes(FrameKind::request, "login secret-token")},
        {"no request", frameBytes(FrameKind::request, encodeAmf3(toValue(PlayerPowerNotify{7})))},
    };
    for (const auto& [what, bytes] : cases) {
        TestClient client(server);
        client.listen();
        log.clear();
        client.sendBytes(bytes);
        client.listen();
        EXPECT_TRUE(client.closed) << what;
        ASSERT_EQ(log.size(), 1u) << what;
        EXPECT_EQ(log[0].find("secret"), std::string::npos);
    }
    TestClient early(server, false);
    early.post(PlayerService::loginRequest("", 1, ""));
    early.listen();
    EXPECT_TRUE(early.closed) << "a request before a service was selected";
    {
        TestClient cutOff(server);
        cutOff.sendBytes("\x00\x00\x01"s);
    }

    EXPECT_EQ(player.refusal(Request<void>{"item.getPack", {}}), 99999) << "too few parameters";
    EXPECT_EQ(player.refusal(Request<void>{"item.getPack", {"first"}}), 99999) << "a text for a number";
    EXPECT_EQ(player.refusal(Request<void>{"item.getPack", {1, 2}}), 99999) << "too many";
    EXPECT_EQ(player.refusal(Request<void>{"dailyTask.getAward", {2147483647}}), 99999) << "a number that nothing has";
    EXPECT_NE(player.refusal(ItemService::expandRequest(0)), 0) << "a pack that nobody has";
    for (const char* progress : {"", "7", "7_", "_7", "7_8_9", "7_08", "here"})
        EXPECT_NE(player.refusal(PlayerService::saveGuideRequest(progress)), 0) << progress;
    EXPECT_EQ(player.refusal(PlayerService::loginRequest(server.loginToken("new"), 2, "")), 99999) << "a server that is not there";
    EXPECT_EQ(player.refusal(TrialService::testRequest()), 99999) << "an action that nobody serves";
    EXPECT_EQ(player.refusal(ItemService::getPackRequest(1)), 0);
}

TEST_F(ServerTest, ALineThatIsGivenUpTakesNoMemory)
{
    constexpr std::size_t unread = 24 << 20, more = 64 << 20;
    server::Gateway gateway("127.0.0.1", 0,
        {[&](const server::LinePtr& line, const Frame&) {
             line->send(FrameKind::message, std::string(unread, ' '));
             line->close();
         },
            [](const server::LinePtr&) {}, [](const std::string&) {}});
    const int client = connected(gateway);
    const std::string chatter(64 << 10, 'x'), query = frameBytes(FrameKind::queryServices, "");
    ASSERT_EQ(::send(client, query.data(), query.size(), 0), ssize_t(query.size()));
    for (int i = 0; i < 100; ++i) gateway.step(std::chrono::milliseconds(1));

    const std::size_t before = inUse();
    for (std::size_t sent = 0; sent < more; gateway.step()) {
        const ssize_t count = ::send(client, chatter.data(), chatter.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
        if (count > 0) sent += std::size_t(count);
        else ASSERT_EQ(errno, EAGAIN) << "the line is still there";
    }
    EXPECT_LT(inUse(), before + more / 4);
    ::close(client);
}

TEST_F(ServerTest, WithoutFilesForMoreLinesTheGatewayRests)
{
    server::Gateway gateway("127.0.0.1", 0, {[](const auto&, const auto&) {}, [](const auto&) {}, [](const auto&) {}});
    const int clients[] = {connected(gateway), connected(gateway)};
    rlimit files{};
    ::getrlimit(RLIMIT_NOFILE, &files);
    const rlimit none{0, files.rlim_max};
    ::setrlimit(RLIMIT_NOFILE, &none);
    const std::clock_t before = std::clock();
    for (int i = 0; i < 10; ++i) gateway.step(std::chrono::milliseconds(20));
    const double busy = double(std::clock() - before) / CLOCKS_PER_SEC;
    ::setrlimit(RLIMIT_NOFILE, &files);
    EXPECT_LT(busy, 0.1);
    for (const int client : clients) ::close(client);
}

TEST_F(ServerTest, SwitchesMakeTheServerMisbehave)
{
    TestClient client(server);
    client.login(server.loginToken("new"));

    server.command("refuse item.getPack 20012 1001 1");
    EXPECT_EQ(client.refusal(ItemService::getPackRequest(1)), 20012);
    EXPECT_EQ(jsonText(client.last<AppException>().params.at(0)), "1001");
    EXPECT_EQ(client.refusal(ItemService::getPackRequest(1)), 0) << "only the next one";

    server.command("delay item.getPack 2.5");
    int late = client.post(ItemService::getPackRequest(1));
    EXPECT_EQ(client.refusal(HeroService::getPlayerHerosRequest()), 0) << "others pass it";
    EXPECT_FALSE(client.answers.contains(late));
    now += 2500;
    client.listen();
    EXPECT_TRUE(client.answers.contains(late));

    server.command(R"(push SystemNotify {"type": 2, "content": "太尉来了"})");
    server.command("set level 30");
    server.command("give 1003 7");
    client.listen();
    EXPECT_EQ(client.last<SystemNotify>().content, "太尉来了");
    EXPECT_EQ(client.last<PlayerExpNotify>().level, 30);
    EXPECT_EQ(client.last<PackItemNotify>().item.value()->count, 7);

    server.command("hide");
    client.send(FrameKind::queryServices, "");
    client.listen();
    EXPECT_EQ(client.services, "[]");
    server.command("expire");
    EXPECT_EQ(client.refusal(PlayerService::reloginRequest(server.loginToken("new"), 1, "")), 10004);
    server.command("drop maintenance");
    client.listen();
    EXPECT_EQ(client.leaveReason, "maintenance");
    EXPECT_TRUE(client.closed);

    for (const char* line : {"", "fly", "refuse item.getPack", "delay item.getPack soon", "push SystemNotify {", "set level 3"})
        EXPECT_THROW(server.command(line), std::invalid_argument) << line;
}

TEST_F(ServerTest, OnlyNamedAccountsCommand)
{
    TestClient player(server), master(server);
    player.login(server.loginToken("new"));
    master.login(server.loginToken("master"));
    EXPECT_NE(player.refusal(GmService::execRequest("set gold 5")), 0);
    EXPECT_NE(master.refusal(GmService::execRequest("drop")), 0);
    master.heard();
    master.ask(GmService::execRequest("set gold 5"));
    EXPECT_EQ(master.last<PlayerCurrencyNotify>().value, 5);
}
