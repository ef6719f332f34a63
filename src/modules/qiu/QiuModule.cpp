#include "modules/qiu/QiuModule.h"

#include "game/base/GameScreen.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "modules/qiu/model/QiuModel.h"
#include "modules/qiu/view/KillsRankView.h"
#include "modules/qiu/view/QiuAttackingView.h"
#include "modules/qiu/view/QiuAwaedView.h"
#include "modules/qiu/view/QiuInitView.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "publicUi/CommonHintWindow.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "scenes/CoversView.h"
#include "scenes/SceneManager.h"
#include "stage/draw/digits.h"

using Service = protocol::QiuService;

namespace {

/// The name of whoever has hit the boss, and above it the damage.
std::shared_ptr<stage::Node> labelOf(const protocol::QiuDamageNotiy& hit)
{
    const auto label = std::make_shared<stage::Text>(hit.name, stage::TextStyle{.size = 30});
    const auto damage = std::make_shared<stage::Digits>("images/NewUi/Text/text_rnumber.png", stage::Size{22, 26}, '0', std::to_string(hit.damage));
    damage->setAnchor({0.5, 0});
    damage->setPosition(label->size().width / 2, label->size().height);
    label->addChild(damage);
    label->setAnchor({0.5, 0.5});
    return label;
}

/// The world boss: a waiting room before he comes, and the fight that all players share.
class QiuView : public Window, public CoversView {
public:
    QiuView()
        : Window("QiuView", "TaiWeiQuNaLe"), waiting_(find("Panel_boss01")), fight_(find("Panel_boss02")), ranking_(find("Panel_shanghaipaihang"))
    {
        find("bg_ditu").setScale(1 / GameScreen::UI_SCALE);  // up to the edges of every display
        for (const char* brazier : {"Panel_huo01", "Panel_huo02"}) EffectManager::playIn(find(brazier), "eff_huopen");
        onTap("btn_back", [this] { leave(); });
        onTap("btn_kstiaozhan", [this] { start(); });
        onTap("btn_jiangliyulan", QiuAwaedView::showView);
        onTap("btn_shpaihang", [this] { showRanking(); });
        listen(QiuModel::UPDATE_QIU_STATE, [this] { updateNotifyQiuState(); });
        listen(QiuModel::UPDATE_QIU_DAMAGE, [this] { updateQiuDamage(); });
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { fetch(); });
        fetch();
        setHandler([this](stage::NodeEvent event) {
            if (event == stage::NodeEvent::EnteringFinished) entered();
        });
    }

private:
    static QiuModel& model() { return QiuModel::getInstance(); }

    void fetch()
    {
        ask(Service::getQiuRequest(), [this](const protocol::QiuVo& boss) { updateQiuState(boss); });
    }

    /// The end may have come while nobody looked.
    void entered()
    {
        model().setEnterFight(false);
        if (const auto& state = model().getQiuState(); state && state->qiuEndVo) updateNotifyQiuState();
    }

    void updateQiuState(const protocol::QiuVo& boss)
    {
        model().setQiuLv(boss.level);
        waiting_.setVisible(!boss.open);
        fight_.setVisible(boss.open);
        setVisibleOf("btn_kstiaozhan", false);
        if (boss.open) return ask(Service::joinRequest(), [this](const protocol::PlayerQiuVo& player) { fight_.setData(player); });
        fight_.stopAllTimer();
        waiting_.setData(boss);
    }

    void updateNotifyQiuState()
    {
        const auto& state = model().getQiuState();
        if (model().getEnterFight() || !state) return;
        setVisibleOf("btn_kstiaozhan", state->started);
        waiting_.setVisible(!state->started);
        if (state->started) return;
        fight_.stopAllTimer();
        fight_.setVisible(false);
        if (!state->qiuEndVo) return fetch();  // the player had no part in it
        ask(Service::getQiuRequest(), [this](const protocol::QiuVo& boss) {
            if (!boss.open) waiting_.setData(boss);
        });
        QiuFightCompleteResultView::showResult(*state->qiuEndVo, guarded([this] {
            model().clearQiuState();
            close();
        }));
    }

    void start()
    {
        askOnce("btn_kstiaozhan", Service::joinRequest(), [this](const protocol::PlayerQiuVo& player) {
            setVisibleOf("btn_kstiaozhan", false);
            if (player.qiuEndCd <= 0) {
                close();
                return ErrorMessageManager::showError("活动已经结束");
            }
            fight_.setVisible(true);
            fight_.setData(player);
        });
    }

    void showRanking()
    {
        askOnce("btn_shpaihang", Service::getHurtARankRequest(), [this](const std::vector<protocol::QiuRankVo>& ranks) {
            if (ranks.empty()) return ErrorMessageManager::showError("暂无排名");
            ranking_.setVisible(true);
            ranking_.setData(ranks);
        });
    }

    void updateQiuDamage()
    {
        const auto& hit = model().getQiuDamage();
        if (!hit) return;
        fight_.updateParPercent(hit->hp, model().getHpLimit());
        const auto label = layout().addChild(labelOf(*hit), 1);  // the ranking lies above
        const auto [width, height] = layout().size();
        stage::App& app = stage::App::get();
        label->setPosition(width / 2 + app.random(-180, 200), height / 2 + app.random(-120, 180));
        label->run(stage::sequence({stage::scaleBy(0.08, 1.5), stage::scaleBy(0.08, 1 / 1.5), stage::wait(0.5), stage::removeSelf()}));
    }

    void leave()
    {
        if (!model().getAutoAttackState()) return close();
        CommonHintWindow::showWindow(guarded([this] { close(); }), {}, "现在离开，会取消自动挑战，确定要离开嘛？ ");
    }

    void onDispose() override { model().setAutoAttackState(false); }

    QiuInitView waiting_;
    QiuAttackingView fight_;
    KillsRankView ranking_;
};

}  // namespace

void QiuModule::openQiuView() { SceneManager::addUI(std::make_shared<QiuView>()); }
