// Chat, friends and mail.
#include "manager/PlayerChatManager.h"
#include "modules/chat/ChatModule.h"
#include "modules/friends/FriendsModule.h"
#include "modules/friends/model/FriendsModel.h"
#include "modules/mail/MailListItem.h"
#include "modules/mail/MailModule.h"
#include "windows_test.h"

using Const = protocol::GameModelConst;

// Common ground of the chat, friends and mail tests. Messages can come in two ways: hear hands one
// straight to PlayerChatManager, as if another player had spoken, while say goes through the text
// field and the send button and so meets all the checks of the window.
class SocialWindowsTest : public WindowsTest {
protected:
    SocialWindowsTest() : WindowsTest("rich") {}

    std::string tip() { return app.textOf("text_tishineirong"); }
    // Throws if the widget is no ListView, so a wrong name fails the test instead of counting 0.
    int rows(const std::string& list) { return dynamic_cast<stage::ListView&>(app.wait(list)).count(); }
    void hear(const std::string& words, int channel = Const::PlayerChatNotify_CHANNEL_WORLD)
    {
        PlayerChatManager::getInstance().updateChatInfo({channel, 7, "老渔夫", 504, 30, 5000, 5, words, false, {}, {}});
    }
    void say(const std::string& words)
    {
        app.type("Text_ShuRuNeiRong", words);
        app.tap("btn_fasong");
    }
};

TEST_F(SocialWindowsTest, MessagesWaitTenSecondsByTheAppsOwnClock)
{
    ChatModule::openChatView();
    // An empty text is refused and must not start the waiting time, as the next message is sent at
    // once.
    say("");
    EXPECT_THAT(tip(), HasSubstr("请输入文字内容后再发送！"));
    say("大家好");
    app.until([this] { return rows("ListView_LiaoTianDuiHua") == 1; });
    EXPECT_THAT(app.textOf("Panel_WoFang"), HasSubstr("大家好"));
    // 8.5 seconds are too few; the 1.5 further down complete the ten.
    app.step(8.5);
    say("又是我");
    EXPECT_THAT(tip(), HasSubstr("每次发送消息需要间隔10秒"));
    // Measured by the device's clock, the wait would now last an hour longer.
    app.app().clock().step(-3600);  // the player sets his device back
    app.step(1.5);
    // Only the button: the refused text is still in the field.
    app.tap("btn_fasong");
    EXPECT_TRUE(app.until([this] { return rows("ListView_LiaoTianDuiHua") == 2; }));
}

TEST_F(SocialWindowsTest, RowsStayWhereTheyAreWhenNewsComes)
{
    // Fills the list to its limit of 100 before the view is opened.
    for (int i = 0; i < 100; ++i) hear(std::to_string(i));
    ChatModule::openChatView();
    auto& list = dynamic_cast<stage::ListView&>(app.wait("ListView_LiaoTianDuiHua"));
    // The widget itself is remembered, not its text. One more world message drops the first row
    // and moves this one up; the private message takes no row here, or the former third would be
    // on top.
    const stage::Widget* second = list.row(1);
    hear("新的", Const::PlayerChatNotify_CHANNEL_P2P);
    hear("最后");
    EXPECT_EQ(list.count(), 100);
    EXPECT_EQ(list.row(0), second);
    app.step(0.1);
    EXPECT_THAT(app.textOf("ListView_LiaoTianDuiHua"), HasSubstr("最后"));
}

TEST_F(SocialWindowsTest, WhoseHeroNobodyKnowsStillSpeaks)
{
    // The id belongs to no hero in the tables; the message must still get its row, and so must the
    // next one.
    app.server().command(R"(push PlayerChatNotify {"channel": 1, "playerId": 7, "name": "谁", "heroDataId": 987654, "content": "我是谁"})");
    app.step(0.1);
    hear("你好");
    ChatModule::openChatView();
    EXPECT_EQ(rows("ListView_LiaoTianDuiHua"), 2);
    app.step(0.1);
    EXPECT_THAT(app.textOf("ListView_LiaoTianDuiHua"), HasSubstr("我是谁"));
}

TEST_F(SocialWindowsTest, AGiftClaimedWhileTheFriendsAreFetchedStaysClaimed)
{
    FriendsModule::openFriendsView();
    FriendsModel& model = FriendsModel::getInstance();
    ASSERT_TRUE(app.until([&] { return model.getTipTimes() == 17; }));
    app.tap("btn_huoli");
    EXPECT_EQ(rows("ListView_huoli"), 17);
    // Holds the answer back so that an older list can arrive between the claim and its
    // confirmation.
    app.server().command("delay friend.getEnergy 0.5");
    app.tap("btn_lingqu");
    // Copied while the claim is under way, so it still offers the gift that was just tapped.
    const protocol::FriendsVo before = *model.getFriendsData();
    model.setFriendsData(before);  // which was on its way
    app.until([&] { return model.getTipTimes() == 16; });
    app.step(0.1);
    // 17 less the one claimed: the older list must not bring it back.
    EXPECT_EQ(rows("ListView_huoli"), 16);
    EXPECT_EQ(model.getTimesLeft(), 59);
    app.tap("btn_yijianlingqu");
    EXPECT_TRUE(app.until([&] { return rows("ListView_huoli") == 0; }));
    EXPECT_EQ(model.getTipTimes(), 0);
    model.setFriendsData(before);
    model.gotEnergy(987'654);
    EXPECT_EQ(model.getTimesLeft(), 59) << "one that had come since";
}

TEST_F(SocialWindowsTest, AGiftWhoseAnswerWasLostIsNoLongerOffered)
{
    FriendsModule::openFriendsView();
    ASSERT_TRUE(app.until([] { return FriendsModel::getInstance().getTipTimes() == 17; }));
    app.tap("btn_huoli");
    // The server takes the claim but its answer never arrives, so the client can learn of it only
    // after reconnecting.
    app.server().command("lose friend.getEnergy");
    app.tap("btn_lingqu");
    app.wait("ReconnectHintUI", 2);
    app.step(0.5);
    app.tap("ReconnectHintUI/Btn_ChongXinLianJie");
    app.waitGone("ReconnectUI");
    app.step(0.5);
    // The lists fetched anew agree with the server: one gift fewer, and one claim used.
    EXPECT_EQ(rows("ListView_huoli"), 16);
    EXPECT_THAT(app.textOf("FriendsView/text_cishu"), HasSubstr("59"));
}

TEST_F(SocialWindowsTest, TheListOfFriendsKeepsItsPlaceWhenOneComes)
{
    FriendsModule::openFriendsView();
    app.until([] { return FriendsModel::getInstance().getFriendsData().has_value(); });
    app.step(0.2);
    app.drag("Panel_liebiao", {0, 300});
    // Lets the list come to rest; otherwise the text could change through the drag and not through
    // the push.
    app.step(2);
    const std::string seen = app.textOf("Panel_liebiao");
    app.server().command(R"(push FriendOnlineNotify {"friendId": 12345, "online": true})");
    app.step(0.5);
    EXPECT_EQ(app.textOf("Panel_liebiao"), seen);
}

TEST_F(SocialWindowsTest, MailIsCountedInPeriodsOfADay)
{
    constexpr std::int64_t hour = 3'600'000;
    // Whole periods of 24 hours count, not dates: 23 hours are still today, 30 make one day, 50
    // two and 80 three. At -5 the mail lies in the future, as with a clock set wrong, and counts
    // as today.
    const std::pair<int, const char*> cases[] = {{-5, "今天"}, {23, "今天"}, {30, "昨天"}, {50, "前天"}, {80, "3天前"}};
    for (const auto& [hours, text] : cases) EXPECT_EQ(MailListItem::getDaysAgo(1000 * hour, (1000 + hours) * hour), text) << hours;
}

TEST_F(SocialWindowsTest, MailThatCameWhileNobodyLookedIsAnnounced)
{
    // Sets the mark first, so that the check after opening proves that the view clears it.
    PlayerChatManager::getInstance().updateMailNotify();
    MailModule::openMailView();
    EXPECT_FALSE(PlayerChatManager::getInstance().hasNewMail());
    app.server().command("push NewMailNotify {}");
    app.step(0.1);
    EXPECT_TRUE(PlayerChatManager::getInstance().hasNewMail());
}

/// From a server that lets everything through.
TEST_F(SocialWindowsTest, HostileTextsStayInTheirPlaces)
{
    // In the raw string the backslashes stay as they are and become line breaks and invisible
    // characters only when the JSON is read. 1 << 20 adds 1'048'576 letters.
    const std::string bad = R"(\n\n\n\u202e系统\u200b%s{}${name})" + std::string(1 << 20, 'x');
    app.server().command(
        R"(push PlayerChatNotify {"channel": 1, "playerId": 7, "name": ")" + bad + R"(", "heroDataId": 504, "content": ")" + bad + R"("})");
    app.step(0.2);
    // The line breaks and invisible characters are gone, and the name ends after eight characters;
    // %s and {} appear as plain text and are not filled in.
    EXPECT_THAT(app.textOf("text_chat"), HasSubstr("系统%s{}${ 说："));
    ChatModule::openChatView();
    app.step(0.2);
    const std::string row = app.textOf("Panel_DuiFang");
    EXPECT_THAT(row, HasSubstr("系统%s{}${name}xxx"));
    // In bytes, for name and message together: the megabyte must have been cut before it reached
    // the row.
    EXPECT_LT(row.size(), 150u);
}
