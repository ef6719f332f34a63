#include "game/sdk/IOSSdk.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "game/sdk/MySDK.h"
#include "manager/PlayerManager.h"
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
    payment["billTitle"] = fmt::format("购买{}元宝", payment["money"].get<int>() * 10);
    const protocol::PlayerInfo* player = PlayerManager::getInstance().getPlayerInfo();
    if (player && (MySDK::isPlatform("pp") || MySDK::isPlatform("kuaiyong"))) payment["roleId"] = player->id.text();
    call("payForGoods", payment);
}

void IOSSdk::closeGame() { native().ios().callStaticMethod("AppController", "closeGame"); }

void IOSSdk::call(const std::string& method, const stage::Json& record) { native().ios().callStaticMethod("ViewController", method, record); }
