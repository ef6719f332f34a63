#include "manager/FightEntryManager.h"

#include <fmt/format.h>

#include "manager/ErrorMessageManager.h"
#include "modules/expedition/ExpeditionFactory.h"
#include "modules/fight/fightScript/ScriptFight.h"
#include "modules/qiu/QiuModule.h"
#include "modules/site/SiteModule.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/adventure.h"
#include "protocol/services/fight.h"
#include "protocol/services/interval.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "scenes/BusyScene.h"
#include "utils/DelayCall.h"

namespace {

using Leave = std::function<void()>;

bool won(const FightPtr& fight) { return fight->winCamp == 0; }

FightPtr copyOf(const protocol::FightVo& fight) { return std::make_shared<protocol::FightVo>(fight); }

/// How each kind of answer holds its fight, and what follows after it.
struct Duel {
    static FightPtr fightIn(const protocol::AthleticsPrizeVo& answer) { return answer.fight; }
    static FightPtr fightIn(const protocol::SnatchResultVo& answer) { return answer.fight.value_or(nullptr); }
    static FightPtr fightIn(const protocol::QiuFightResultVo& answer) { return answer.fightVo.value_or(nullptr); }
    static FightPtr fightIn(const protocol::SiteAttackVo& answer) { return answer.fightVo; }
    static FightPtr fightIn(const protocol::FightVo& answer) { return copyOf(answer); }

    const FightPtr fight;  // the battle lets go of it when it is left
    const Leave& leave;

    void operator()(const protocol::AthleticsPrizeVo& answer) const { showResult(answer); }
    void operator()(const protocol::SnatchResultVo& answer) const { showResult(answer); }
    void showResult(const DuelResult& answer) const
    {
        if (won(fight)) RunescapeFifhtWinResultView::showResult(answer, leave);
        else NormalFightLoseResultView::showResult(fight, answer, leave);
    }

    void operator()(const protocol::QiuFightResultVo& answer) const
    {
        CommonHintWindow::showNotice(fmt::format("本次造成伤害{}，获得{}点威望！", answer.damage, answer.prestige), [leave = leave] {
            leave();
            QiuModule::openQiuView();
        });
    }

    void operator()(const protocol::SiteAttackVo&) const
    {
        leave();
        ErrorMessageManager::showTip(won(fight) ? SiteModule::tips : "被打败了……好好武装自己再来吧！");
        SiteModule::openSiteView(won(fight));
    }

    void operator()(const protocol::FightVo&) const  // of the expedition
    {
        leave();
        ErrorMessageManager::showTip(won(fight) ? "战斗胜利" : "战斗失败");
        ExpeditionFactory::openExpeditionView();
    }
};

void showNormalResult(const FightPtr& fight, const Leave& leave)
{
    if (won(fight)) NormalFightWinResultView::showResult(fight, leave);
    else NormalFightLoseResultView::showResult(fight, leave);
}

protocol::Request<protocol::FightVo> requestOf(FightEntryManager::FightType type, int sectionDataId, int difficulty)
{
    switch (type) {
    case FightEntryManager::FIGHTTYPE_ELITE: return protocol::AdventureService::eliteFightRequest(sectionDataId);
    case FightEntryManager::FIGHTTYPE_ACTIVEFB: return protocol::IntervalService::fightRequest(sectionDataId);
    default: return protocol::AdventureService::fightRequest(sectionDataId, difficulty);
    }
}

}  // namespace

bool FightEntryManager::refuse()
{
    const bool busy = getInstance().busy_ || getInstance().request_.underWay();
    if (busy) ErrorMessageManager::showError("不要重复请求战斗");
    return busy;
}

void FightEntryManager::play(const FightPtr& fight, FightSceneController::EndCallback ended)
{
    BusyScene::show();  // until the loading screen stands
    FightFactory::getFightSceneController().startFight(fight, std::move(ended));
}

/// Not at once, so that a hasty second tap asks for nothing.
void FightEntryManager::failed()
{
    getInstance().busy_ = true;
    DelayCall::delay(reset, 0.2);
}

void FightEntryManager::requestFight(FightType type, int sectionDataId, int difficulty)
{
    if (refuse()) return;
    getInstance().request_.ask(
        requestOf(type, sectionDataId, difficulty), [](const protocol::FightVo& fight) { play(copyOf(fight), showNormalResult); },
        [](const protocol::AppException* error) {
            ErrorMessageManager::showError(error);
            failed();
        },
        BusyScene::hold());
}

void FightEntryManager::requestScriptFight(const std::string& scriptId)
{
    if (refuse()) return;
    const FightPtr fight = scriptFight(scriptId);
    if (fight) return play(fight, [](const FightPtr& played, const Leave& leave) { NormalFightWinResultView::showResult(played, leave); });
    BusyScene::hide();
    ErrorMessageManager::showError("脚本读取错误:script_" + scriptId);
    failed();
}

bool FightEntryManager::requestTrialTowerFight(const protocol::FightVo& fight, std::function<void()> ended)
{
    if (refuse()) return false;
    play(copyOf(fight), [ended = std::move(ended)](const FightPtr& played, const Leave& leave) {
        if (ended) ended();
        if (won(played)) NormalFightWinResultView::showTrialTowerResult(played, leave);
        else NormalFightLoseResultView::showResult(played, leave);
    });
    return true;
}

bool FightEntryManager::enterFight(const Answer& answer, std::function<void()> ended)
{
    if (refuse()) return false;
    const FightPtr fight = std::visit([](const auto& held) { return Duel::fightIn(held); }, answer);
    if (!fight) {
        if (ended) ended();
        return false;
    }
    getInstance().busy_ = true;
    play(fight, [answer, ended = std::move(ended)](const FightPtr& played, const Leave& leave) {
        reset();
        if (ended) ended();
        std::visit(Duel{played, leave}, answer);
    });
    return true;
}
