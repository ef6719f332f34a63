#include "manager/PlayerChatManager.h"
#include "modules/chat/ChatModule.h"
#include "modules/guild/GuildModule.h"
#include "modules/guild/model/GuildModel.h"
#include "protocol/services/player.h"
#include "windows_test.h"

using Const = protocol::GameModelConst;

namespace {

/// The first one of a list has a hero whom the tables do not know.
template <class Row, class Text> void makeUnknown(protocol::Value& message, Text Row::*text, std::vector<std::string>& shown)
{
    if (message.record()->className() != protocol::Amf3Response::className) return;
    auto response = protocol::fromValue<protocol::Amf3Response>(message);
    const protocol::List* list = response.result.list();
    if (!list || list->empty() || !list->front().record() || list->front().record()->className() != Row::className) return;
    auto rows = protocol::fromValue<std::vector<Row>>(response.result);
    rows.front().playerHeroDataId = 987'654;
    shown = {rows[0].*text, rows.at(1).*text};
    response.result = protocol::toValue(rows);
    message = protocol::toValue(response);
}

}  // namespace

class GuildWindowsTest : public WindowsTest {
protected:
    void notify(int result, const std::string& guild = "")
    {
        app.server().command("push ExamineVerifyNotify {\"applyResult\": " + std::to_string(result) + ", \"guildId\": \"" + guild + "\"}");
        app.step(0.3);
    }
    int rows() { return dynamic_cast<stage::ListView&>(app.wait("ListView_shanzhaixinxi")).count(); }
};

TEST_F(GuildWindowsTest, WhoHasLeftAGuildWaitsAlsoWhileThePhoneSleeps)
{
    constexpr int hour = 3'600'000;
    GuildModel::getInstance().setCoolingCountDown(2 * hour);
    app.app().clock().step(3600);
    EXPECT_EQ(GuildModel::getInstance().getCoolingCountDown(), hour);
    app.app().clock().step(2 * 3600);
    EXPECT_EQ(GuildModel::getInstance().getCoolingCountDown(), 0);
}

TEST_F(GuildWindowsTest, OnlyTheAwaitedAnswerFillsTheList)
{
    GuildModule::openGuildView();
    ASSERT_TRUE(app.until([this] { return rows() == 6; })) << "ten guilds, and the row for more";
    app.drag("ListView_shanzhaixinxi", {0, 3000});
    app.step(2);
    app.server().command("delay guild.getGuildList 0.5");
    app.tap("btn_gengduo");
    app.tap("btn_gengduo");
    app.step(1);
    EXPECT_EQ(rows(), 7) << "the second page once";

    GuildModel::getInstance().updataGuildList();
    app.until([this] { return rows() == 6; });
    app.drag("ListView_shanzhaixinxi", {0, 3000});
    app.step(2);
    app.server().command("delay guild.getGuildList 0.5");
    app.tap("btn_gengduo");
    app.type("text_shanzhaishuru", "清风");
    app.tap("btn_chazhao");
    app.step(1);
    EXPECT_EQ(rows(), 1) << "what was found stays";
    app.tap("text_shanzhaishuru");
    for (int character = 0; character < 2; ++character) app.app().keys().erase();
    EXPECT_TRUE(app.until([this] { return rows() == 6; })) << "until the field is emptied";
}

TEST_F(GuildWindowsTest, AcceptedWhileTheFoundingWindowIsOpen)
{
    GuildModule::openGuildView();
    GuildModule::openGuildCreateView();
    app.step(0.3);
    app.server().command("as wu guild.createGuild 2 新的山寨");
    app.step(0.3);
    notify(Const::ExamineVerifyNotify_AGREE_JOIN_GUILD, PlayerManager::getInstance().getPlayerInfo()->guildId.text());
    EXPECT_TRUE(shown("GuildView"));
    EXPECT_FALSE(shown("GuildApplyView") || shown("GuildCreateView"));
}

TEST_F(GuildWindowsTest, WhoseHeroNobodyKnowsStandsInTheListsWithoutAPicture)
{
    app.login("li", "rich");
    app.wait("MainView3");
    std::vector<std::string> texts;
    app.tells = [&](protocol::Value& message) {
        makeUnknown(message, &protocol::MemberListVo::name, texts);
        makeUnknown(message, &protocol::ExamineVerifyVo::name, texts);
        makeUnknown(message, &protocol::GuildDynamicVo::content, texts);
    };
    const auto check = [&](const std::string& window) {
        ASSERT_TRUE(app.until([&] { return !texts.empty(); }));
        app.step(0.2);
        for (const std::string& text : texts) EXPECT_THAT(app.textOf(window), HasSubstr(text));
        texts.clear();
    };
    GuildModule::openGuildMemberView();
    check("GuildMemberView");
    app.tap("btn_shenheliebiao");
    check("GuildMemberView");
    GuildModule::openGuildDynamicView();
    check("GuildDynamicView");
}

TEST_F(GuildWindowsTest, WhoIsExpelledSeesTheCityAndNoLongerHearsTheGuild)
{
    app.server().command("as wu guild.createGuild 2 新的山寨");
    app.step(0.3);
    PlayerChatManager::getInstance().updateChatInfo({Const::PlayerChatNotify_CHANNEL_GUILD, 7, "老渔夫", 504, 30, 5000, 0, "机密", false, {}, {}});
    GuildModule::openGuildView();
    GuildModule::openGuildMemberView();
    GuildModule::openGuildShopView();
    ChatModule::openChatView(Const::PlayerChatNotify_CHANNEL_GUILD);
    app.step(0.3);
    notify(Const::ExamineVerifyNotify_KICK_OUT_GUILD);
    for (const char* window : {"GuildView", "GuildMemberView", "GuildShopView", "ChatView"}) EXPECT_FALSE(shown(window)) << window;
    EXPECT_TRUE(PlayerChatManager::getInstance().getGuildChatInfo().empty());
    app.log.clear();
    app.step(5);
    EXPECT_FALSE(shown("text_tishineirong"));

    notify(Const::ExamineVerifyNotify_AGREE_JOIN_GUILD, "5");
    app.server().command("delay guild.getPlayerGuild 1");
    GuildModule::openGuildView();
    app.step(0.3);
    EXPECT_THAT(app.textOf("GuildView"), Not(HasSubstr("新的山寨"))) << "that was the former one";
}
