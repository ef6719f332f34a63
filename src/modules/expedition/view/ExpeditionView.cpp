#include "game/base/GameScreen.h"
#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/ModuleOpenManager.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/expedition/model/ExpeditionModel.h"
#include "modules/expedition/view/FightIndexView.h"
#include "protocol/game_model_const.h"
#include "publicUi/CommonHintWindow.h"
#include "scenes/CoversView.h"
#include "scenes/SceneManager.h"

namespace {

constexpr stage::Size map{2100, 640};

/// The way past all rivals.
class ExpeditionView : public Window, public CoversView {
public:
    ExpeditionView() : Window("ExpeditionView", "YZMain"), map_(find<stage::ScrollView>("ScrollView_4"))
    {
        map_.setInnerSize(map);
        find("bg_ditu").setScale(1 / GameScreen::UI_SCALE);  // up to the edges of every display
        setNumber("text_yingxiongdengji", rules::expeditionHeroLevel);
        closeOn("Btn_BuanBi");
        onTap("Btn_ChaKan", ExpeditionFactory::openExpeditionDocView);
        onTap("Btn_ChongXin", [this] { offerReset(); });
        onTap("Btn_DuiHuan", [] {
            if (model().getExpeditionVo()) ExpeditionFactory::openPosthouseView();
        });
        listen(model(), ExpeditionModel::BOX_AWARD_UPDATE, [this] { resetExpedition(); });
        listen(model(), ExpeditionModel::POSTHOUSE_EXCHANGE_REFRESH, [this] { resetExpedition(); });
        whenOutdated([] { model().fetch(); });
        model().fetch();
    }

private:
    static ExpeditionModel& model() { return ExpeditionModel::getInstance(); }

    void resetExpedition()
    {
        for (int stage = int(stages_.size()) + 1; stage <= rules::expeditionStages; ++stage)
            stages_.push_back(map_.content().addChild(std::make_shared<FightIndexView>(stage)));
        for (const auto& stage : stages_) stage->setFightData();
        setNumber("text_cishu", model().getExpeditionVo()->resetTimes);
    }

    void offerReset()
    {
        if (!model().getExpeditionVo()) return;
        if (model().isAward()) return CommonHintWindow::showNotice("远征奖励没有领完，不能重置！ ");
        if (model().getExpeditionVo()->resetTimes <= 0) return ErrorMessageManager::showTip("今天重新开始次数已经用完！");
        const auto reset = [this] {
            askOnce("Btn_ChongXin", protocol::ExpeditionService::resetRequest(),
                [](const protocol::ExpeditionVo& record) { model().setExpeditionVo(record); });
        };
        CommonHintWindow::showWindow(guarded(reset), {}, "点击确定后将会重置远征，你将返回到第一关重新开始远征!");
    }

    stage::ScrollView& map_;
    std::vector<std::shared_ptr<FightIndexView>> stages_;
};

}  // namespace

void ExpeditionFactory::openExpeditionView()
{
    if (!ModuleOpenManager::checkOpen(protocol::GameModelConst::ModuleOpenData_ID_EXPEDITION) || SceneManager::getUIByName("ExpeditionView")) return;
    SceneManager::addUI(std::make_shared<ExpeditionView>());
}
