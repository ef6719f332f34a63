/*
 * Plays the boss window in a running client, with taps on one side and commands to the server on
 * the other. A command can move the clock, push a notice or cut the line, so the tests decide when
 * the boss comes and goes. Each test enters the game first. Whether the clock is moved before or
 * after the window opens decides if the boss is found there or arrives while the player looks on.
 */
#include "modules/qiu/QiuModule.h"
#include "modules/qiu/model/QiuModel.h"
#include "protocol/services/player.h"
#include "tests/city/city_test.h"

namespace {

class BossTest : public CityTest {
protected:
    void arrive() { say("clock Sun 21:15"); }
    void open()
    {
        QiuModule::openQiuView();
        app.step(1);
    }
};

TEST_F(BossTest, HisEndIsToldWheneverThePlayerComesNext)
{
    enter("rich");
    arrive();
    open();
    app.tap("btn_gongji");
    app.wait("FightScene");
    // The news of his end comes in the middle of a fight. It has to be kept until the fight is
    // skipped and the hint confirmed, and opening the window a second time must not tell it again.
    say(R"(push QiuStatusNotify {"started": false, "qiuEndVo": {"killer": "燕青", "damage": 12, "ranking": 3}})");
    EXPECT_FALSE(shown("QiuFightCompleteResultView")) << "not during the fight";
    app.tap("btn_tiaoguo");
    app.wait("CommonHintWindow");
    app.tap("CommonHintWindow/Button_QueDing");
    app.wait("QiuFightCompleteResultView");
    EXPECT_THAT(app.textOf("QiuFightCompleteResultView"), HasSubstr("燕青"));
    EXPECT_TRUE(shown("Panel_boss01"));
    EXPECT_FALSE(shown("Panel_boss02"));
    app.tap("QiuFightCompleteResultView/Btn_QueDing");
    app.waitGone("QiuView");
    open();
    EXPECT_FALSE(shown("QiuFightCompleteResultView"));
}

TEST_F(BossTest, AttacksByThemselvesNeedARankAndEndWithTheWindow)
{
    enter("rich");
    arrive();
    // The rank is written straight into the client's own data: 4 is just too low and 5 just
    // enough, which tests both sides of the limit.
    PlayerManager::getInstance().getPlayerInfo()->vipLevel = 4;
    open();
    EXPECT_THAT(tipAfterTap("btn_didonggongji"), HasSubstr("vip5"));
    PlayerManager::getInstance().getPlayerInfo()->vipLevel = 5;
    app.tap("btn_didonggongji");
    app.step(0.5);
    EXPECT_EQ(app.textOf("text_gongjicishu"), "1 ") << "at once";
    // The second attack comes by itself after the wait. The third follows within 1.5 s of the tap
    // on btn_fuhuo, far sooner than another 46 s.
    app.step(46);
    EXPECT_EQ(app.textOf("text_gongjicishu"), "2 ");
    app.tap("btn_fuhuo");
    app.step(1.5);
    EXPECT_EQ(app.textOf("text_gongjicishu"), "3 ") << "for which he has revived";
    app.tap("btn_back");
    EXPECT_TRUE(shown("CommonHintWindow")) << "asks first";
    app.tap("CommonHintWindow/Button_QueDing");
    app.waitGone("QiuView");
    // The model is shared and outlives the window, so a state left on would still be there at the
    // next opening.
    EXPECT_FALSE(QiuModel::getInstance().getAutoAttackState());
}

TEST_F(BossTest, HeComesAndGoesAlsoWhileTheLineIsCut)
{
    enter("rich");
    open();
    EXPECT_TRUE(shown("Panel_boss01"));
    say("drop");
    // The clock moves while the line is cut, so the client can learn of the boss only by
    // connecting again.
    arrive();
    reconnect();
    EXPECT_TRUE(shown("Panel_boss02"));
    app.tap("btn_didonggongji");
    say("drop");
    say("clock Sun 21:30");
    reconnect();
    EXPECT_TRUE(shown("Panel_boss01"));
    EXPECT_FALSE(shown("Panel_boss02"));
    // Long enough for an attack still switched on to go out and be answered with a message.
    app.step(3);
    EXPECT_FALSE(shown("text_tishineirong")) << "nobody attacks him any more";
}

TEST_F(BossTest, WhoComesTooLateIsSentHome)
{
    enter("rich");
    open();
    // Only the client is told that he is there, as the server's clock has not been moved. The
    // attack is therefore refused, and the player leaves the window with the message.
    say(R"(push QiuStatusNotify {"started": true})");
    app.tap("btn_kstiaozhan");
    app.waitGone("QiuView");
    EXPECT_THAT(app.textOf("text_tishineirong"), HasSubstr("活动已经结束"));
}

}  // namespace
