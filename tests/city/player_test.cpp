#include "city_test.h"
#include "manager/PlayerChatManager.h"
#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"
#include "protocol/services/player.h"
#include "stage/widgets/progress_bar.h"

TEST_F(CityTest, ThePlayersValuesFollowTheServer)
{
    enter();
    say("push PlayerCurrencyNotify {\"type\":7,\"value\":0}");
    PlayerManager& players = PlayerManager::getInstance();
    protocol::PlayerInfo player = *players.getPlayerInfo();
    player.stamina = 130, player.staminaLimit = 100, player.energy = 5, player.energyLimit = 20;
    players.setPlayerInfo(player);
    EXPECT_THAT(app.textOf("power_no"), HasSubstr("130/100"));
    EXPECT_EQ(dynamic_cast<stage::ProgressBar&>(app.wait("pb_power")).percent(), 100);
    EXPECT_THAT(app.textOf("energy_no"), HasSubstr("5/20"));
    EXPECT_EQ(dynamic_cast<stage::ProgressBar&>(app.wait("pb_energy")).percent(), 25);
}

/// Whatever was open before: his card has widgets of the same names.
TEST_F(CityTest, ANewLevelStandsAtHisPortrait)
{
    enter();
    app.tap("btn_set_nor");
    app.tap("Panel_heidi2");
    say("push PlayerExpNotify {\"exp\":34,\"level\":31}");
    EXPECT_EQ(app.textOf("bg_touxiangdikuang/text_dengji"), "31 ");
}

TEST_F(CityTest, TheLastWordsSaidAreShown)
{
    enter();
    const std::string me = PlayerManager::getInstance().getPlayerInfo()->id.text();
    const auto said = [&](const std::string& message) {
        say("push PlayerChatNotify {\"name\":\"甲\",\"content\":\"hi\"," + message + "}");
        return app.textOf("text_chat");
    };
    EXPECT_THAT(said("\"channel\":1"), HasSubstr("甲 说：hi"));
    EXPECT_THAT(said("\"channel\":2,\"toPlayerId\":\"" + me + "\""), HasSubstr("甲对你 说：hi"));
    EXPECT_THAT(said("\"channel\":2,\"toPlayerId\":\"x\",\"toName\":\"乙\""), HasSubstr("你对乙 说：hi"));
}

TEST_F(CityTest, NoticesRunThroughOneAfterTheOther)
{
    enter();
    say("push SystemNotify {\"type\":2,\"content\":\"第一\"}");
    say("push SystemNotify {\"type\":2,\"content\":\"第二\"}");
    app.wait("Panel_notice", 2);
    EXPECT_THAT(app.textOf("Panel_notice"), HasSubstr("第一"));
    const double width = app.look("Panel_notice")->size().width + dynamic_cast<stage::Text&>(app.wait("text_notice")).textWidth();
    app.step(width / 55 - 0.5);
    EXPECT_THAT(app.textOf("Panel_notice"), HasSubstr("第一"));
    app.step(1.6);
    EXPECT_THAT(app.textOf("Panel_notice"), HasSubstr("第二"));
    app.waitGone("Panel_notice", 20);
    app.step(3);
    EXPECT_FALSE(shown("Panel_notice"));
}

TEST_F(CityTest, ThePlayersCardCountsDown)
{
    enter("rich");
    const auto expectTimes = [&](const char* next, const char* full) {
        EXPECT_THAT(app.textOf("text_energyhuifu01"), HasSubstr(next));
        EXPECT_THAT(app.textOf("text_energyman01"), HasSubstr(full));
    };
    const std::size_t timers = app.app().scheduler().count();
    app.server().command("set stamina 148");  // of 150: a point takes six minutes
    app.step(359 - 1.5);
    app.tap("bg_touxiangdikuang");
    app.tap("btn_close_nor");  // before the answer
    app.tap("bg_touxiangdikuang");
    app.step(0.2);
    EXPECT_EQ(app.app().scheduler().count(), timers + 2);
    app.show("player-card");
    const std::string first = app.textOf("text_energyhuifu01");
    app.step(10);
    EXPECT_NE(app.textOf("text_energyhuifu01"), first);
    expectTimes("00:05:", "00:0");
    app.frame(120);  // the phone slept
    app.step(1);
    expectTimes("00:03:", "00:0");
    EXPECT_THAT(app.textOf("text_powerman01"), HasSubstr("00:00:00"));

    app.tap("btn_rename_nor");
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("功能暂未开放"));
    app.tap("btn_close_nor");
    EXPECT_FALSE(shown("bg_juesexinxi"));
    app.step(0.1);
    EXPECT_EQ(app.app().scheduler().count(), timers);
}

TEST_F(CityTest, ANewLevelIsToldAtOnceInTheCityAndLaterElsewhere)
{
    enter();
    const auto rise = [&](int level) {
        say("push PlayerExpNotify {\"exp\":0,\"level\":" + std::to_string(level) + "}");
        return shown("HeroFightUpgradeView");
    };
    EXPECT_TRUE(rise(31));
    app.show("level-up");
    EXPECT_THAT(app.textOf("Text_DengJiShu") + app.textOf("Text_DengJi02"), HasSubstr("30 31"));
    app.tap("Btn_QuJingJI");
    app.step(1.2);
    EXPECT_TRUE(app.opened("SportsView"));
    EXPECT_FALSE(shown("HeroFightUpgradeView"));

    struct Arena : View {
        Arena() : View("SportsView") {}
    };
    SceneManager::addUI(std::make_shared<Arena>());
    EXPECT_FALSE(rise(32));
    bool closed = false;
    PlayerLevelUpgradeManager::checkUpgradeView([&] { closed = true; });
    app.wait("HeroFightUpgradeView");
    const stage::Node& below = *SceneManager::getUIByName("SportsView");
    EXPECT_EQ(below.opacity(), 0) << "it shines through";
    app.tap("Btn_QueDing");
    EXPECT_TRUE(closed);
    app.step(0.1);
    EXPECT_EQ(below.opacity(), 255);
    PlayerLevelUpgradeManager::checkUpgradeView([&] { FAIL() << "it has been told"; });
}

TEST_F(CityTest, SomeLevelsHaveTheShorterWindow)
{
    enter("new");
    for (const auto& [level, isShort] : {std::pair(2, true), {19, true}, {20, false}, {22, true}, {23, false}}) {
        say("push PlayerExpNotify {\"exp\":0,\"level\":" + std::to_string(level) + "}");
        app.wait("HeroFightUpgradeView");
        EXPECT_EQ(!shown("Btn_QuJingJI"), isShort) << level;
        if (level == 2) app.step(1), app.show("level-up-short");
        app.tap("Btn_QueDing");
    }
}
