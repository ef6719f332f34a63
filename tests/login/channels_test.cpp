#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "client.h"
#include "conf.h"
#include "game/base/GameSystem.h"
#include "game/sdk/MySDK.h"
#include "manager/PlayerManager.h"
#include "modules/login/LoginFactory.h"
#include "modules/mainCity/mainCityFactory.h"
#include "protocol/services/player.h"
#include "scenes/BusyScene.h"
#include "stage/devices.h"
#include "stage/keys.h"
#include "stage/native/desktop.h"
#include "test_app.h"

using stage::Json;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A client made for one channel, with an account service that accepts everybody.
struct ChannelApp {
    ChannelApp(const std::string& platform, const std::string& channel)
        : app({}, {{"res/platformData.json", stage::writeJson({{"current", "it"}, {"it", {{"id", channel}}}})}})
    {
        GameSystem::pretend(platform);
        conf::getInstance().useSdk(true);
        auto scripted = std::make_unique<stage::ScriptedHttp>(app.app().queue(), [this](const stage::HttpRequest& request) {
            if (request.address.ends_with("/ssoc/order/id")) return stage::HttpAnswer{{}, 200, R"({"code": 0, "msg": "o1"})"};
            return stage::HttpAnswer{{}, 200, stage::writeJson(answer)};
        });
        http = scripted.get();
        app.app().devices().http = std::move(scripted);

        Client::prepare();
        MySDK::initSDK();
        ServerData server;
        server.id = 7, server.name = "聚义厅";
        LoginFactory::getLoginModel().setCurrentServerData(server);
        protocol::PlayerInfo player;
        player.id = 42, player.name = "武松", player.level = 30, player.vipLevel = 2, player.gold = 900, player.guildId = 5, player.serverId = 7;
        PlayerManager::getInstance().setPlayerInfo(player);
    }
    ~ChannelApp() { GameSystem::pretend(stage::platformName()); }

    /// The form of the last request, as it is written down in the cases: "key=value&key=value".
    std::string form() const
    {
        std::string text;
        for (const auto& [key, value] : *http->requests.back().form) text += (text.empty() ? "" : "&") + key + "=" + value;
        return text;
    }
    stage::DesktopNative& native() { return static_cast<stage::DesktopNative&>(*app.app().devices().native); }
    Json sent() { return stage::parseJson(native().androidCalls.calls.back().values.at(0).get<std::string>()).value(); }
    void hear(const Json& callback)
    {
        native().in.android_sdk_native2script(stage::writeJson(callback));
        app.step(0.1);
    }

    Json answer = {{"code", 0}, {"infos", {{"accountName", "wu"}, {"token", "t1"}, {"qhUserId", "q9"}}}};
    TestApp app;
    stage::ScriptedHttp* http = nullptr;
};

TEST(ChannelsTest, everyAndroidChannelSendsItsOwnForms)
{
    const Json account = {{"Accountname", "武松"}, {"serverId", "7"}, {"serverName", "聚义厅"}, {"level", 30}};
    const struct {
        const char* channel;
        const char* login;
        Json payment, player = Json::object();
    } cases[] = {
        {"baidu", "sid=S", {{"name", "武松"}}, account},
        {"downjoy", "sid=S&mid=M", {{"name", "武松"}}, account},
        {"m4399", "uid=U&sid=S", {{"name", "武松"}}},
        {"mi", "session=S&uid=U",
            {{"GAME_USER_BALANCE", "900"}, {"GAME_USER_GAMER_VIP", "2"}, {"GAME_USER_LV", "30"}, {"GAME_USER_PARTY_NAME", "5"},
                {"GAME_USER_ROLE_NAME", "武松"}, {"GAME_USER_ROLEID", "42"}, {"GAME_USER_SERVER_NAME", "聚义厅"}}},
        {"muzhigame", "userid=I&sign=G&username=N", {{"name", "武松"}, {"id", "42"}, {"serverName", "聚义厅"}, {"serverId", "7"}}, account},
        {"nduoa", "username=N&userToken=T", {{"serverId", 7}, {"serverName", "聚义厅"}}},
        {"qh360", "sid=S", {{"appUserName", "武松"}, {"appUserId", "42"}, {"qhUserId", "q9"}}},
        {"shoumeng", "sid=S&userAccount=A&origin=P", Json::object()},
        {"sina", "sid=K&uid=D&machineid=H&ip=1.2.3.4", Json::object()},
        {"uc", "sid=S", {{"level", "30"}, {"name", "武松"}, {"id", "42"}},
            {{"roleName", "武松"}, {"roleId", "42"}, {"zoneId", "7"}, {"zoneName", "聚义厅"}, {"roleLevel", 30}}},
        {"wandoujia", "uid=U&token=K", {{"name", "武松"}}},
        {"yyh", "sid=S&mid=M", {{"userName", "武松"}, {"userId", "42"}}},
    };
    for (const auto& [channel, login, payment, player] : cases) {
        SCOPED_TRACE(channel);
        ChannelApp test("android", channel);
        EXPECT_FALSE(MySDK::isLogined());
        test.hear({{"action", "loginCallback"}, {"eventType", "LoginSuccess"}, {"sid", "S"}, {"mid", "M"}, {"uid", "U"}, {"token", "K"},
            {"userid", "I"}, {"username", "N"}, {"sign", "G"}, {"userToken", "T"}, {"userAccount", "A"}, {"shoumengPacketId", "P"}, {"userId", "D"},
            {"machineid", "H"}, {"ip", "1.2.3.4"}});
        EXPECT_TRUE(MySDK::isLogined());
        EXPECT_THAT(test.http->requests.back().address, testing::EndsWith(std::string("/ssoc/login/") + channel));
        EXPECT_EQ(test.form(), login);
        EXPECT_EQ(LoginFactory::getLoginModel().getToken(), "t1");
        EXPECT_EQ(LoginFactory::getLoginModel().getPlayerName(), "wu");
        if (std::string("sina") == channel) {
            EXPECT_EQ(test.sent(), Json({{"action", "showToolbar"}}));
        }

        MySDK::submitPlayer();
        EXPECT_EQ(test.sent(), Json({{"action", "submitPlayer"}, {"params", player}}));
        MySDK::showPaymentUI(6, "g1");
        test.app.step(0.1);
        EXPECT_EQ(test.form(), "token=t1&serverId=7&money=6&goodsId=g1");
        Json order = {{"orderId", "o1"}, {"serverId", 7}, {"money", 6}, {"goodsId", "g1"}};
        order.update(payment);
        EXPECT_EQ(test.sent(), Json({{"action", "showPayment"}, {"params", order}}));
    }
}

TEST(ChannelsTest, everyIosChannelSendsItsOwnForms)
{
    const struct {
        const char* channel;
        const char* login;
        bool withRole = false;
    } cases[] = {{"pp", "sid=A", true}, {"kuaiyong", "sid=A", true}, {"itools", "sid=A&uid=B"}, {"tongbu", "sid=A&uid=B"}, {"xyzs", "sid=A&uid=B"},
        {"ios91", "sid=A&uid=B"}, {"haima", "username=A"}, {"smios", "sid=A&userAccount=B&origin=C"}};
    for (const auto& [channel, login, withRole] : cases) {
        SCOPED_TRACE(channel);
        ChannelApp test("ios", channel);
        test.native().in.scriptTokenCheckCallFunc("A,B,C");
        test.app.step(0.1);
        EXPECT_EQ(test.form(), login);
        EXPECT_EQ(LoginFactory::getLoginModel().getToken(), "t1");
        EXPECT_FALSE(BusyScene::shown());

        MySDK::showPaymentUI(30);
        test.app.step(0.1);
        Json order = {{"orderId", "o1"}, {"serverId", 7}, {"money", 30}, {"goodsId", ""}, {"billTitle", "购买300元宝"}};
        if (withRole) order["roleId"] = "42";
        EXPECT_EQ(test.native().iosCalls.calls.back(), (stage::DesktopIosCalls::Call{"ViewController", "payForGoods", order}));
    }
}

TEST(ChannelsTest, aRefusedLoginIsToldAndChangesNothing)
{
    for (const char* channel : {"pp", "haima"}) {
        ChannelApp test("ios", channel);
        test.answer = {{"code", 2}, {"msg", "登录已过期"}};
        test.native().in.scriptTokenCheckCallFunc("A");
        test.app.step(0.1);
        EXPECT_THAT(test.app.textOf("text_tishineirong"), testing::HasSubstr("登录已过期"));
        test.app.step(1);
        const auto& calls = test.native().iosCalls.calls;
        EXPECT_EQ(!calls.empty() && calls.back().method == "showLogoutAction", channel == std::string("pp"));
        EXPECT_EQ(LoginFactory::getLoginModel().getToken(), "");
    }
    ChannelApp test("android", "uc");
    test.answer = {{"code", 2}, {"msg", "登录已过期"}};
    test.hear({{"action", "loginCallback"}, {"eventType", "LoginSuccess"}, {"sid", "S"}});
    EXPECT_THAT(test.app.textOf("CommonHintWindow"), testing::HasSubstr("登录已过期"));
    EXPECT_EQ(LoginFactory::getLoginModel().getToken(), "");
}

TEST(ChannelsTest, aLogoutLeadsBackToTheLoginView)
{
    ChannelApp test("ios", "haima");
    test.native().in.scriptTokenCheckCallFunc("A");
    test.app.step(0.1);
    mainCityFactory::getMainViewController().showView();
    test.native().in.scriptLogOutCallFunc();
    test.app.wait("LoginView");
    EXPECT_FALSE(MySDK::isLogined());
    test.app.step(0.5);
    EXPECT_EQ(test.native().iosCalls.calls.back().method, "showLoginAction");  // by itself
}

TEST(ChannelsTest, theToolBarIsAskedForOnce)
{
    ChannelApp test("android", "uc");
    test.native().androidCalls.calls.clear();
    MySDK::showToolBar();
    MySDK::showToolBar();
    EXPECT_EQ(test.native().androidCalls.calls.size(), 1u);
    MySDK::hideToolBar();
    MySDK::hideToolBar();
    EXPECT_EQ(test.native().androidCalls.calls.size(), 3u);
}

/// Methods of the host activity that were called.
std::vector<std::string> hostCalls(ChannelApp& test)
{
    std::vector<std::string> methods;
    for (const auto& call : test.native().androidCalls.calls)
        if (call.classPath == stage::AndroidCalls::hostActivity) methods.push_back(call.method);
    return methods;
}

TEST(ChannelsTest, theSdkOfManyStores)
{
    using enum stage::UserResult;
    ChannelApp test("android", "any");
    stage::DesktopAggregationSdk& sdk = test.native().aggregationSdk;
    EXPECT_THAT(sdk.settings.back(), testing::EndsWith("/ssoc/login/any"));
    EXPECT_FALSE(sdk.user.debugMode);

    sdk.user.supported = {"showToolBar", "exit"};
    sdk.user.answer(loginSuccess, R"({"code": 1, "msg": "t0"})");
    sdk.user.answer(loginSuccess, "no JSON");
    test.app.step(0.1);
    EXPECT_EQ(LoginFactory::getLoginModel().getToken(), "");
    for (int i = 0; i < 2; ++i) sdk.user.answer(loginSuccess, R"({"code": 0, "msg": "t2", "infos": {"accountName": "wu"}})");
    test.app.step(0.1);
    EXPECT_EQ(LoginFactory::getLoginModel().getToken(), "t2");
    EXPECT_EQ(sdk.user.calls.size(), 1u);  // the tool bar

    MySDK::showPaymentUI(6);
    test.app.step(0.1);
    EXPECT_EQ(test.form(), "token=t2&serverId=7&money=6&goodsId=&any=true");
    const Json payment = {{"Product_Id", "6"}, {"Product_Name", "60元宝"}, {"Product_Price", 6}, {"Product_Count", "1"}, {"Role_Id", "42"},
        {"Role_Name", "武松"}, {"Role_Grade", 30}, {"Role_Balance", 900}, {"Server_Id", 7}, {"EXT", "o1"}};
    EXPECT_THAT(sdk.pay.payments, ElementsAre(payment));
    sdk.pay.answer(stage::PayResult::stillPaying);
    test.app.step(0.1);
    EXPECT_EQ(sdk.pay.resets, 1);

    // One press of the back key, heard twice.
    test.app.app().keys().release(stage::Key::Back);
    test.native().in.onJavaKeyDown("4");
    test.app.step(0.1);
    EXPECT_EQ(sdk.user.calls.size(), 2u);
    EXPECT_EQ(sdk.user.calls.back().first, "exit");
    EXPECT_THAT(hostCalls(test), IsEmpty());
    sdk.user.supported.clear();
    test.app.step(2);
    test.native().in.onJavaKeyDown(4);
    sdk.user.answer(accountSwitchSuccess);
    test.app.step(0.1);
    EXPECT_THAT(hostCalls(test), ElementsAre("preExit", "restartGame"));
}

}  // namespace
