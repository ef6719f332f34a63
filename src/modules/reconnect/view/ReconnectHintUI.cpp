#include "modules/reconnect/view/ReconnectHintUI.h"

#include "modules/reconnect/ReconnectModule.h"
#include "modules/reconnect/view/ReconnectUI.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"

ReconnectHintUI::ReconnectHintUI() : Window("ReconnectHintUI", "DuanXianChongLian")
{
    onTap("Btn_ChongXinLianJie", [this] { reconnect(); });
    onTap("Btn_GuanBi", [this] { reconnect(); });
    onTap("Btn_FanHuiDengLu", [this] {
        close();
        ReconnectModule::getInstance().openLoginUI();
    });
    if (!GuideController::isPlaying()) return;
    setUsable("Btn_FanHuiDengLu", false);  // a guide would be lost half-way
}

void ReconnectHintUI::reconnect()
{
    close();
    const auto connecting = std::make_shared<ReconnectUI>();
    SceneManager::addUI(connecting, MainScene::Layer::SYSMSG_LAYER);
    connecting->start();
}
