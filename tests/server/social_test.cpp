/*
 * Plays chat, friendship and mail between two clients on one server. Usually one of them acts, and
 * the notices, mail or friend list of the other show what arrived; notices wait in the socket
 * until that client listens or asks. Time stands still unless a test moves it with pass, and the
 * limits by minute and by day depend on that.
 */
#include <algorithm>

#include "protocol/game_model_const.h"
#include "protocol/services/chat.h"
#include "protocol/services/friend.h"
#include "protocol/services/mail.h"
#include "test_client.h"

using namespace protocol;
using Const = GameModelConst;

/// Two players, and the server's own people.
class SocialTest : public ServerTest {
protected:
    static constexpr int world = Const::PlayerChatNotify_CHANNEL_WORLD, privately = Const::PlayerChatNotify_CHANNEL_P2P,
                         guild = Const::PlayerChatNotify_CHANNEL_GUILD;

    SocialTest()
    {
        one.login(server.loginToken("one", "middle"));
        two.login(server.loginToken("two", "middle"));
        one.listen();
    }

    Id idOf(TestClient& client) { return client.last<PlayerNotify>().player.id; }
    std::string nameOf(TestClient& client) { return client.last<PlayerNotify>().player.name; }
    // The newest mail comes first, so [0] is what has just arrived. Kind 100 brings applications
    // and friends' words alike.
    std::vector<MailVo> mails(TestClient& client, int kind = 100) { return client.ask(MailService::checkMailsRequest(1, kind)).elements; }
    bool areFriends()
    {
        const auto friends = one.ask(FriendService::getFriendsRequest()).friends;
        return std::any_of(friends.begin(), friends.end(), [&](const FriendVo& each) { return each.friendPlayerId == idOf(two); });
    }
    // Takes the newest mail of two for the application, so nothing else may reach his box in
    // between. The 1 accepts; a 2 refuses.
    void befriend()
    {
        one.ask(FriendService::applyFriendRequest(idOf(two)));
        two.ask(FriendService::handleApplicationRequest(mails(two)[0].id, 1));
    }
    // Each listen also steps the server, which thus notices the new time before the test goes on.
    void pass(std::int64_t time)
    {
        now += time;
        one.listen(), two.listen();
    }

    TestClient one{server}, two{server};
};

TEST_F(SocialTest, TheWorldIsFreeTenTimesADayFromLevelTwentyOn)
{
    server.command("set silver 25");
    // Ten are free and the other two cost 10 each: 25 - 2 * 10 = 5, too little for a thirteenth.
    for (int i = 0; i < 12; ++i) one.ask(ChatService::chatRequest(world, "", "第" + std::to_string(i) + "句"));
    EXPECT_EQ(one.last<PlayerCurrencyNotify>().value, 5);
    EXPECT_EQ(one.refusal(ChatService::chatRequest(world, "", "还有")), 10006);
    two.listen();
    const auto heard = two.last<PlayerChatNotify>();
    EXPECT_EQ(heard.content, "第11句");
    EXPECT_EQ(heard.playerId, idOf(one));
    server.command("set level 19");
    EXPECT_EQ(one.refusal(ChatService::chatRequest(world, "", "你好")), 10013);
}

TEST_F(SocialTest, PrivateWordsReachBothAndGuildsAreForMembers)
{
    one.ask(ChatService::chatRequest(privately, nameOf(two), " 你好\n"));
    two.listen();
    for (TestClient* client : {&one, &two}) {
        const auto heard = client->last<PlayerChatNotify>();
        EXPECT_EQ(heard.content, "你好");
        EXPECT_EQ(heard.toName, nameOf(two));
    }
    EXPECT_EQ(one.refusal(ChatService::chatRequest(privately, "没有这个人", "你好")), 10012);
    EXPECT_EQ(one.refusal(ChatService::chatRequest(privately, "新来的", "你好")), 10010);
    EXPECT_EQ(one.refusal(ChatService::chatRequest(guild, "", "你好")), 41002);
}

TEST_F(SocialTest, NobodyTalksWithoutEnd)
{
    // The clock stands still, so all twenty fall into one minute. Applications to friends come
    // under the same limit, and a minute later it is open again.
    for (int i = 0; i < 20; ++i) one.ask(ChatService::chatRequest(privately, nameOf(two), "喂"));
    EXPECT_EQ(one.refusal(ChatService::chatRequest(privately, nameOf(two), "喂")), 40009);
    EXPECT_EQ(one.refusal(FriendService::applyFriendRequest(idOf(two))), 40009);
    pass(minute);
    one.ask(ChatService::chatRequest(privately, nameOf(two), "喂"));

    one.ask(ChatService::friendRequest());
    EXPECT_TRUE(one.last<PlayerChatNotify>().friend_);
    EXPECT_EQ(one.refusal(ChatService::friendRequest()), 40009);
    two.listen();
    EXPECT_TRUE(two.last<PlayerChatNotify>().friend_);
    befriend();
    pass(minute);
    one.ask(ChatService::friendRequest());
    two.listen();
    EXPECT_FALSE(two.last<PlayerChatNotify>().friend_) << "he has him already";
}

TEST_F(SocialTest, AnApplicationIsAnsweredOnce)
{
    EXPECT_EQ(one.refusal(FriendService::applyFriendRequest(idOf(one))), 40005);
    one.ask(FriendService::applyFriendRequest(idOf(two)));
    EXPECT_EQ(one.refusal(FriendService::applyFriendRequest(idOf(two))), 40003);
    const MailVo mail = mails(two, Const::MailVo_MAIL_TYPE_FRIEND)[0];
    EXPECT_EQ(mail.optType, Const::MailVo_OPT_TYPE_APPLAY_FRIEND);
    // The mail is looked for in the asker's own box. One already answered gives the same number
    // below, so a refusal cannot be turned into a yes afterwards.
    EXPECT_EQ(one.refusal(FriendService::handleApplicationRequest(mail.id, 1)), 40011) << "in somebody else's mail";
    two.ask(FriendService::handleApplicationRequest(mail.id, 2));
    EXPECT_FALSE(areFriends());
    EXPECT_EQ(two.refusal(FriendService::handleApplicationRequest(mail.id, 1)), 40011);

    befriend();
    EXPECT_TRUE(areFriends());
    EXPECT_TRUE(one.last<FriendOnlineNotify>().online);
    EXPECT_EQ(one.refusal(FriendService::applyFriendRequest(idOf(two))), 40002);
    one.ask(FriendService::leaveWordsRequest(idOf(two), "酒在桌上"));
    EXPECT_EQ(mails(two)[0].content, "酒在桌上");
    two.ask(FriendService::deleteFriendRequest(idOf(one)));
    EXPECT_FALSE(areFriends());
    EXPECT_EQ(one.refusal(FriendService::leaveWordsRequest(idOf(two), "喂")), 40012);
}

TEST_F(SocialTest, EnergyGoesOnceADayToEachFriend)
{
    befriend();
    server.command("set energy 20");
    one.ask(FriendService::giveEnergyRequest(idOf(two)));
    EXPECT_EQ(one.refusal(FriendService::giveEnergyRequest(idOf(two))), 40006);
    const int gift = two.ask(FriendService::getFriendsRequest()).energyRecords.at(0).id;
    // Claims what waits and gives to the giver in return: two gets 20 + 1 = 21, has 60 - 1 = 59
    // claims left, and one finds a gift in his own list.
    EXPECT_EQ(two.ask(FriendService::getEnergysAndGiveRequest()).gotEnergyIds, std::vector{gift});
    EXPECT_EQ(two.last<PlayerCurrencyNotify>().value, 21) << "beyond the limit";
    EXPECT_EQ(two.refusal(FriendService::getEnergyRequest(gift)), 40007);
    const FriendsVo friends = two.ask(FriendService::getFriendsRequest());
    EXPECT_EQ(friends.timesLeft, 59);
    EXPECT_TRUE(friends.energyRecords.empty());
    EXPECT_EQ(one.ask(FriendService::getFriendsRequest()).energyRecords.size(), 1u) << "given back";
    pass(day);
    one.ask(FriendService::giveEnergyRequest(idOf(two)));
}

TEST_F(SocialTest, SixtyGiftsADayCanBeClaimed)
{
    TestClient rich{server};
    rich.login(server.loginToken("three", "rich"));
    for (int days = 0; days < 5; ++days) pass(day);  // his friends give each day
    EXPECT_EQ(rich.ask(FriendService::getEnergysAndGiveRequest()).gotEnergyIds.size(), 60u);
    const FriendsVo friends = rich.ask(FriendService::getFriendsRequest());
    EXPECT_EQ(friends.timesLeft, 0);
    // Takes a gift that is still there, so it is the daily limit that refuses, and not a gift
    // already claimed, which would give 40007.
    EXPECT_EQ(rich.refusal(FriendService::getEnergyRequest(friends.energyRecords.at(0).id)), 40008);
}

TEST_F(SocialTest, WhoPlaysAloneFindsAWorld)
{
    int accepted = 0;
    for (int round = 0; round < 8; ++round) {
        // A refusal of 0 means that the application was taken, not yet that it was accepted. The
        // minute between rounds renews the number of requests allowed.
        for (const FriendVo& each : one.ask(FriendService::recommendFriendsRequest()).friends)
            accepted += one.refusal(FriendService::applyFriendRequest(each.friendPlayerId)) == 0;
        pass(minute);
    }
    EXPECT_GE(accepted, 50);
    const FriendsVo friends = one.ask(FriendService::getFriendsRequest());
    EXPECT_GE(friends.friends.size(), 25u);
    EXPECT_GE(friends.energyRecords.size(), 20u);

    const auto there = std::find_if(friends.friends.begin(), friends.friends.end(), [](const FriendVo& each) { return each.online; });
    ASSERT_NE(there, friends.friends.end());
    one.ask(ChatService::chatRequest(privately, there->name, "你好"));
    pass(minute / 4);
    // The sender hears his own words too, addressed to the friend. His own id as addressee
    // therefore proves that this one is the reply.
    EXPECT_EQ(one.last<PlayerChatNotify>().toPlayerId, idOf(one)) << "the greeting is returned";
    for (int i = 0; i < 5; ++i) pass(minute);
    EXPECT_EQ(one.last<PlayerChatNotify>().channel, world) << "somebody has something to say";
}

TEST_F(SocialTest, SearchesFindTheExactNameFirst)
{
    const auto found = one.ask(FriendService::seekFriendRequest("云")).friends;
    EXPECT_EQ(found.size(), 20u);
    EXPECT_TRUE(std::all_of(found.begin(), found.end(), [](const FriendVo& each) { return each.name.find("云") != std::string::npos; }));
    EXPECT_EQ(one.ask(FriendService::seekFriendRequest(found[9].name)).friends[0].name, found[9].name);
    EXPECT_TRUE(one.ask(FriendService::seekFriendRequest("没有这个人")).friends.empty());
}

TEST_F(SocialTest, NewMailIsToldAgainAfterALoginUntilTheBoxOpens)
{
    const std::string token = server.loginToken("two");
    one.ask(FriendService::applyFriendRequest(idOf(two)));
    // Each call connects anew as two and gathers the classes heard since then. The box is opened
    // just when there was news, so the second login must bring none.
    const auto told = [&] {
        TestClient again{server};
        again.login(token);
        const auto heard = again.heard();
        const bool news = std::count(heard.begin(), heard.end(), "NewMailNotify");
        if (news) mails(again);
        return news;
    };
    EXPECT_TRUE(told());
    EXPECT_FALSE(told());
}

TEST_F(SocialTest, TheBoxHasPagesOfTenAndKeepsAHundred)
{
    befriend();
    for (int i = 0; i < 110; ++i) {
        // Twenty a minute are allowed. The wait at i = 0 is needed as well, since the application
        // in befriend counts: without it the letter with i = 19 would be number 21.
        if (i % 20 == 0) pass(minute);
        one.ask(FriendService::leaveWordsRequest(idOf(two), "第" + std::to_string(i) + "封"));
    }
    const MailPageVo last = two.ask(MailService::checkMailsRequest(10, 100));
    EXPECT_EQ(last.totalElements, 100);
    EXPECT_EQ(last.totalPages, 10);
    // The newest hundred are kept, 109 down to 10, so the oldest of them closes the last page.
    EXPECT_EQ(last.elements.back().content, "第10封");
    EXPECT_EQ(two.refusal(MailService::checkMailsRequest(11, 100)), 10000);
    EXPECT_EQ(two.ask(MailService::checkMailsRequest(1, Const::MailVo_MAIL_TYPE_SYSTEM)).totalPages, 0);
}

/// Whatever is written, others read one line of words, or nothing at all; and no log repeats it.
TEST_F(SocialTest, HostileTextsAreCleanedOrRefused)
{
    befriend();
    // A mark that turns the reading direction, a space without width, and bytes that are not
    // UTF-8. The last is joined to bcd at run time, because within one literal the escape \x80
    // would swallow those letters as hex digits.
    const std::string reversed = "\u202e钱万十", hidden = "行者武二\u200b", broken = "a\xff\xc0\x80";
    // Chat and friends' words share the column message. Search and names measure the text before
    // cleaning it: fifty line breaks get the same numbers there as 50,000 letters, whereas four
    // invisible characters are short enough and fail for what is left of them.
    const struct {
        std::string text;
        int message, search, name;  // refused with
        std::string read;           // else
    } cases[] = {
        {std::string(50, '\n'), 40013, 40010, 10002, ""},
        {std::string(3, '\n') + "系统：恭喜", 0, 0, 10018, "系统：恭喜"},
        {"\u200b\u2060\ufeff\u200b", 40013, 40013, 10018, ""},
        {reversed, 0, 0, 10018, "钱万十"},
        {hidden, 0, 0, 10018, "行者武二"},
        {broken + "bcd", 0, 0, 10018, "abcd"},
        {std::string(50'000, 'x'), 40010, 40010, 10002, ""},
        {"%s{}${n}", 0, 0, 0, "%s{}${n}"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.text.substr(0, 20));
        // Up to three texts go out in each case, 24 in eight cases, which is more than one minute
        // allows.
        pass(minute);
        EXPECT_EQ(one.refusal(ChatService::chatRequest(world, "", each.text)), each.message);
        EXPECT_EQ(one.refusal(ChatService::chatRequest(privately, nameOf(two), each.text)), each.message);
        if (!each.message) {
            EXPECT_EQ(one.last<PlayerChatNotify>().content, each.read);
        }
        EXPECT_EQ(one.refusal(FriendService::leaveWordsRequest(idOf(two), each.text)), each.message);
        if (!each.message) {
            EXPECT_EQ(mails(two)[0].content, each.read);
        }
        EXPECT_EQ(one.refusal(FriendService::seekFriendRequest(each.text)), each.search);
        EXPECT_EQ(one.refusal(ChatService::chatRequest(privately, each.text, "你好")), 10012);

        TestClient fresh{server};
        // One account serves all the cases, since a role is created in the last one only.
        fresh.login(server.loginToken("fresh", ""));
        EXPECT_EQ(fresh.refusal(PlayerService::createRoleRequest(each.text, 1, 1)), each.name);
    }
    // The front is read only if the log has a line, as the message is built on failure alone.
    EXPECT_TRUE(log.empty()) << log.front();
}
