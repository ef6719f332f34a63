/*
 * Redeems gift codes over the server's web address while a game client watches the things arrive.
 * The login token ties the two together, since the same one names the role in both. Covered are
 * repeated, expired, guessed and simultaneous codes, roles that do not exist yet and packs without
 * room, and lastly the list of news.
 */
#include <future>
#include <httplib.h>

#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "protocol/game_model_const.h"
#include "protocol/services/gift_bag.h"
#include "test_client.h"

using namespace protocol;

namespace {

// Inherits the constructors of ServerTest, so that the fixture derived from it below can pass an
// argument on.
class GiftCodesTest : public ServerTest {
protected:
    using ServerTest::ServerTest;

    TestClient client{server};
    const std::string token = server.loginToken("tester", "middle");

    void SetUp() override { client.login(token); }

    // An empty whose stands for the tester. Every call opens its own connection, so several
    // threads may send at once. Without a response the result is a null JSON value, on which
    // value() throws and so fails the test.
    nlohmann::json send(const std::string& code, const std::string& serverId = "1", std::string whose = {}) const
    {
        httplib::Client web(server.accountUrl());
        auto response =
            web.Post("/ssoc/giftbag/exchange", httplib::Params{{"code", code}, {"serverId", serverId}, {"token", whose.empty() ? token : whose}});
        return response ? nlohmann::json::parse(response->body) : nlohmann::json{};
    }
    // Empty when the answer has no message, which is how a success reads here.
    std::string refusal(const std::string& code) const { return send(code).value("msg", ""); }
    int count(int item)
    {
        client.listen();
        int sum = 0;
        // Adds up all places in the pack, as one item may lie in several.
        for (const auto& each : client.ask(ItemService::getPackRequest(GameModelConst::GridPackVo_PACK_TYPE_PROPS)).items)
            if (each->itemId == item) sum += each->count;
        return sum;
    }
};

struct LongGiftCodesTest : GiftCodesTest {
    LongGiftCodesTest() : GiftCodesTest(0) {}
};

constexpr int bottle = 1644;

}  // namespace

TEST_F(GiftCodesTest, ACodeBringsItsThingsOnceToEachRole)
{
    const int before = count(bottle);
    // Blanks around the code and small letters are forgiven. The answer lists id;count pairs, so
    // 1644;5 is the five bottles counted next.
    EXPECT_EQ(send(" liangshan108 ").at("infos").at("propInfo"), "1;10000,1644;5,1003;10");
    EXPECT_EQ(count(bottle), before + 5);
    EXPECT_EQ(refusal("LIANGSHAN108"), "您已经用过这个兑换码");
    EXPECT_EQ(count(bottle), before + 5);
    EXPECT_EQ(send("LIANGSHAN108", "1", server.loginToken("other", "new")).value("code", -1), 0);
    // The default of -1 keeps a missing code apart from 0, which means success.
    EXPECT_EQ(send("LIANGSHAN108", "7").value("code", -1), 5);
    EXPECT_EQ(send("LIANGSHAN108", "1", "nobody's").value("code", -1), 3);
}

TEST_F(GiftCodesTest, WhoHasNoRoleYetGetsTheThingsWithIt)
{
    const std::string early = server.loginToken("early", "");
    EXPECT_EQ(send("LIANGSHAN108", "1", early).value("code", -1), 0);
    client.listen();
    TestClient newcomer(server);
    EXPECT_FALSE(newcomer.login(early));
    newcomer.ask(PlayerService::createRoleRequest("史大郎", 1, 1));
    newcomer.listen();
    // Two of the code's three entries are things; the silver does not lie in this pack.
    EXPECT_EQ(newcomer.ask(ItemService::getPackRequest(GameModelConst::GridPackVo_PACK_TYPE_PROPS)).items.size(), 2u);
}

TEST_F(LongGiftCodesTest, EndWithTheirLastDay)
{
    server.command("clock 2028-03-01 10:00");
    EXPECT_EQ(refusal("XINNIAN2026"), "这个兑换码已经过期");
}

TEST_F(GiftCodesTest, TwoLinesAtOncePayOnce)
{
    const int before = count(bottle);
    {
        // The destructor of a future from std::async waits for its thread, so leaving this block
        // means that all eight requests are done before the bottles are counted.
        std::vector<std::future<void>> lines;
        for (int line = 0; line < 8; ++line) lines.push_back(std::async(std::launch::async, [this] { send("LIANGSHAN108"); }));
    }
    EXPECT_EQ(count(bottle), before + 5);
}

TEST_F(GiftCodesTest, WhoGuessesHasToWait)
{
    // Does not count as a guess: with it, the tenth guess below would already be the eleventh and
    // get the other message.
    EXPECT_NE(refusal(std::string(10'000, 'x')), "") << "no code is as long as that";
    for (const char* wrong : {"a&b=c%20 好汉", "' OR 1=1 --", ""}) EXPECT_EQ(refusal(wrong), "没有这个兑换码");
    // Three wrong codes above and seven here make ten, after which even a right one is refused.
    for (int guess = 4; guess <= 10; ++guess) EXPECT_EQ(refusal("GUESS" + std::to_string(guess)), "没有这个兑换码");
    EXPECT_EQ(refusal("LIANGSHAN108"), "试错的次数太多，请一分钟后再来");
    EXPECT_EQ(send("LIANGSHAN108", "1", server.loginToken("other", "new")).value("code", -1), 0) << "others may";
    now += minute;
    server.step();
    EXPECT_EQ(refusal("LIANGSHAN108"), "");
}

TEST_F(GiftCodesTest, WhatFindsNoRoomWaitsInTheAwardCentre)
{
    const std::string fresh = server.loginToken("packed", "new");
    TestClient packed(server);
    packed.login(fresh);
    int kinds = 0;
    // Fills the pack with up to 100 kinds, leaving out the two that the code brings, which could
    // otherwise join a pile already there. The counter stands last in the condition, so only
    // fitting rows raise it.
    for (const ItemData& row : DataCache::getDataList<ItemData>())
        if (row.kind() == "PropsData" && !row.props().virtual_ && row.id() != bottle && row.id() != 1003 && ++kinds <= 100)
            server.command("give " + std::to_string(row.id()) + " 1");
    EXPECT_EQ(send("LIANGSHAN108", "1", fresh).value("code", -1), 0);
    packed.listen();
    const auto waiting = packed.ask(RewardService::getRewardsRequest()).rewards;
    ASSERT_EQ(waiting.size(), 1u);
    EXPECT_EQ(waiting[0].items.size(), 2u) << "silver needs no room";
}

TEST_F(GiftCodesTest, TheNewestNewsComeFirst)
{
    httplib::Client web(server.accountUrl());
    const auto news = nlohmann::json::parse(web.Get("/ssoc/notice/list?serverId=1&comefrom=")->body).at("infos");
    ASSERT_GE(news.size(), 4u);
    EXPECT_NE(news.at(0).at("content").get<std::string>().find("LIANGSHAN108"), std::string::npos);
}
