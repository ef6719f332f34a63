/*
 * Puts the client's requests to the aggregated SDK's user and payment plug-ins, and turns their
 * results into steps of the game. init() has to come first: it loads the plug-ins, sets their
 * listeners and reads the store's id, by which later code chooses. A login runs from showLoginUI()
 * through the plug-in to hear() and loggedIn(), and ends in MySDK::accept. Ending or restarting
 * the game is left to methods of the Android host activity.
 */
#include "game/sdk/MyAggSDK.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "conf.h"
#include "game/sdk/AndroidSdk.h"
#include "game/sdk/MySDK.h"
#include "manager/PlayerManager.h"
#include "modules/login/AccountService.h"
#include "protocol/services/player.h"
#include "scenes/MainScene.h"
#include "stage/app.h"
#include "stage/devices.h"
#include "stage/keys.h"
#include "stage/log.h"

namespace {

/// Some stores log in again by themselves.
constexpr auto ownLogin = "000368";

/// The account service's answer to the login, handed on by the SDK. The token is in `msg` here.
struct Answer {
    // Starts at something other than the 0 that loggedIn() accepts, so an answer that nobody
    // filled in counts as refused.
    int code = -1;
    std::string msg;
    SsoAccount infos;
};
BOOST_DESCRIBE_STRUCT(Answer, (), (code, msg, infos))

stage::AggregationSdk& sdk() { return stage::App::get().devices().native->aggregation(); }

// The amount stands in the name because the product count sent is 1. For 6 yuan, "000020" gets
// 份元宝（60个）, "000014" gets 元宝（60个） and other stores get 60元宝.
std::string productName(const std::string& channelId, int money)
{
    if (channelId == "000020") return fmt::format("份元宝（{}个）", money * 10);
    if (channelId == "000014") return fmt::format("元宝（{}个）", money * 10);
    return fmt::format("{}元宝", money * 10);
}

}  // namespace

void MyAggSDK::init()
{
    const stage::Json keys = conf::settings().value("aggregation", stage::Json::object());
    const auto release = stage::Json::json_pointer("/environments/release/sso_url");
    // The login address is built from the release environment's `sso_url`, also when
    // conf::isTest() holds.
    sdk().init(
        keys.value("appKey", ""), keys.value("appSecret", ""), keys.value("privateKey", ""), conf::settings().value(release, "") + "/ssoc/login/any");
    sdk().loadAllPlugins();
    if (stage::UserPlugin* user = sdk().userPlugin()) {
        user->setDebugMode(conf::isTest());  // its output holds what players log in with
        user->setListener([](stage::UserResult result, const std::string& text) { getInstance().hear(result, text); });
    }
    // Each listener keeps the plug-in that it was set on, so a `stillPaying` result resets that
    // one and no other.
    for (const auto& [name, plugin] : sdk().payPlugins())
        plugin->setListener([paying = plugin](stage::PayResult result, const std::string&) {
            stage::log(fmt::format("payment: result {}", int(result)));
            if (result == stage::PayResult::stillPaying) paying->resetPayState();
        });
    channelId_ = sdk().channelId();
    stage::log(fmt::format("channel {} {}", channelId_, sdk().customParameter()));
    stage::App::get().keys().listen(MainScene::getBackLayer(), [](stage::Key key) {
        if (key == stage::Key::Back) getInstance().exit();
    });
}

// A failed login opens the login again, and a switch of account restarts the game like a logout.
// The `ownLogin` store is left out of both, since it logs in again by itself.
void MyAggSDK::hear(stage::UserResult result, const std::string& text)
{
    using enum stage::UserResult;
    if (result == loginSuccess) loggedIn(text);
    else if (result == loginFail && channelId_ != ownLogin) showLoginUI();
    else if (result == exitPage) AndroidSdk::callHost("closeGame");
    else if (result == logoutSuccess || (result == accountSwitchSuccess && channelId_ != ownLogin)) AndroidSdk::callHost("restartGame");
}

void MyAggSDK::loggedIn(const std::string& text)
{
    const auto json = stage::parseJson(text);
    const auto answer = protocol::fromJson<Answer>(json.value_or(stage::Json()));
    if (answer.code != 0 || answer.msg.empty()) return;
    showToolBar();
    MySDK::accept(answer.infos.accountName, answer.msg);
}

// The result tells whether the function was there to be called, not whether it succeeded. The tool
// bar and exit() depend on it; the plain requests ignore it.
bool MyAggSDK::call(const std::string& function, std::optional<int> value)
{
    stage::UserPlugin* user = sdk().userPlugin();
    if (!user || !user->isFunctionSupported(function)) return false;
    user->callFunction(function, value);
    return true;
}

bool MyAggSDK::isLogined() const
{
    const stage::UserPlugin* user = sdk().userPlugin();
    return user && user->isLogined();
}

void MyAggSDK::showLoginUI()
{
    if (stage::UserPlugin* user = sdk().userPlugin()) user->login();
}

void MyAggSDK::showToolBar()
{
    constexpr int topLeft = 1;
    // The flag takes the result of the call, so where the store has no tool bar it stays false and
    // a later request tries again.
    if (!toolBarIsShow_) toolBarIsShow_ = call("showToolBar", topLeft);
}

void MyAggSDK::hideToolBar()
{
    if (toolBarIsShow_ && call("hideToolBar")) toolBarIsShow_ = false;
}

void MyAggSDK::showPayment(stage::Json payment)
{
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    const auto plugins = sdk().payPlugins();
    if (!player || plugins.empty()) return;
    const int money = payment["money"];
    const std::string goodsId = payment["goodsId"];
    // The first plug-in of the map takes the payment. Without a goods id the sum serves as the
    // product's id, so 6 yuan are sold as "6"; the order's id travels in `EXT`.
    plugins.begin()->second->payForProduct(
        {{"Product_Id", goodsId.empty() ? std::to_string(money) : goodsId}, {"Product_Name", productName(channelId_, money)},
            {"Product_Price", money}, {"Product_Count", "1"}, {"Role_Id", player->id.text()}, {"Role_Name", player->name},
            {"Role_Grade", player->level}, {"Role_Balance", player->gold}, {"Server_Id", payment["serverId"]}, {"EXT", payment["orderId"]}});
}

void MyAggSDK::exit()
{
    // One press of the back key arrives twice where it comes as a key and from the native side.
    constexpr int onePress = 1000;
    const std::int64_t now = stage::App::get().clock().milliseconds();
    // The time is kept only for a press that gets through. After one at 5000, a second at 5400 is
    // dropped, and one at 6000 counts again.
    if (now - exitAsked_ < onePress) return;
    exitAsked_ = now;
    // The store's own exit function goes first; the host activity's `preExit` steps in where there
    // is none.
    if (!call("exit")) AndroidSdk::callHost("preExit");
}

void MyAggSDK::close() { sdk().unloadAllPlugins(); }
