#include "modules/login/controller/LoginController.h"

#include "conf.h"
#include "game/rules/Errors.h"
#include "game/sdk/MySDK.h"
#include "manager/ErrorMessageManager.h"
#include "modules/login/AccountService.h"
#include "modules/login/LoginFactory.h"
#include "modules/login/model/LoginModel.h"
#include "modules/reconnect/ReconnectModule.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "net/kt9/ServiceManager.h"
#include "protocol/services/player.h"
#include "publicUi/CommonHintWindow.h"
#include "scenes/BusyScene.h"

namespace {

struct ServerList {
    std::vector<ServerData> servers;
};
BOOST_DESCRIBE_STRUCT(ServerList, (), (servers))

}  // namespace

void LoginControler::getServerList(bool awaited)
{
    if (awaited) listVeil_ = BusyScene::hold();
    if (std::exchange(listUnderWay_, true)) return;
    const Environment& environment = conf::getCurrent();
    AccountService::get<ServerList>(
        "/ssoc/servers/" + environment.id, {{"v", environment.version}},
        [this](const ServerList& answer) {
            listUnderWay_ = false;
            listVeil_.reset();
            LoginModel::getInstance().setServerList(answer.servers);
        },
        [this](const std::string& message) {
            listUnderWay_ = false;
            listVeil_.reset();
            AccountService::showFailure(message);
        });
}

void LoginControler::login(const std::string& name, const std::string& password)
{
    signIn(conf::G_APPSTORE() ? "/ssoc/login/appstore" : "/ssoc/login/test", name, password);
}

void LoginControler::register_(const std::string& name, const std::string& password)
{
    signIn("/ssoc/account/create", name, password, conf::G_APPSTORE() ? stage::Fields{{"comefrom", "appstore"}} : stage::Fields{});
}

void LoginControler::signIn(const std::string& path, const std::string& name, const std::string& password, stage::Fields more)
{
    stage::Fields form = {{"name", name}, {"password", password}};
    form.insert(form.end(), more.begin(), more.end());
    const auto refused = [this](const std::string& message) {
        veil_.reset();
        AccountService::showFailure(message);
    };
    veil_ = BusyScene::hold();
    AccountService::post<SsoLogin>(
        path, form,
        [this, name, password, refused](const SsoLogin& answer) {
            if (answer.infos.token.empty()) return refused(AccountService::unreachable);
            LoginModel& model = LoginModel::getInstance();
            model.setToken(answer.infos.token);
            model.setPlayerName(name);
            model.setPlayerPassworld(password);
            startLink();
        },
        refused);
}

void LoginControler::enterGame()
{
    if (!LoginModel::getInstance().getToken().empty()) return startLink();
    CommonHintWindow::showNotice("您还未登录，请先登录！", MySDK::showLoginUI);
}

void LoginControler::startLink()
{
    const ServerData& server = LoginModel::getInstance().getCurrentServerData();
    if (server.host.empty()) return veil_.reset();
    veil_ = BusyScene::hold();
    ServiceManager& link = ServiceManager::getInstance();
    stage::App::get().events().remove(closeListener_);
    closeListener_ = link.addDisconnectedEventListener([this](const std::string& reason) { linkClosed(reason); });
    link.start(server, [](bool found) { kt9ReadyCallback(found); });
}

void LoginControler::linkClosed(const std::string& reason)
{
    veil_.reset();
    BusyScene::hide();
    ReconnectModule& offline = ReconnectModule::getInstance();
    if (reason == ServiceManager::DUPLICATE_LOGIN) offline.endGame("您的帐号已从其它地方登录！");
    else if (reason == ServiceManager::SERVICE_NOT_EXIST) offline.endGame("您选择的服务器还没有开启,请选择其它服务器!");
    else if (LoginFactory::onLoginView()) ErrorMessageManager::showError("无法连接游戏服务器，请稍后再试！");
    else offline.offlineProc();
    if (LoginFactory::onLoginView()) getServerList();  // it may have moved
}

void kt9ReadyCallback(bool found, bool isRelogin)
{
    if (!found) return;
    const LoginModel& model = LoginModel::getInstance();
    const std::string client = KT9Socket::getClientIp() + "_" + conf::getCurrent().version;
    const int server = model.getCurrentServerData().id;
    const auto entered = [](bool hasRole) {
        LoginControler::getInstance().answered();
        if (hasRole) LoginModel::getInstance().loginSuccess();
        else LoginModel::getInstance().createPlayer();
    };
    const auto refused = [isRelogin](const protocol::AppException* error) {
        if (isRelogin && !ServiceManager::getInstance().connected()) return;  // lost once more: the player is asked again
        LoginControler::getInstance().answered();
        // Where a channel signs the player in, that is what he has to do again.
        if (error && (error->sn == rules::loginExpired || error->sn == rules::sessionExpired)) LoginModel::getInstance().setToken("");
        ErrorMessageManager::showError(error);
        if (isRelogin) ReconnectModule::getInstance().openLoginUI();
    };
    if (!isRelogin) return ServiceAction::makeRequest(protocol::PlayerService::loginRequest(model.getToken(), server, client), entered, refused);
    ServiceAction::makeRequest(
        protocol::PlayerService::reloginRequest(model.getToken(), server, client),
        [refused](bool hasRole) {
            if (!hasRole) return refused(nullptr);
            LoginModel::getInstance().loginSuccess();
            NetStateModel::getInstance().reconnected();
        },
        refused);
}
