#include "modules/home/HomeRewardView.h"

#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "game/data/LeisureTables.h"
#include "game/data/ShopTables.h"
#include "game/rules/Prices.h"
#include "manager/EffectManager.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "modules/buyVip/BuyViewModule.h"
#include "modules/home/HomeModel.h"
#include "publicUi/CommonHintWindow.h"
#include "utils/twoPointToDegree.h"

using protocol::HomeService;
using protocol::HomeVo;

namespace {

constexpr double fadeSeconds = 0.8, darkSeconds = 1.3, lineSeconds = 0.3;

HomeVo& home() { return *HomeModel::getInstance().getHomeVo(); }

}  // namespace

HomeRewardView::HomeRewardView(stage::Widget& panel, std::function<void()> closed) : ViewPart(panel)
{
    for (int number = 1; auto* place = seek(fmt::format("Panel_JiangLi{:02}", number)); ++number)
        places_.push_back({place, &find(fmt::format("Txt_YiLingQu{:02}", number)), &find<stage::Text>(fmt::format("Text_JiangLi{:02}", number))});
    setText("Text_NeiRong03", "当前亲密度：");
    setNumber("Text_XiaoHao", rules::otherHarvestPrice);
    onTap("Btn_GuanBi", [this, closed = std::move(closed)] {
        widgets().setVisible(false);
        closed();
    });
    onSingleTap("Btn_ShuaXinJiangLi", [this] { refreshReward(); });
    onSingleTap("Btn_LingQu", [this] { getReward(); });
}

void HomeRewardView::show()
{
    showNumbers();
    if (drawn_ != home().awardList) updateReward(false);
    else showStates();
    widgets().setVisible(true);
}

void HomeRewardView::showNumbers()
{
    setNumber("Text_ShuaXin", home().freeRefreshAwardTimes);
    setNumber("Text_HeMuZhi", home().harmony);
}

void HomeRewardView::updateReward(bool animated)
{
    drawn_ = home().awardList;
    for (std::size_t i = 0; i < std::min(places_.size(), drawn_.size()); ++i) {
        fill(places_[i], drawn_[i]);
        if (animated && places_[i].icon) places_[i].icon->run(stage::sequence({stage::fadeOut(fadeSeconds), stage::fadeIn(fadeSeconds)}));
    }
    showStates();
    if (!animated) return;
    setVisibleOf("Bg_Guang01", false);
    after(darkSeconds, [this] { setVisibleOf("Bg_Guang01", true); });
}

void HomeRewardView::fill(Place& place, int awardId)
{
    if (place.icon) std::exchange(place.icon, nullptr)->dispose();
    const auto award = DataCache::getHomeAwardData(awardId);
    const auto item = award ? DataCache::getItemData(award->itemId) : nullptr;
    if (!item) return;
    place.icon = place.panel->addChild(std::make_shared<IconPanel>());
    place.icon->setData(*item, award->amount);
    place.harmony->setText(fmt::format("{}亲密度", award->harmony));
}

void HomeRewardView::showStates()
{
    for (int i = 0; i < std::ssize(places_); ++i) {
        const Place& place = places_[std::size_t(i)];
        const bool reached = i < home().getAwardNumber, claimed = reached && i < home().getAwardTimes;
        place.stamp->setVisible(claimed);
        if (!place.icon) continue;
        if (reached && !claimed) place.icon->addEquipSuitEffect();
        else place.icon->removeEquipSuitEffect();
    }
}

void HomeRewardView::refreshReward()
{
    const int vipLevel = me::vipLevel();
    if (home().freeRefreshAwardTimes <= 0) {
        if (vipLevel <= 0) return CommonHintWindow::showWindow(BuyViewModule::openBuyVipView, {}, "你的刷新次数达到上限，是否成为VIP？");
        const auto vip = DataCache::getVipData(vipLevel);
        return ErrorMessageManager::showError(fmt::format("你是VIP{}只能刷新{}次", vipLevel, vip ? vip->homeRewardRefresh : 0));
    }
    askOnce("Btn_ShuaXinJiangLi", HomeService::refreshAwardRequest(), [this](const std::vector<int>& awards) {
        home().awardList = awards;
        --home().freeRefreshAwardTimes;
        showNumbers();
        updateReward(true);
    });
}

void HomeRewardView::getReward()
{
    askOnce("Btn_LingQu", HomeService::prizeRequest(), [this] {
        const int reached = home().getAwardNumber;
        home().getAwardTimes = reached;
        showStates();
        if (reached >= 1 && reached <= std::ssize(places_)) celebrate(reached - 1);
        ErrorMessageManager::showTip("领取成功");
    });
}

/// A beam of light on the last place that was reached, and a line that leads there.
void HomeRewardView::celebrate(int place)
{
    stage::Widget& layer = find("Panel_Eff");
    const auto centre = [&](int index) { return layer.fromScene(places_[std::size_t(index)].panel->boxInScene().centre()); };
    layer.addChild(EffectManager::playeArmatureOneTime(EffectManager::EFFECT_NAME_HOME_PLANT_GER_REWAR, true))->setPosition(centre(place));
    if (place > 0) arrowLine(centre(place - 1), centre(place));
}

void HomeRewardView::arrowLine(stage::Vec2 from, stage::Vec2 to)
{
    const auto line = find("Panel_Eff").addChild(std::make_shared<stage::ProgressBar>("uieffs/eff_lingjiangguanzhu_1.png"));
    line->setSize({(to - from).length(), line->size().height});
    line->setAnchor({0, 0.5});
    line->setPosition(from);
    line->setRotation(-twoPointToDegree(from, to));
    line->run(stage::sequence({stage::fill(lineSeconds, 0, 100), stage::removeSelf()}));
}
