#include "modules/reconnect/view/ReconnectUI.h"

#include "manager/PlayerManager.h"
#include "modules/reconnect/ReconnectModule.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/services/player.h"
#include "publicUi/CommonHintWindow.h"

ReconnectUI::ReconnectUI() : Window("ReconnectUI", "ChongLianZhong") { setText("text_zhengzailianjie", "正在连接"); }

void ReconnectUI::start()
{
    ReconnectModule& module = ReconnectModule::getInstance();
    NetStateModel::getInstance().startRecNet();
    module.setReconnectTimes(module.getReconnectTimes() + 1);
    every(1, [this] { timer(); });
}

void ReconnectUI::timer()
{
    constexpr const char* dots[] = {"...", ".", ".."};
    ++seconds_;
    setText("text_zhengzailianjie", std::string("正在连接") + dots[seconds_ % 3]);
    if (NetStateModel::getInstance().getReconnectState()) close();
    else if (seconds_ > 10) giveUp();
}

void ReconnectUI::giveUp()
{
    ReconnectModule& module = ReconnectModule::getInstance();
    NetStateModel::getInstance().giveUp();
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    if (module.getReconnectTimes() >= 3 && !(player && player->newbie)) {
        module.setReconnectTimes(0);
        module.endGame("抱歉，暂时无法连接游戏，请返回登陆界面后重新登陆！");
    } else {
        module.openReconnectHintUI();
    }
    close();
}
