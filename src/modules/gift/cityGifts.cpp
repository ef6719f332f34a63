/*
 * Runs the two gift widgets of the main city: the countdown to the next online gift and the icon
 * of the award centre. Both find their parts in the panel they are given, ask the server when they
 * are built and ask again after a reconnect. The online gift moves from counting to claimable, and
 * a claim starts it over through updateView. The icon is simply shown or hidden by the number of
 * waiting awards.
 */
#include "modules/gift/cityGifts.h"

#include "game/data/ActivityTables.h"
#include "game/rules/Rules.h"
#include "manager/ErrorMessageManager.h"
#include "manager/GiftBagManager.h"
#include "modules/gift/AwardCenterView.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/game_model_const.h"

namespace {

GiftBagManager& gifts() { return GiftBagManager::getInstance(); }

}  // namespace

OnlineView::OnlineView(stage::Widget& panel) : ViewTools(lifetime()), countDown_(stage::find<stage::Text>(panel, "text_zaixianlingqu"))
{
    lookIn(panel);
    setText("text_zaixianlingqu", "00:00");
    onTap("btn_zaixianlingqu_nor", [this] { checkOnline(); });
    listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { load(); });
    load();
}

void OnlineView::load()
{
    gifts().getGiftBagVo(guarded([this](const auto&) { updateView(); }));
}

void OnlineView::updateView()
{
    const auto record = gifts().getGiftVo();
    if (!record) return;
    const bool over = record->onLineTimes == 0 || record->onLineIconStatus == protocol::GameModelConst::PlayerGiftBagVo_HIDE_ONLINE_ICON;
    widgets().setVisible(!over);
    // The whole panel is hidden, and the countdown is stopped so that it does not end in
    // claimable() later.
    if (over) return countDown_.stop();

    // This runs again after a reconnect or a claim, so the flag, the turning ring and the signs of
    // the gift before are reset first.
    claimable_ = false;
    find("eff_guangquan").stopActions();
    for (const char* sign : {"eff_guangquan", "icon_tishi"}) setVisibleOf(sign, false);
    countDown_.start(record->onLineCountdown, [this] { claimable(); });
    // A gift that is due already, with 0 or less left, becomes claimable without waiting for the
    // countdown. This has to follow the reset above, which would undo it.
    if (record->onLineCountdown <= 0) claimable();
}

void OnlineView::claimable()
{
    claimable_ = true;
    setText("text_zaixianlingqu", "可领取");
    for (const char* sign : {"eff_guangquan", "icon_tishi"}) setVisibleOf(sign, true);
    // Turns without end until updateView stops it.
    find("eff_guangquan").run(stage::forever(stage::rotateBy(0.8, 360)));
}

void OnlineView::checkOnline()
{
    const auto record = gifts().getGiftVo();
    const auto gift = record ? DataCache::getOnLineGiftBagData(record->onLineTimes) : nullptr;
    // Without a record, or a gift for its current onLineTimes, the tap does nothing.
    if (!gift) return;
    const auto claimed = [this] {
        ErrorMessageManager::showTip("领取成功");
        updateView();
    };
    // The window is handed this callback, so it carries no bare this, only the guarded one inside.
    const auto claim = [claimed = guarded(claimed)] { gifts().getOnlineRequest(claimed); };
    // The window opens before the time is up as well, to show what is coming; the state tells it
    // whether the gift can be had.
    AttainPropsWindow::showWindow(rules::giftContents(gift->giftBagId), AttainPropsWindow::TITLE_TYPE_ONLINE_GIFT, claim,
        claimable_ ? AttainPropsWindow::AWARD_STATE_CANGET : AttainPropsWindow::AWARD_STATE_CANNOTGET);
}

AwardCenterIcon::AwardCenterIcon(stage::Widget& panel) : ViewTools(lifetime())
{
    lookIn(panel);
    onTap("btn_lingjiangzhongxing_nor", AwardCenterView::open);
    // The last step returns to full size, so that each round starts from the same shape.
    find("btn_lingjiangzhongxing_nor")
        .run(stage::forever(stage::sequence({stage::scaleTo(0.5, 1, 0.8), stage::jump(0.6, 10, 2), stage::scaleTo(0.5, 1)})));
    // Hidden until the first answer says that something waits.
    updateIcon(false);
    listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { check(); });
    check();
}

void AwardCenterIcon::check()
{
    // The request only reports that it is done; the number is then read from the manager.
    gifts().getAwardCountRequest(guarded([this] { updateIcon(gifts().getAwardCount() > 0); }));
}

void AwardCenterIcon::updateIcon(bool waiting) { widgets().setVisible(waiting); }
