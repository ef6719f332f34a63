#include "net/kt9/central_errors.h"

#include "modules/reconnect/ReconnectModule.h"
#include "net/kt9/ServiceManager.h"
#include "publicUi/CentralErrorWindows.h"
#include "stage/log.h"

bool openCentralWindow(const protocol::AppException& error)
{
    const auto param = [&error](std::size_t place) { return place < error.params.size() ? protocol::fromValue<int>(error.params[place]) : 0; };
    switch (error.sn) {
    case NeedMoreGoldWindow::NEED_MORE_GOLD:
    case NeedMoreGoldWindow::NEED_MORE_VIP_LEVEL: NeedMoreGoldWindow::showWindow(error.sn); return true;
    case NeedMoreStaminaAndEnergyWindow::NEED_MORE_PROPS:
        if (param(1) != 1) return false;  // not for sale
        NeedMoreStaminaAndEnergyWindow::showWindow(error.sn, param(0));
        return true;
    case NeedMoreStaminaAndEnergyWindow::NEED_MORE_STAMINA:
    case NeedMoreStaminaAndEnergyWindow::NEED_MORE_ENERGY: NeedMoreStaminaAndEnergyWindow::showWindow(error.sn); return true;
    case rules::packFull: PackFullTipWindow::showWindow(param(0)); return true;
    case rules::friendsFull: FriendFullTipWindow::showWindow(); return true;
    case rules::sessionExpired:
        if (!ReconnectModule::getInstance().offlineProc()) return false;  // it is the login itself that is refused
        stage::log("登录状态已失效，开启重连。");
        ServiceManager::getInstance().closeSocket();  // whoever still waits would cover the hint
        return true;
    default: return false;
    }
}
