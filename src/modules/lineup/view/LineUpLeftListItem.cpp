#include "modules/lineup/view/LineUpLeftListItem.h"

#include "game/data/ItemData.h"
#include "manager/EffectManager.h"
#include "manager/GameConstManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/lineup/model/LineUpModel.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "utils/ItemUtils.h"

using Guide = GuideParamsData::arrayView;

namespace {

/// The guide sends new players to the first places that open. 0 for the others.
int guideWidget(int place)
{
    constexpr int widgets[] = {Guide::widget_hero2, Guide::widget_hero3, Guide::widget_hero4};
    return place >= 2 && place <= 4 ? widgets[place - 2] : 0;
}

}  // namespace

LineUpLeftListItem::LineUpLeftListItem(stage::Widget& row, int place, std::function<void(int)> choose)
    : ViewPart(row), place_(place), choose_(std::move(choose))
{
    onTap("Panel_dianji", [this] { click(); });
}

void LineUpLeftListItem::refresh()
{
    const LineUpModel& model = LineUpModel::getInstance();
    const int openLevel = GameConstManager::getInstance().getLineupOpenLevel(place_).value_or(0);
    const protocol::PlayerHeroPtr hero = model.getPlayerHeroVoByLineNum(place_);
    locked_ = model.level() < openLevel;
    setVisibleOf("icon_suo", locked_);
    setVisibleOf("text_kaifang", locked_);
    setNumber("text_kaifang", openLevel);
    showDot();
    auto& picture = find<stage::Image>("Panel_tubiao");
    picture.setPicture(hero ? ItemUtils::getSmallIcon(PlayerHeroManager::dataOf(*hero)) : ItemUtils::getBottomIcon());
    EffectManager::showVipGlow(picture, hero && place_ == 1 ? model.vipLevel() : 0);
    if (guideWidget(place_)) GuideViewManager::getInstance().registWidget(Guide::windowId, guideWidget(place_), find("Panel_dianji"));
}

void LineUpLeftListItem::showDot()
{
    const LineUpModel& model = LineUpModel::getInstance();
    const bool wanted = model.getPlayerHeroVoByLineNum(place_) ? model.couldCarryBetter(place_) : bool(PlayerHeroManager::getInstance().bestToJoin());
    setVisibleOf("ic_tishi", !locked_ && model.ifPlayerData() && wanted);
}

void LineUpLeftListItem::click()
{
    const LineUpModel& model = LineUpModel::getInstance();
    if ((model.ifPlayerData() && !locked_) || model.getPlayerHeroVoByLineNum(place_)) choose_(place_);
    if (guideWidget(place_)) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, guideWidget(place_));
}
