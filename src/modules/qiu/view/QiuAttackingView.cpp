#include "modules/qiu/view/QiuAttackingView.h"

#include <fmt/format.h>

#include "game/rules/Limits.h"
#include "game/rules/Prices.h"
#include "manager/ErrorMessageManager.h"
#include "manager/FightEntryManager.h"
#include "manager/Me.h"
#include "modules/qiu/model/QiuModel.h"
#include "protocol/game_model_const.h"
#include "protocol/services/fight.h"
#include "utils/NumberUtils.h"

using Const = protocol::GameModelConst;
using Service = protocol::QiuService;

namespace {

constexpr std::int64_t restAfterAutomatic = 46'000;  // until the server has told the exact time

/// Cut after two decimals, never rounded: nobody is told of more than he has done.
std::string percentOf(double part) { return fmt::format("{}%", NumberUtils::toFixed(part * 100, 2)); }

QiuModel& model() { return QiuModel::getInstance(); }

}  // namespace

QiuAttackingView::QiuAttackingView(stage::Widget& panel)
    : ViewPart(panel),
      toEnd_(find<stage::Text>("text_times")),
      toAttack_(find<stage::Text>("txt_gongjidaojishi")),
      toInspire_(find<stage::Text>("text_daojishi"))
{
    setNumber("text_yuanbao", rules::inspirationPrice);
    setNumber("text_yinliang", rules::inspirationSilver);
    onTap("btn_gongji", [this] { attack(); });
    onTap("btn_didonggongji", [this] { switchAutomatic(); });
    onTap("btn_fuhuo", [this] { revive(); });
    onTap("btn_yuanbaoguwu", [this] { inspire("btn_yuanbaoguwu", Const::QiuInspireVo_TYPE_GOLD); });
    onTap("btn_yinliangguwu", [this] { inspire("btn_yinliangguwu", Const::QiuInspireVo_TYPE_SILVER); });
}

void QiuAttackingView::setData(const protocol::PlayerQiuVo& player)
{
    player_ = player;
    model().setHpLimit(player.hpLimit);
    updateParPercent(player.hp, player.hpLimit);
    setNumber("text_dengji", model().getQiuLv());
    setText("text_paiming", player.damage > 0 ? std::to_string(player.rank) : "暂无排名");
    showDamage();
    toEnd_.start(player.qiuEndCd);
    updateInspir(player.silverInspireCd, player.inspireAttackRate);
    setNumber("text_fuhuohuafei", player.reviveGold);
    updateAttackQiuTimer(player.reviveCd);
}

void QiuAttackingView::updateParPercent(std::int64_t life, std::int64_t limit)
{
    find<stage::ProgressBar>("pb_xueliang02").setPercent(limit > 0 ? double(life * 100 / limit) : 0);
    setText("text_xueliang", fmt::format("{}/{}", life, limit));
}

void QiuAttackingView::showDamage()
{
    const double share = player_.hpLimit > 0 ? double(player_.damage) / double(player_.hpLimit) : 0;
    setText("text_gongjishanghai", fmt::format("{}({})", player_.damage, percentOf(share)));
}

void QiuAttackingView::updateInspir(std::int64_t milliseconds, double rate)
{
    setVisibleOf("Panel_guwu", milliseconds > 0);
    toInspire_.start(milliseconds, [this] { setVisibleOf("Panel_guwu", false); });
    setText("text_shanghaijiacheng", percentOf(rate));
}

void QiuAttackingView::updateAttackQiuTimer(std::int64_t milliseconds)
{
    toAttack_.start(milliseconds, [this] { rested(); });
    setNumber("text_gongjicishu", player_.attackTimes);
    setAttackState();
    if (toAttack_.left() == 0 && toEnd_.left() > 0) lookAgain();  // he has revived, and goes on
}

/// An automatic attack goes out every second until one has been answered.
void QiuAttackingView::rested()
{
    setAttackState();
    if (!model().getAutoAttackState()) return;
    attackByItself();
    lookAgain();
}

void QiuAttackingView::lookAgain()
{
    const auto look = [this] {
        if (toAttack_.left() == 0) rested();
    };
    stage::App::get().scheduler().remove(std::exchange(again_, after(1, look)));
}

void QiuAttackingView::stopAllTimer()
{
    for (CountDown* each : {&toEnd_, &toAttack_, &toInspire_}) each->stop();
    stage::App::get().scheduler().remove(std::exchange(again_, 0));
}

/// Who rests can revive at once, and attack when he has.
void QiuAttackingView::setAttackState()
{
    const bool automatic = model().getAutoAttackState(), rests = toAttack_.left() > 0;
    setVisibleOf("txt_quxiaozidong", automatic);
    setVisibleOf("txt_digonggongji", !automatic);
    setVisibleOf("txt_gongjidaojishi", rests);
    for (const char* name : {"btn_fuhuo", "text_fuhuohuafei", "icon_fuhuohuafei"}) setVisibleOf(name, rests);
    setVisibleOf("btn_gongji", !rests);
    setUsable("btn_gongji", !automatic && !rests);
}

void QiuAttackingView::attack()
{
    model().setEnterFight(true);
    askOnce(
        "btn_gongji", Service::fightRequest(false),
        [](const protocol::QiuFightResultVo& result) { model().setEnterFight(FightEntryManager::enterFight(result)); },
        [](const protocol::AppException* error) {
            model().setEnterFight(false);
            ErrorMessageManager::showError(error);
        });
}

void QiuAttackingView::attackByItself()
{
    model().setEnterFight(false);
    ask(Service::fightRequest(true), [this](const protocol::QiuFightResultVo&) {
        updateAttackQiuTimer(restAfterAutomatic);
        ask(Service::joinRequest(), [this](const protocol::PlayerQiuVo& player) { setData(player); });
    });
}

void QiuAttackingView::switchAutomatic()
{
    if (me::vipLevel() < rules::automaticBossVip)
        return ErrorMessageManager::showError(fmt::format("需要vip{}才能使用此功能", rules::automaticBossVip));
    model().setAutoAttackState(!model().getAutoAttackState());
    setAttackState();
    if (model().getAutoAttackState() && toAttack_.left() == 0) attackByItself();
}

void QiuAttackingView::inspire(std::string_view button, int kind)
{
    askOnce(button, Service::inspireRequest(kind), [this](const protocol::QiuInspireResultVo& result) {
        updateInspir(result.cd, result.attackRate);
        if (result.success) ErrorMessageManager::showTip("鼓舞成功;攻击加成" + percentOf(result.attackRate));
        else ErrorMessageManager::showError("鼓舞失败");
    });
}

void QiuAttackingView::revive()
{
    askOnce("btn_fuhuo", Service::reviveRequest(), [this](const protocol::QiuReviveVo& result) {
        if (!result.success) return ErrorMessageManager::showError("复活失败");
        setNumber("text_fuhuohuafei", player_.reviveGold += rules::dearerBossRevival);
        updateAttackQiuTimer(0);
        ErrorMessageManager::showTip("恭喜成功复活");
    });
}
