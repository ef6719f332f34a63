#include <gmock/gmock.h>

#include "conf.h"
#include "modules/login/LoginFactory.h"
#include "scenes/BusyScene.h"
#include "stage/devices.h"
#include "stage/files/files.h"
#include "stage/widgets/text.h"
#include "test_app.h"

using testing::HasSubstr;

namespace {

struct LoginTest : testing::Test {
    void openLogin()
    {
        app.start();
        ASSERT_TRUE(app.until([&] { return !model().getServerList().empty(); }));
    }
    void signIn(const std::string& name, const std::string& password, const std::string& button = "btn_denglu")
    {
        app.type("Text_shuruzhanghao ", name);
        app.type("Textqingshurumina ", password);
        app.tap(button);
    }
    /// The account service answers so from now on.
    void answerAll(stage::HttpAnswer answer)
    {
        app.app().devices().http = std::make_unique<stage::ScriptedHttp>(app.app().queue(), [answer](const stage::HttpRequest&) { return answer; });
    }
    static LoginModel& model() { return LoginFactory::getLoginModel(); }
    stage::Preferences& preferences() { return *app.app().devices().preferences; }
    std::string tip() { return app.textOf("text_tishineirong"); }

    TestApp app;
};

TEST_F(LoginTest, aNewPlayerMakesAnAccountAndARole)
{
    openLogin();
    app.tap("btn_mingcheng00");
    app.tap("btn_zhuce");
    app.tap("btn_chuangjianbingdenglu");
    app.wait("text_tishineirong");
    EXPECT_THAT(tip(), HasSubstr("请填写账号和密码"));
    signIn("林冲&a=b", "秘密+1", "btn_chuangjianbingdenglu");
    app.wait("Panel_chuangjianjuese");
    ASSERT_TRUE(app.until([&] { return app.textOf("text_shuruxingming").size() > 3; }));

    const std::string first = app.textOf("text_shuruxingming");
    app.tap("Panel_huadong");  // no swipe
    app.step(1);
    EXPECT_EQ(first, app.textOf("text_shuruxingming"));
    app.drag("Panel_huadong", {-100, 0});
    ASSERT_TRUE(app.until([&] { return app.textOf("text_shuruxingming") != first; }));
    app.type("text_shuruxingming", "豹子头");
    app.step(1);
    app.tap("btn_you");
    app.step(1);
    EXPECT_THAT(app.textOf("text_shuruxingming"), HasSubstr("豹子头")) << "his own name is lost";

    LoginFactory::getLoginControler().getServerList();
    app.step(0.5);  // a list that comes late leaves the page
    app.tap("btn_chuangjianjuese");
    app.wait("FightScene", 20);
    EXPECT_EQ(preferences().getText("name"), "林冲&a=b");
    EXPECT_EQ(preferences().getText("passworld"), "");
    EXPECT_EQ(app.app().devices().credentials->read("passworld"), "秘密+1");
    EXPECT_EQ(preferences().getNumber("serverId"), 1);
}

TEST_F(LoginTest, aRememberedPlayerNeedsOneTap)
{
    preferences().setText("name", "middle");
    preferences().setText("passworld", "liangshan");  // as older versions left it
    openLogin();
    EXPECT_EQ(preferences().getText("passworld"), "");
    EXPECT_EQ(app.app().devices().credentials->read("passworld"), "liangshan");
    app.tap("btn_kaishiyouxi");
    app.wait("MainView3");
}

TEST_F(LoginTest, withoutNameOrPasswordTheAccountPanelOpens)
{
    openLogin();
    for (const char* name : {"", "middle"}) {
        model().setPlayerName(name);
        app.tap("btn_kaishiyouxi");
        EXPECT_TRUE(app.look("btn_denglu")) << name;
        EXPECT_FALSE(app.look("text_tishineirong")) << "nothing has been asked";
        app.tap("btn_guanbi");
    }
}

TEST_F(LoginTest, aWrongPasswordLeavesThePanelAsItIs)
{
    openLogin();
    app.tap("btn_mingcheng00");
    signIn("middle", "wrong");
    EXPECT_THAT(tip(), HasSubstr("账号或密码错误"));
    EXPECT_FALSE(BusyScene::shown());
    EXPECT_THAT(app.textOf("Panel_zhuce"), HasSubstr("middle"));
    EXPECT_EQ(model().getToken(), "");

    app.tap("btn_zhuce");
    EXPECT_THAT(app.textOf("Panel_zhuce"), HasSubstr("middle")) << "a new name is typed once";
    EXPECT_THAT(app.textOf("Textqingshurumina "), Not(HasSubstr("*")));
    app.tap("btn_guanbi");  // back to logging in, with empty fields
    EXPECT_TRUE(app.look("btn_denglu"));
    EXPECT_THAT(app.textOf("Panel_zhuce"), Not(HasSubstr("middle")));
    app.tap("btn_guanbi");
    EXPECT_FALSE(app.look("Panel_zhuce"));
}

TEST_F(LoginTest, noAnswerEndsTheWaitWithAWord)
{
    app.app().files().save("server-failed", "缺少 libz.so.1");  // of an earlier version, or of another world
    setenv("SHANSHUI_WORLD", app.app().files().savedPlace("world").c_str(), 1);
    openLogin();
    app.tap("btn_mingcheng00");
    using Error = stage::HttpError;
    const std::pair<stage::HttpAnswer, const char*> cases[] = {
        {{Error::noConnection, 0, ""}, "无法连接账号服务"},
        {{Error::none, 200, "<html>"}, "无法连接账号服务"},
        {{Error::none, 200, R"({"code": 0})"}, "无法连接账号服务"},  // no token
        {{Error::none, 200, R"({"code": 3, "msg": "账号已停用"})"}, "账号已停用"},
        {{Error::status, 503, R"({"code": 503, "msg": "维护中"})"}, "维护中"},
    };
    for (const auto& [answer, words] : cases) {
        answerAll(answer);
        app.tap("btn_denglu");
        ASSERT_TRUE(app.until([&, expected = words] { return app.look("text_tishineirong") && tip().find(expected) != std::string::npos; })) << words;
        EXPECT_FALSE(BusyScene::shown());
        EXPECT_EQ(model().getToken(), "");
        app.waitGone("text_tishineirong");
    }

    answerAll({Error::status, 404, "<html>"});  // another program may have the port
    for (const std::string reason : {"缺少 libsqlite3.so.0", ""}) {
        app.app().files().save("world/server-failed", reason);
        app.tap("btn_denglu");
        ASSERT_TRUE(app.until([&] { return app.look("text_tishineirong"); }));
        EXPECT_THAT(tip(), HasSubstr(reason.empty() ? "磁盘已满" : reason));
        app.waitGone("text_tishineirong");
    }
}

TEST_F(LoginTest, withoutServersATapAsksAgain)
{
    auto real = std::exchange(app.app().devices().http, nullptr);
    answerAll({stage::HttpError::noConnection, 0, ""});
    app.start();
    EXPECT_THAT(tip(), HasSubstr("无法连接账号服务"));
    app.app().devices().http = std::move(real);
    app.tap("btn_kaishiyouxi");
    app.wait("Panel_zhuce");  // the tap is carried out: there is no account yet
    EXPECT_FALSE(BusyScene::shown());
}

TEST_F(LoginTest, withoutHeroesThePlayerCanSignInAgain)
{
    preferences().setText("name", "middle");
    preferences().setText("passworld", "liangshan");
    openLogin();
    for (const std::string fault : {"refuse hero.getPlayerHeros 10006", "lose hero.getPlayerHeros", "delay hero.getPlayerHeros 600", ""}) {
        SCOPED_TRACE(fault);
        if (!fault.empty()) app.server().command(fault);
        else
            app.tells = [](protocol::Value& message) {
                if (message.record()->className() == "PlayerNotify") message = {};
            };
        app.tap("btn_kaishiyouxi");
        ASSERT_TRUE(app.until([] { return BusyScene::shown(); }));
        EXPECT_TRUE(app.until([] { return !BusyScene::shown(); }, 40));
        app.step(1);
        EXPECT_TRUE(app.look("LoginView"));
    }
    app.tells = nullptr;
    app.tap("btn_kaishiyouxi");
    app.wait("MainView3");
}

TEST_F(LoginTest, aGameServerThatIsNotThereIsTold)
{
    preferences().setText("name", "middle");
    preferences().setText("passworld", "liangshan");
    openLogin();
    const auto moved = [](int ServerData::*where) {
        ServerData old = model().getCurrentServerData();
        old.*where = 9;
        model().setCurrentServerData(old);
    };
    const auto found = [&](int ServerData::*where) { return app.until([=] { return model().getCurrentServerData().*where != 9; }); };
    moved(&ServerData::accessId);  // the old gateway is still there
    app.tap("btn_kaishiyouxi");
    app.wait("CommonHintWindow");
    EXPECT_THAT(app.textOf("CommonHintWindow"), HasSubstr("您选择的服务器还没有开启"));
    app.tap("Button_QueDing");
    EXPECT_TRUE(found(&ServerData::accessId)) << "the list tells where to";

    moved(&ServerData::port);
    app.tap("btn_kaishiyouxi");
    EXPECT_THAT(tip(), HasSubstr("无法连接游戏服务器"));
    EXPECT_FALSE(BusyScene::shown());
    ASSERT_TRUE(found(&ServerData::port));
    app.tap("btn_kaishiyouxi");
    app.wait("MainView3");
}

TEST_F(LoginTest, aCutOnTheRolePageLeadsBackToTheServers)
{
    openLogin();
    app.server().command("hide");  // the first try finds no server
    app.tap("btn_mingcheng00");
    app.tap("btn_zhuce");
    signIn("史进", "九纹龙", "btn_chuangjianbingdenglu");
    app.wait("CommonHintWindow");
    app.tap("Button_QueDing");
    app.tap("btn_guanbi");
    app.tap("btn_guanbi");
    app.tap("btn_kaishiyouxi");
    app.wait("Panel_chuangjianjuese");
    app.server().command("drop");
    app.waitGone("Panel_chuangjianjuese");
    app.tap("btn_kaishiyouxi");
    app.wait("Panel_chuangjianjuese");
}

TEST_F(LoginTest, afterALoginElsewhereTheWayLeadsToTheLoginView)
{
    app.login("wu");
    app.wait("MainView3");
    app.server().command("drop duplicate_login");
    app.wait("CommonHintWindow");
    app.app().touches().begin(*app.app().scene(), 1, {5, 5});  // beside the box
    app.app().touches().end(1, {5, 5});
    app.frame();
    app.tap("CommonHintWindow/Button_QueDing");
    app.wait("LoginView");
}

std::string server(int id, const std::string& name, const std::string& more = "")
{
    return R"({"id": )" + std::to_string(id) + R"(, "name": ")" + name + R"(", "host": "127.0.0.1", "port": 1, "accessId": 1)" + more + "}";
}

TEST_F(LoginTest, aServerIsChosenByItsButtonNotByItsName)
{
    answerAll({stage::HttpError::none, 200,
        R"({"servers": [)" + server(1, "聚义厅", R"(, "hot": true, "serial": 5)") + "," + server(2, "聚义厅", R"(, "hot": false, "serial": 4)") +
            "," + server(3, "忠义堂", R"(, "hot": false, "newest": true, "serial": 3)") + "]}"});
    openLogin();
    EXPECT_EQ(model().getCurrentServerData().id, 3);
    EXPECT_THAT(app.textOf("text_1qu"), HasSubstr("忠义堂"));
    app.tap("btn_qu");
    app.show("login-servers");
    EXPECT_THAT(app.textOf("Panel_shangci"), HasSubstr("忠义堂"));
    app.tap("ListView_fuwuqi02/btn_fuwuqi_nor02");
    EXPECT_EQ(model().getCurrentServerData().id, 2);
    EXPECT_FALSE(app.look("Panel_fuwuqi"));
}

TEST(LoginModelTest, chooseTheServerToBeginOn)
{
    const auto make = [](int id, bool hot, bool newest, double serial) {
        ServerData server;
        server.id = id, server.hot = hot, server.newest = newest, server.serial = serial;
        return server;
    };
    const ServerData plain = make(1, false, false, 9), hot = make(2, true, false, 1), fresh = make(3, false, true, 4), both = make(4, true, true, 2);
    const struct {
        int stored;
        std::vector<ServerData> list;
        int chosen;
    } cases[] = {
        {2, {plain, hot, fresh, both}, 2},
        {0, {plain, hot, fresh, both}, 4},
        {77, {plain, fresh, hot}, 3},
        {0, {hot, plain}, 1},
    };
    for (const auto& [stored, list, chosen] : cases) {
        TestApp app;
        app.app().devices().preferences->setNumber("serverId", stored);
        LoginModel::getInstance().setServerList(list);
        EXPECT_EQ(LoginModel::getInstance().getCurrentServerData().id, chosen);
    }
}

}  // namespace
