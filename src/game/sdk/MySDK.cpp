/*
 * Reads from the shipped settings which channel the package belongs to, and forwards the client's
 * requests to that channel's SDK. Payments and iOS logins go by way of the account service: an
 * order id is fetched before the payment opens, and a login is exchanged for a token before
 * accept() tells the app. The way back to the login view is here too, and passes through the
 * loading scene.
 */
#include "game/sdk/MySDK.h"

#include <nlohmann/json.hpp>

#include "conf.h"
#include "game/base/GameSystem.h"
#include "game/sdk/AndroidSdk.h"
#include "game/sdk/IOSSdk.h"
#include "game/sdk/MyAggSDK.h"
#include "game/sdk/channels.h"
#include "modules/login/AccountService.h"
#include "modules/login/LoginFactory.h"
#include "modules/reconnect/ReconnectModule.h"
#include "scenes/BusyScene.h"
#include "scenes/LoadingScene.h"
#include "stage/devices.h"
#include "stage/files/files.h"
#include "stage/log.h"
#include "utils/DelayCall.h"

namespace {

struct Order {
    std::string msg;  // its id
};
BOOST_DESCRIBE_STRUCT(Order, (), (msg))

}  // namespace

MySDK::MySDK()
{
    // `current` names another member of the same object, whose `id` becomes the platform:
    // {"current": "a", "a": {"id": "uc"}} gives "uc".
    const auto text = stage::App::get().files().readShipped("platformData.json");
    const stage::Json channels = stage::parseJson(text.value_or("")).value_or(stage::Json::object());
    const std::string current = channels.value("current", "");
    platform_ = channels.value(current, stage::Json::object()).value("id", "");
    if (conf::G_USESDK() && platform_.empty()) stage::log("platformData.json names no channel");
}

// The base class with its empty methods stands in when there is no channel, so callers need no
// check. The system is asked before the id, so "any" leads to MyAggSDK on Android alone.
ChannelSdk& MySDK::sdk()
{
    static ChannelSdk none;
    if (!conf::G_USESDK() || platform().empty()) return none;
    if (!GameSystem::isAndroid()) return IOSSdk::getInstance();
    if (isPlatform("any")) return MyAggSDK::getInstance();
    return AndroidSdk::getInstance();
}

void MySDK::initSDK()
{
    constexpr int backKey = 4;
    stage::App::get().devices().native->callsIn().handlers.keyDown = [](int keyCode) {
        if (keyCode == backKey) exit();
    };
    sdk().init();
}

void MySDK::close() { sdk().close(); }
bool MySDK::isLogined() { return sdk().isLogined(); }
void MySDK::showLoginUI() { sdk().showLoginUI(); }
void MySDK::logout() { sdk().logout(); }
void MySDK::accountSwitch() { sdk().accountSwitch(); }
void MySDK::realNameRegister() { sdk().realNameRegister(); }
void MySDK::enterPlatform() { sdk().enterPlatform(); }
void MySDK::submitPlayer() { sdk().submitPlayer(); }
void MySDK::exit() { sdk().exit(); }
void MySDK::closeGame() { sdk().closeGame(); }

void MySDK::showToolBar()
{
    // Repeated requests stop here until hideToolBar() lowers the flag; hiding is passed on each
    // time.
    if (!std::exchange(getInstance().toolBarIsShow_, true)) sdk().showToolBar();
}

void MySDK::hideToolBar()
{
    getInstance().toolBarIsShow_ = false;
    sdk().hideToolBar();
}

void MySDK::showPaymentUI(int rmb, const std::string& theThirdGoodsId)
{
    const LoginModel& model = LoginFactory::getLoginModel();
    const int serverId = model.getCurrentServerData().id;
    stage::Fields form = {
        {"token", model.getToken()}, {"serverId", std::to_string(serverId)}, {"money", std::to_string(rmb)}, {"goodsId", theThirdGoodsId}};
    if (isPlatform("any")) form.emplace_back("any", "true");
    // The values are captured as copies because the callback may run after this function has
    // returned. The server's id was read before the request, so order and payment name the same
    // server even if the choice changes meanwhile.
    AccountService::post<Order>("/ssoc/order/id", form, [=, busy = BusyScene::hold()](const Order& order) {
        if (order.msg.empty()) return AccountService::showFailure(AccountService::unreachable);
        sdk().showPayment({{"orderId", order.msg}, {"serverId", serverId}, {"money", rmb}, {"goodsId", theThirdGoodsId}});
    });
}

void MySDK::accept(const std::string& accountName, const std::string& token)
{
    LoginModel& model = LoginFactory::getLoginModel();
    model.setPlayerName(accountName);
    model.setToken(token);
    // Sent last, so that whoever hears it finds the name and token already in the model.
    stage::App::get().events().send(LOGIN_SDK_SUCESS);
}

void MySDK::checkToken(const std::string& login)
{
    const auto refused = [](const std::string& message) {
        AccountService::showFailure(message);
        // On "pp" a refused login is also logged out after a delay. A service that could not be
        // reached has refused nothing, so the channel's login is kept then.
        if (isPlatform("pp") && message != AccountService::unreachable) DelayCall::delay(logout, 1);
    };
    AccountService::post<SsoLogin>(
        "/ssoc/login/" + platform(), iosLoginForm(platform(), login),
        [busy = BusyScene::hold()](const SsoLogin& answer) {
            // An answer without a token is shown as if the service had not been reached, and
            // accept() is not called.
            if (answer.infos.token.empty()) return AccountService::showFailure(AccountService::unreachable);
            accept(answer.infos.accountName, answer.infos.token);
        },
        refused);
}

void MySDK::openLoginUI()
{
    // Already on the login view, nothing is torn down or loaded again.
    if (LoginFactory::onLoginView()) return;
    SceneManager::removeAllUI();
    LoadingSceneFactory::show([] { ReconnectModule::getInstance().openLoginUI(); });
}

void MySDK::backTest() { DelayCall::delay(openLoginUI, 0.1); }

void MySDK::logOutToLoginUI()
{
    // During a battle the request is dropped, not put off until the battle ends.
    if (SceneManager::getCurrentSceneType() != SceneManager::sceneType::BATTLE_SCENE) openLoginUI();
}
