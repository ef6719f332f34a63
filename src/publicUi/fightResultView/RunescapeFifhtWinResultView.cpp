#include <algorithm>
#include <fmt/format.h>

#include "game/data/ItemData.h"
#include "manager/PlayerManager.h"
#include "modules/mainCity/mainCityFactory.h"
#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"
#include "modules/snatch/SnatchControl.h"
#include "modules/snatch/model/SnatchModel.h"
#include "protocol/services/player.h"
#include "publicUi/IconPanel.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "publicUi/fightResultView/FightResultWindow.h"
#include "publicUi/fightResultView/duels.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"
#include "utils/TextFieldUtils.h"

namespace {

using Guide = GuideParamsData::qiangDuoWinView;
using protocol::DropItemVo;

constexpr int continueLevel = 23;
constexpr double confirmAlone = 483;  // where the button stands without the other one
constexpr std::size_t chestCount = 3;
constexpr double missedLower = 16;  // than the prize that was won

struct Prizes {
    std::vector<DropItemVo> items;
    std::size_t won = 0;
};

Prizes read(const protocol::AthleticsPrizeVo& result)
{
    Prizes prizes;
    for (const auto& each : result.prizes) prizes.items.push_back({each.itemId, each.amount});
    const auto won = std::ranges::find(result.prizes, true, &protocol::AthleticsPrizeItemVo::zhong);
    if (won != result.prizes.end()) prizes.won = std::size_t(won - result.prizes.begin());
    return prizes;
}
Prizes read(const protocol::SnatchResultVo& result) { return {result.dropItems, std::size_t(std::max(0, result.dropIndex))}; }

/// One for each chest; those that the answer lacks are empty.
Prizes prizesOf(const DuelResult& result)
{
    Prizes prizes = std::visit([](const auto& held) { return read(held); }, result);
    prizes.items.resize(chestCount);
    prizes.won = std::min(prizes.won, chestCount - 1);
    return prizes;
}

class DuelVictory : public Window {
public:
    DuelVictory(DuelResult result, std::function<void()> leave)
        : Window("RunescapeFifhtWinResultView", "HuoDongShengLi"),
          result_(std::move(result)),
          raid_(std::get_if<protocol::SnatchResultVo>(&result_)),
          leave_(std::move(leave)),
          prizes_(prizesOf(result_))
    {
        const DuelSides sides = sidesOf(result_);
        tellSides(sides);
        tellFragment();
        const bool again = raid_ && sides.playerLevel >= continueLevel;
        setVisibleOf("Btn_ChongXinLianJie_0", again);
        if (!again) find("Btn_QueDing").setPosition({confirmAlone, find("Btn_QueDing").position().y});
        setButtons(false);
        onTap("Btn_QueDing", [this] { confirm(); });
        onTap("Btn_ChongXinLianJie_0", [this] { raidAgain(); });
        fillChests();
        if (raid_) GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        if (raid_) GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_confirm, find("Btn_QueDing"));
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_icon2, *chests_[1]);
        fightResult::play(layout(), {"Guang", "XingXing", "BiaoTi", "QiZhi"});
    }

private:
    void tellSides(const DuelSides& sides)
    {
        const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
        setText("Text_MingCheng01", player.name);
        setNumber("Text_ZhanDouliShu01", player.power);
        setText("Text_MingCheng02", sides.rivalName);
        setNumber("Text_ZhanDouliShu02", sides.rivalPower);
        setText("Text_YinLiangShu", fmt::format("+{}", sides.silver));
        setText("Text_JingYanShu", fmt::format("+{}", sides.exp));
        setText("Text_XingHunShu", fmt::format("-{}", sides.energy));
    }

    bool wonFragment() const { return raid_ && raid_->petDebrisDataId > 0; }

    void tellFragment()
    {
        const auto fragment = wonFragment() ? DataCache::getItemData(raid_->petDebrisDataId) : nullptr;
        for (const char* won : {"text_qiangdao", "Text_TiShi_0"}) setVisibleOf(won, fragment);
        setVisibleOf("Text_TiShi", raid_ && !wonFragment());
        setText("Text_TiShi_0", fragment ? fragment->name() : "");
        if (fragment) find<stage::Text>("Text_TiShi_0").setColor(TextFieldUtils::rarityOutline(fragment->rarity()));
    }

    /// A raid goes on until it has brought the fragment.
    void setButtons(bool on)
    {
        setUsable("Btn_QueDing", on);
        setUsable("Btn_ChongXinLianJie_0", on && !wonFragment());
    }

    void fillChests()
    {
        stage::Widget& row = find("Panel_Item");
        row.setPosition(row.position() + stage::Vec2{40, 0});
        for (const char* chest : {"Ic_BaoXiang01", "Ic_BaoXiang02", "Ic_BaoXiang03"}) chests_.push_back(&find<stage::Image>(chest));
        for (stage::Image* chest : chests_) {
            chest->setPicture("images/NewUi/Icon/ic_baoxiangsuo.png");
            chest->onTap([this, chest] { open(chest); });
        }
        pulse(0);
    }

    /// One chest after the other draws the eye.
    void pulse(std::size_t which)
    {
        const auto next = stage::call([this, which] { pulse((which + 1) % chests_.size()); });
        chests_[which]->run(stage::sequence({stage::scaleTo(0.3, 1.1), stage::scaleTo(0.3, 1), next}));
    }

    /// The server has drawn already: whichever chest it is, the prize is in it.
    void open(const stage::Image* chosen)
    {
        setVisibleOf("Text_XuanZe", false);
        find<stage::Panel>("Panel_Item").setLine(stage::Panel::Line::None);
        std::size_t missed = 0;
        for (stage::Image* chest : chests_) {
            chest->stopActions();
            chest->setScale(1);
            chest->setTouchable(false);
            if (missed == prizes_.won) ++missed;
            const std::size_t prize = chest == chosen ? prizes_.won : missed++;
            chest->run(stage::sequence({stage::turnBy(0.8, 120), stage::call([this, chest, prize] { reveal(*chest, prize); })}));
        }
        after(0.8, [this] { opened(); });
    }

    void reveal(stage::Image& chest, std::size_t prize)
    {
        const bool won = prize == prizes_.won;
        const auto item = DataCache::getItemData(prizes_.items[prize].itemDataId);
        chest.setVisible(false);
        if (!item) return;
        const auto icon = std::make_shared<IconPanel>();
        icon->setData(*item, prizes_.items[prize].count);
        icon->setAnchor({0.5, 0.5});
        icon->setPosition(chest.position() - stage::Vec2{0, won ? 0 : missedLower});
        if (won) icon->addChild(std::make_shared<stage::Image>("publish/images/NewUi/Icon/icon_xuanzhong.png"), -1)->setPosition(IconPanel::middle);
        chest.parent()->addChild(icon);
    }

    void opened()
    {
        setButtons(true);
        if (!fightResult::guideAwaitsHim()) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_icon2);
    }

    void confirm()
    {
        if (again_ && SnatchControl::underWay()) return;  // that raid leads on from here
        setUsable("Btn_QueDing", false);
        if (leave_) {
            SceneManager::setLoadFinish(false);  // what opens now waits for the city
            if (!fightResult::guideAwaitsHim()) openDuels(result_, !wonFragment());
            leave_();
        } else {
            close();
            if (fightResult::guideAwaitsHim()) mainCityFactory::getMainViewController().showView();
        }
        GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_confirm);
    }

    void raidAgain()
    {
        const auto& target = SnatchModel::getInstance().getSnatchPlayer();
        if (!target) return;
        const auto settled = guarded([this](bool gotFragment) {
            close();
            if (gotFragment) stage::App::get().events().send(SnatchModel::SNATCH_SUCCESS);
        });
        again_ = true;
        SnatchControl::snatchRequest(*target, settled, true);
    }

    const DuelResult result_;
    const protocol::SnatchResultVo* const raid_;  // null after an arena fight
    const std::function<void()> leave_;
    const Prizes prizes_;
    std::vector<stage::Image*> chests_;
    bool again_ = false;  // he has chosen to raid once more
};

}  // namespace

void RunescapeFifhtWinResultView::showResult(const DuelResult& result, std::function<void()> leave)
{
    // Raiding again out of this window may need no fight; the old battle is still there.
    if (!leave && FightFactory::getFightSceneController().battle()) leave = [] { FightFactory::getEndFightInstExcutor2().exitCallback(); };
    SceneManager::addUI(std::make_shared<DuelVictory>(result, std::move(leave)));
    const DuelSides sides = sidesOf(result);
    fightResult::takeLevel(sides.playerLevel, sides.playerExp);  // in the city this shows the notice, over the window
    PlayerLevelUpgradeManager::checkUpgradeView();
}
