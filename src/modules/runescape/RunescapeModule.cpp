#include "modules/runescape/RunescapeModule.h"

#include <fmt/format.h>

#include "manager/ModuleOpenManager.h"
#include "manager/RedPointNotifyManager.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/qiu/QiuModule.h"
#include "modules/snatch/SnatchModule.h"
#include "modules/sports/SportsModule.h"
#include "modules/trialTower/TrialTower.h"
#include "protocol/game_model_const.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/DisplayObjectUtils.h"

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::jiangHuView;

namespace {

void openRaids()
{
    SnatchModule::openSnathcView();
    RedPointNotifyManager::getInstance().changeNotifyValue(Const::RedPointNotify_ID_PET_DEBRIS, 0);
}

class RunescapeView : public Window {
public:
    RunescapeView() : Window("RunescapeView", "JiangHu")
    {
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        // The arena and the expedition say themselves when they are locked.
        gate(
            "btn_jingji", 0, [] { SportsModule::openSports(); }, Guide::widget_jingJi);
        gate("btn_qianduo", Const::ModuleOpenData_ID_SNATCH, openRaids, Guide::widget_qiangDuo);
        gate("btn_lianhuanma", Const::ModuleOpenData_ID_TRIAL_TOWER, TrialTower::show, Guide::widget_daPoLianHuanMa);
        gate("btn_qunale", Const::ModuleOpenData_ID_QIU, QiuModule::openQiuView);
        gate("btn_yuanzheng", 0, ExpeditionFactory::openExpeditionView);
        if (!ModuleOpenManager::isModuleOpen(Const::ModuleOpenData_ID_EXPEDITION))
            DisplayObjectUtils::setDisplayGray(&find("btn_yuanzheng"), "expeditionBtn");
        for (const auto& [button, feature] : {std::pair{"btn_jingji", Const::ModuleOpenData_ID_ATHLETICS},
                 {"btn_qianduo", Const::ModuleOpenData_ID_SNATCH}, {"btn_lianhuanma", Const::ModuleOpenData_ID_TRIAL_TOWER},
                 {"btn_qunale", Const::ModuleOpenData_ID_QIU}, {"btn_yuanzheng", Const::ModuleOpenData_ID_EXPEDITION}})
            if (!ModuleOpenManager::isModuleOpen(feature))
                find<stage::Text>(find(button), "text_shuoming").setText(fmt::format("{}级开放", ModuleOpenManager::getOpenMOduleLevel(feature)));
        closeOn("btn_close_nor");

        showDot("btn_lianhuanma", Const::RedPointNotify_ID_TRIAL, true);
        showDot("btn_qianduo", Const::RedPointNotify_ID_PET_DEBRIS, false);
    }

private:
    void gate(std::string_view button, int feature, std::function<void()> open, int guideWidget = 0)
    {
        onTap(button, [this, feature, open = std::move(open), guideWidget] {
            if (!feature || ModuleOpenManager::checkOpen(feature)) {
                close();
                open();
            }
            if (guideWidget) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, guideWidget);
        });
        if (guideWidget) GuideViewManager::getInstance().registWidget(Guide::windowId, guideWidget, find(button));
    }

    void showDot(std::string_view button, int serverId, bool counted)
    {
        const auto point = RedPointNotifyManager::getInstance().isHideOrShow3(serverId);
        stage::Widget& dot = find(find(button), "icon_tishi");
        dot.setVisible(point.shown);
        find<stage::Text>(dot, "Label_tishino").setText(counted ? std::to_string(point.value) : "");
    }
};

}  // namespace

void RunescapeModule::openRunescapeView() { SceneManager::addUI(std::make_shared<RunescapeView>()); }
