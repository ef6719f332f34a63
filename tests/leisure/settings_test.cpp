/*
 * Tests the settings window and what hangs on it: news, sound switches, code exchange, handbook
 * and the console for commands. The account service is reached over HTTP and is replaced by
 * answerAll(), whereas the game server is steered with say(). Most tests log in, open the
 * settings, tap through to a window and then look at the tip, the windows still open or the
 * requests gathered in asked. Several of them let a few tenths of a second pass before looking,
 * because answers arrive through the app's queue.
 */
#include "conf.h"
#include "game/base/GameSystem.h"
#include "manager/SoundManager.h"
#include "modules/gm/gm.h"
#include "modules/setting/ExchangeView.h"
#include "modules/setting/SettingModel.h"
#include "modules/setting/SettingModule.h"
#include "protocol/game_model_const.h"
#include "scenes/View.h"
#include "stage/devices.h"
#include "tests/city/city_test.h"

class SettingsTest : public CityTest {
protected:
    std::string tip() { return app.textOf("text_tishineirong"); }
    void openSettings()
    {
        SettingModule::openSettingView();
        app.wait("SettingView");
        app.step(0.3);
    }
    /// The account service answers so from now on.
    void answerAll(stage::HttpAnswer answer)
    {
        // Replaces the whole HTTP device. The handler keeps its own copy of the answer and gives
        // it to each request, so another answer needs another call; asked goes on growing across
        // the calls.
        app.app().devices().http = std::make_unique<stage::ScriptedHttp>(app.app().queue(), [this, answer](const stage::HttpRequest& request) {
            asked.push_back(request);
            return answer;
        });
    }
    // Serves the console as well as the exchange window, because both name their field
    // text_gmshuru and their button btn_fasong.
    void redeem(const std::string& code)
    {
        app.type("text_gmshuru", code);
        app.tap("btn_fasong");
        app.step(0.3);
    }
    std::vector<stage::HttpRequest> asked;
};

TEST_F(SettingsTest, TheNewsStandOverTheCityAfterALogin)
{
    // Set ahead of enter(), as it is the login that brings up the notices.
    app.news = true;
    enter();
    app.wait("NoticeView");
    app.step(0.5);
    const auto* board = app.look("NoticeView/ScrollView_GongGao");
    ASSERT_TRUE(board);
    EXPECT_GT(board->size().height, 200) << "room for more than the first of what has come meanwhile";
    app.tap("Btn_JinRuYouXi");
    EXPECT_FALSE(shown("NoticeView"));
}

TEST_F(SettingsTest, SwitchesOutliveTheApp)
{
    enter();
    openSettings();
    app.tap("Btn_YinYue");
    app.tap("Btn_ShengXiao");
    EXPECT_TRUE(shown("Btn_YinYueGuanBi") && shown("Btn_ShengXiaoGuanBi"));
    app.restart();
    // Checked before anybody logs in again, so the switches cannot have been restored by the
    // server.
    EXPECT_TRUE(SoundManager::isStopMusic() && SoundManager::isStopEff());
    enter();
    openSettings();
    // Each switch is a pair of buttons that take turns: the plain one shows while the sound is on,
    // the one ending in GuanBi while it is off.
    EXPECT_FALSE(shown("Btn_YinYue") || shown("Btn_ShengXiao"));
    app.tap("Btn_YinYueGuanBi");
    app.tap("Btn_ShengXiaoGuanBi");
    EXPECT_TRUE(shown("Btn_YinYue") && shown("Btn_ShengXiao"));
    EXPECT_FALSE(SoundManager::isStopMusic() || SoundManager::isStopEff());
}

TEST_F(SettingsTest, AServiceThatMakesNoSenseLocksNobodyOut)
{
    enter();
    // No connection, a body that is no JSON and JSON of the wrong shape all give the same general
    // words. A refusal shows its own message. An empty object counts as a success that has nothing
    // to say, hence no words.
    const std::pair<stage::HttpAnswer, const char*> answers[] = {
        {{stage::HttpError::noConnection, 0, ""}, "无法连接账号服务"},
        {{stage::HttpError::none, 200, "<html>502</html>"}, "无法连接账号服务"},
        {{stage::HttpError::none, 200, "[]"}, "无法连接账号服务"},
        {{stage::HttpError::none, 200, R"({"code": 7, "msg": "改日再来"})"}, "改日再来"},
        {{stage::HttpError::none, 200, "{}"}, nullptr},
    };
    for (const auto& [answer, words] : answers) {
        SCOPED_TRACE(answer.body);
        answerAll(answer);
        openSettings();
        app.tap("Btn_DuiHuan");
        redeem("a");
        EXPECT_EQ(shown("text_tishineirong"), words != nullptr);
        // Without expected words the first half decides, so the null pointer is not passed to
        // find().
        EXPECT_TRUE(!words || tip().find(words) != std::string::npos) << words;
        EXPECT_TRUE(shown("ExchangeView"));
        // Lets the tip fade, or the next check would see the old one instead of that for
        // Btn_ChaKan.
        app.step(3);
        app.tap("ExchangeView/btn_close_nor");
        app.tap("Btn_ChaKan");
        app.step(0.3);
        EXPECT_EQ(shown("text_tishineirong"), words != nullptr);
        app.step(3);
        // Only the empty object opens the notice board, which has to be closed here. After that no
        // window may be left, and the next round opens the settings afresh.
        if (!words) app.tap("Btn_JinRuYouXi");
        EXPECT_EQ(SceneManager::uiCount(), 0) << "an empty board tells nothing";
    }
}

TEST_F(SettingsTest, ACodeArrivesAsTyped)
{
    enter();
    openSettings();
    app.tap("Btn_DuiHuan");
    app.tap("btn_fasong");
    EXPECT_THAT(tip(), HasSubstr("请输入兑换码"));
    // The rewards are pairs of item and count: 500 of item 1 and 10 of item 2. The window must
    // show the first as x500.
    answerAll({stage::HttpError::none, 200, R"({"infos": {"propInfo": "1;500,2;10"}})"});
    redeem("a&b=c %好汉 ");
    ASSERT_EQ(asked.size(), 1u);
    // The form must hold the text unescaped and untrimmed, with its &, =, % and the space at the
    // end.
    EXPECT_EQ(asked[0].form->front().second, "a&b=c %好汉 ");
    EXPECT_FALSE(shown("ExchangeView"));
    EXPECT_TRUE(shown("SettingView"));
    EXPECT_THAT(app.textOf("UsePropGetAwardWindow"), HasSubstr("x500"));
}

TEST_F(SettingsTest, ALateAnswerLeavesOtherWindowsOpen)
{
    enter();
    answerAll({stage::HttpError::none, 200, R"({"infos": {"propInfo": "1;500"}})"});
    ExchangeView::showView();
    // The second call must not stack another window, as the count below shows.
    ExchangeView::showView();
    EXPECT_EQ(SceneManager::uiCount(), 1);
    app.type("text_gmshuru", "a");
    const stage::Vec2 button = app.wait("btn_fasong").boxInScene().centre();
    // The touch goes directly to the app with no step after it, so the answer is still on its way
    // when the windows are removed. It then meets a new exchange window, which it must not close,
    // though the reward is still announced.
    app.app().touches().begin(*app.app().scene(), 1, button);
    app.app().touches().end(1, button);
    SceneManager::removeAllUI();
    ExchangeView::showView();
    app.step(0.5);
    EXPECT_THAT(tip(), HasSubstr("兑换成功"));
    EXPECT_TRUE(shown("UsePropGetAwardWindow"));
    EXPECT_TRUE(shown("ExchangeView"));
}

TEST_F(SettingsTest, TheHandbookAsksAgainAfterARefusal)
{
    enter("new");
    openSettings();
    say("refuse player.getPlayerSettings 10000");
    app.tap("Btn_TuJian");
    app.step(0.3);
    EXPECT_FALSE(shown("Panel_YouXiTuJian"));
    // The refusal was for one request, so the same button now opens the handbook; a failed attempt
    // must not be taken for a loaded one.
    app.tap("Btn_TuJian");
    app.step(0.5);
    ASSERT_TRUE(shown("Panel_YouXiTuJian"));
    EXPECT_THAT(app.textOf("Text_ZhuangBeiShu"), testing::StartsWith("0/"));
    app.tap("Panel_ZhuangBei/ScrollView_LieBiao");
    EXPECT_EQ(SceneManager::uiCount(), 1) << "what nobody has had yet tells nothing";
    app.tap("Panel_YouXiTuJian/Btn_GuanBi");
    EXPECT_TRUE(shown("Panel_SheZhi"));
}

TEST_F(SettingsTest, EverythingListedStandsInOneList)
{
    enter();
    using Const = protocol::GameModelConst;
    std::size_t listed = 0;
    // Relies on the occupation constants following one another from master to taoist.
    for (int key = Const::HeroData_OCCUPATION_MASTER; key <= Const::HeroData_OCCUPATION_TAOIST; ++key)
        listed += SettingModel::getTypeHeros(key).size();
    for (int type = 1; type <= 6; ++type) listed += SettingModel::getTypeItems(type).size();
    openSettings();
    app.tap("Btn_TuJian");
    app.step(0.5);
    // The separate lists must add up to the total shown, so an entry standing in two of them would
    // spoil the sum. The slash and the space around the number keep 12 from matching 120.
    EXPECT_THAT(app.textOf("Text_WanChengDuShu"), HasSubstr("/" + std::to_string(listed) + " "));
}

TEST_F(SettingsTest, TheConsoleTellsWhatTheServerSays)
{
    enter();
    SceneManager::addUI(gm::getInstance());
    app.wait("GmView");
    redeem("set level 99");
    EXPECT_THAT(tip(), HasSubstr("没有GM权限"));
    EXPECT_TRUE(shown("GmView"));

    int sent = 0;
    app.heard = [&](const std::string& action) { sent += action == "gm.exec"; };
    // No time passes between the two commands, so the second is sent while the first is
    // unanswered; the console does not hold it back.
    for (const char* command : {"one", "two"}) {
        app.type("text_gmshuru", command);
        app.tap("btn_fasong");
    }
    app.step(0.3);
    EXPECT_EQ(sent, 2);
}
