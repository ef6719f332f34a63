#include "modules/login/controller/LoginController.h"

#include "conf.h"
#include "manager/ErrorMessageManager.h"
#include "modules/login/model/LoginModel.h"
#include "modules/reconnect/ReconnectModule.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "net/kt9/ServiceManager.h"
#include "protocol/services/player.h"
#include "publicUi/CommonHintWindow.h"
#include "scenes/BusyScene.h"
#include "scenes/SceneManager.h"

void LoginControler::startLink()
{
    ServiceManager& link = ServiceManager::getInstance();
    stage::App::get().events().remove(closeListener_);
    closeListener_ = link.addDisconnectedEventListener(linkClosed);
    link.start(LoginModel::getInstance().getCurrentServerData(), [](bool found) { kt9ReadyCallback(found); });
}

void LoginControler::linkClosed(const std::string& reason)
{
    BusyScene::hide();
    const auto backToLogin = [] {
        if (SceneManager::getCurrentSceneName() != "LoginView") ReconnectModule::getInstance().openLoginUI();
    };
    if (reason == ServiceManager::DUPLICATE_LOGIN) CommonHintWindow::showNotice("您的帐号已从其它地方登录！", backToLogin);
    else if (reason == ServiceManager::SERVICE_NOT_EXIST) CommonHintWindow::showNotice("您选择的服务器还没有开启,请选择其它服务器!", backToLogin);
    else ReconnectModule::getInstance().offlineProc();
}

static void loggedIn(bool hasRole)
{
    if (hasRole) return LoginModel::getInstance().loginSuccess();
    BusyScene::hide();
    LoginModel::getInstance().createPlayer();
}

void kt9ReadyCallback(bool found, bool isRelogin)
{
    if (!found) return;
    const LoginModel& model = LoginModel::getInstance();
    const std::string client = KT9Socket::getClientIp() + "_" + conf::getCurrent().version;
    const int server = model.getCurrentServerData().id;
    const auto refused = [isRelogin](const protocol::AppException* error) {
        BusyScene::hide();
        ErrorMessageManager::showError(error);
        if (isRelogin) ReconnectModule::getInstance().openLoginUI();
    };
    if (!isRelogin) return ServiceAction::makeRequest(protocol::PlayerService::loginRequest(model.getToken(), server, client), loggedIn, refused);
    ServiceAction::makeRequest(
        protocol::PlayerService::reloginRequest(model.getToken(), server, client),
        [refused](bool hasRole) {
            if (!hasRole) return refused(nullptr);
            LoginModel::getInstance().loginSuccess();
            NetStateModel::getInstance().reconnected();
        },
        refused);
}
