#include "modules/sports/view/SportsListView.h"

#include "manager/Me.h"
#include "modules/sports/SportsControl.h"
#include "modules/sports/model/SportsModel.h"
#include "publicUi/HeroRow.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "publicUi/newguider/GuiderManager.h"
#include "utils/ListViewUtils.h"

using Guide = GuideParamsData::jingJiListView;
using protocol::AthleticsRivalVo;

namespace {

constexpr int levelForFive = 24;

bool isOwn(const AthleticsRivalVo& entry) { return me::id() == entry.id; }

}  // namespace

void showPlace(stage::Widget& row, const AthleticsRivalVo& entry)
{
    const auto number = [&](const char* text, std::int64_t value) { stage::find<stage::Text>(row, text).setNumber(value); };
    number("text_paiming", entry.rank);
    number("text_dengji", entry.level);
    number("text_yinliang", entry.relativePrizeVo.silver);
    number("text_weiwang", entry.relativePrizeVo.prestige);
    stage::find<stage::Text>(row, "text_mingcheng").setText(entry.name);
    HeroRow::show(row, entry.heroDataIds, entry.vipLevel);
}

SportsListItem::SportsListItem(stage::Widget& row, const AthleticsRivalVo& entry, int position, MultiDone done)
    : ViewPart(row), toSettlement_(find<stage::Text>("text_daojishi"))
{
    showPlace(row, entry);
    const bool own = isOwn(entry);
    for (const char* name : {"txt_jiesuan", "text_daojishi"}) setVisibleOf(name, own);
    for (const char* name : {"btn_tiaozhan", "btn_wulian"}) setVisibleOf(name, !own);
    if (own) showOwn();
    else showRival(entry, position, std::move(done));
}

void SportsListItem::showOwn()
{
    toSettlement_.start(SportsModel::getInstance().untilSettlement(), [this] { setText("text_daojishi", "正在发奖中..."); });
}

void SportsListItem::showRival(const AthleticsRivalVo& entry, int position, MultiDone done)
{
    const auto ownRank = SportsModel::getInstance().getPlayerRank2();
    const bool below = ownRank && entry.rank > *ownRank;
    setVisibleOf("btn_wulian", below && me::level() >= levelForFive);
    find<stage::Panel>("Panel_anniu").setLine(stage::Panel::Line::Row);
    onTap("btn_wulian", [rank = entry.rank, done = std::move(done)] { SportsControl::multiChallengeRequest(rank, done); });
    onTap("btn_tiaozhan", [entry, position] {
        SportsModel::getInstance().setListViewPercent(position);
        SportsModel::getInstance().setSportPlayer(entry);
        SportsControl::challengeRequest(entry.rank);
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_bottom);
    });
}

SportsListView::SportsListView(stage::Widget& page, MultiDone done)
    : ViewPart(page), done_(std::move(done)), list_(find<stage::ListView>("ListView_duishou"))
{
    list_.setTemplate(stage::takeOut(find("Panel_duishou")));
}

void SportsListView::setData(const std::vector<AthleticsRivalVo>& entries)
{
    rows_.clear();
    list_.removeAll();
    own_ = -1;
    for (int position = 1; const AthleticsRivalVo& entry : entries) {
        if (isOwn(entry)) own_ = list_.count();
        rows_.push_back(std::make_unique<SportsListItem>(list_.append(), entry, position++, done_));
    }
}

void SportsListView::enterGuide()
{
    GuideViewManager::getInstance().registWindow(Guide::windowId, widgets());
    if (stage::Widget* nextAbove = list_.row(own_ - 1))
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_bottom, find(*nextAbove, "btn_tiaozhan"));
    after(0.01, GuideController::reGuide);
}

void SportsListView::refreshListView(SportsModel::List list)
{
    list_.jumpTo(SportsModel::getInstance().getListViewPercent());
    if (list == SportsModel::List::Follows) ListViewUtils::reveal(list_, own_);
    ListViewUtils::align(list_);
}
