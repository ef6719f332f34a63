#include "modules/reconnect/model/NetStateModel.h"

#include "modules/login/LoginFactory.h"
#include "modules/reconnect/ReconnectModule.h"
#include "net/kt9/ServiceManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"

void NetStateModel::startRecNet()
{
    if (timer_ == 0)
        timer_ = stage::App::get().scheduler().every(
            3, [this] { connect(); }, life_);
}

void NetStateModel::netRecDone() { stage::App::get().scheduler().remove(std::exchange(timer_, 0)); }

void NetStateModel::giveUp()
{
    netRecDone();
    ServiceManager::getInstance().closeSocket();
}

void NetStateModel::connect()
{
    ServiceManager& link = ServiceManager::getInstance();
    if (link.started()) return;  // a slow line needs longer than three seconds
    link.start(LoginFactory::getLoginModel().getCurrentServerData(), [this](bool found) {
        netRecDone();
        if (found) return kt9ReadyCallback(true, true);
        // The link closes with the reason, which the player is told.
        if (View* connecting = SceneManager::getUIByName("ReconnectUI")) SceneManager::removeUI(*connecting);
    });
}

void NetStateModel::reconnected()
{
    isConnectSuc_ = true;
    ReconnectModule::getInstance().conneSucRefreshGameState();
}
