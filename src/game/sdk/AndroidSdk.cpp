#include "game/sdk/AndroidSdk.h"

#include <nlohmann/json.hpp>

#include "game/sdk/MySDK.h"
#include "game/sdk/channels.h"
#include "manager/PlayerManager.h"
#include "modules/login/AccountService.h"
#include "modules/login/model/LoginModel.h"
#include "modules/mainCity/mainCityFactory.h"
#include "publicUi/CommonHintWindow.h"
#include "scenes/BusyScene.h"
#include "stage/app.h"
#include "stage/devices.h"
#include "stage/log.h"

namespace {

stage::Native& native() { return *stage::App::get().devices().native; }
const AndroidChannel& channel() { return androidChannel(MySDK::platform()); }

std::string textAt(const stage::Json& callback, const std::string& key)
{
    const auto found = callback.find(key);
    return found != callback.end() && found->is_string() ? found->get<std::string>() : "";
}

}  // namespace

void AndroidSdk::init()
{
    native().callsIn().handlers.androidCallback = [](const stage::Json& callback) { getInstance().hear(callback); };
}

void AndroidSdk::send(const std::string& action, const stage::Json& params)
{
    stage::Json message = {{"action", action}};
    if (!params.is_null()) message["params"] = params;
    const bool heard =
        native().android().callStaticMethod("com.lumenfort.sdk.SdkFacade", "callFromScript", {stage::writeJson(message)}, "(Ljava/lang/String;)V");
    if (!heard) stage::log("the channel does not know " + action);
}

void AndroidSdk::callHost(const std::string& method) { native().android().callStaticMethod(stage::AndroidCalls::hostActivity, method, {}, "()V"); }

void AndroidSdk::enterPlatform()
{
    if (MySDK::isPlatform("wandoujia")) mainCityFactory::getMainViewController().showRoleInfo();
    else send("enterPlatform");
}

stage::Json AndroidSdk::addFields(const std::vector<ChannelField>& fields, stage::Json record) const
{
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    if (!player) return record;
    const ChannelFacts facts{*player, LoginModel::getInstance().getCurrentServerData(), qhUserId_};
    for (const auto& [key, value] : fields)
        if (stage::Json found = value(facts); !found.is_null()) record[key] = std::move(found);
    return record;
}

void AndroidSdk::submitPlayer() { send("submitPlayer", addFields(channel().player, stage::Json::object())); }
void AndroidSdk::showPayment(stage::Json payment) { send("showPayment", addFields(channel().payment, std::move(payment))); }

/// Only logins are of interest: what comes of a payment, the game server tells.
void AndroidSdk::hear(const stage::Json& callback)
{
    if (textAt(callback, "action") != "loginCallback") return;
    const std::string event = textAt(callback, "eventType");
    if (event == "LoginExit") BusyScene::hide();
    else if (event == "LoginSuccess") checkLogin(callback);
}

void AndroidSdk::checkLogin(const stage::Json& callback)
{
    logined_ = true;
    stage::Fields form;
    for (const auto& [key, member] : channel().login) form.emplace_back(key, textAt(callback, member));

    const auto refused = [](const std::string& message) {
        BusyScene::hide();
        CommonHintWindow::showNotice(message);
    };
    AccountService::post<SsoLogin>(
        "/ssoc/login/" + MySDK::platform(), form,
        [this, refused](const SsoLogin& answer) {
            if (answer.infos.token.empty()) return refused(AccountService::unreachable);
            BusyScene::hide();
            if (channel().toolBarAfterLogin) showToolBar();
            qhUserId_ = answer.infos.qhUserId;
            MySDK::accept(answer.infos.accountName, answer.infos.token);
        },
        refused);
}
