/*
 * Passes the client's requests to static methods of the iOS app, and takes the channel's login and
 * logout back through the handlers that init() sets. The text of a login goes on to
 * MySDK::checkToken, which puts it to the account service.
 */
#include "game/sdk/IOSSdk.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "game/sdk/MySDK.h"
#include "manager/Me.h"
#include "stage/app.h"
#include "stage/devices.h"

namespace {

stage::Native& native() { return *stage::App::get().devices().native; }

}  // namespace

void IOSSdk::init()
{
    auto& hear = native().callsIn().handlers;
    hear.iosLogin = [](const std::string& login) {
        getInstance().isLoginSuc_ = true;
        MySDK::checkToken(login);
    };
    hear.iosLogout = [] {
        getInstance().isLoginSuc_ = false;
        MySDK::setIsLogOut();
        MySDK::backTest();
    };
}

void IOSSdk::showPayment(stage::Json payment)
{
    // Ten 元宝 to the yuan: a `money` of 6 gives the title 购买60元宝.
    payment["billTitle"] = fmt::format("购买{}元宝", payment["money"].get<int>() * 10);
    if (!me::id().none() && (MySDK::isPlatform("pp") || MySDK::isPlatform("kuaiyong"))) payment["roleId"] = me::id().text();
    call("payForGoods", payment);
}

void IOSSdk::closeGame() { native().ios().callStaticMethod("AppController", "closeGame"); }

void IOSSdk::call(const std::string& method, const stage::Json& record) { native().ios().callStaticMethod("ViewController", method, record); }
