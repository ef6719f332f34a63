/*
 * Shows a lost fight and offers ways to grow stronger. The window opens first and is then filled,
 * by an answer from the server or by a result the caller already holds. Each `show` sets its texts
 * and stores the way back through `know`; until then the confirm button does nothing. The other
 * buttons leave the battle for a module of the city.
 */
#include <fmt/format.h>

#include "manager/ModuleOpenManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/equipment/EquipModule.h"
#include "modules/feast/FeastModule.h"
#include "modules/hero/HeroModule.h"
#include "modules/pet/PetModule.h"
#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"
#include "modules/pve/PVEManager.h"
#include "modules/trialTower/TrialTower.h"
#include "protocol/game_model_const.h"
#include "protocol/services/fight.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "publicUi/fightResultView/FightResultWindow.h"
#include "publicUi/fightResultView/duels.h"
#include "scenes/SceneManager.h"

using Const = protocol::GameModelConst;

namespace {

constexpr const char* windowName = "NormalFightLoseResultView";
// Where the confirm button moves after a duel, to make room for the button with the rival's
// line-up.
constexpr stage::Vec2 besideLineUp{560, 74};

class Defeat : public FightResultWindow {
public:
    Defeat(FightPtr fight, Leave leave) : FightResultWindow(windowName, "FBShiBai", std::move(leave)), fight_(std::move(fight))
    {
        stage::Widget& duel = find("Panel_ShiBai02");
        // The duel's panel and the line-up button stay hidden unless a duel result arrives; the
        // other results keep the plain panel.
        duel.setVisible(false);
        setVisibleOf("btn_duifangzhenrong", false);
        onTap("Btn_HaoHanQiangHua", [this] { leaveTo(HeroModule::openHeroView); });
        onTap("Btn_ChongWuQiangHua", [this] { leaveTo([] { PetModule::openPetView(PetModule::Page::Treasures); }); });
        // Both panels hold buttons with the same names, so each is looked up inside its own panel
        // and wired for both cases.
        for (stage::Widget* panel : {&widgets(), &duel}) {
            find(*panel, "Btn_ZhuangBeiQiangHua").onTap([this] { leaveTo(EquipModule::showEquipView); });
            stage::Widget& feast = find(*panel, "Btn_HaoHanPeiYang");
            // The brightness only shows whether the module is open. The tap still works on a dim
            // button, and checkOpen decides then.
            feast.setBright(ModuleOpenManager::isModuleOpen(Const::ModuleOpenData_ID_FEAST));
            feast.onTap([this] {
                leaveTo([] {
                    if (ModuleOpenManager::checkOpen(Const::ModuleOpenData_ID_FEAST)) FeastModule::openFeastView();
                });
            });
        }
        onTap("Btn_QueDing", [this] { confirm(); });
        fightResult::play(layout(), {"BiaoTi", "XingXing", "QiZhi", "JingShu"});
    }

    void ask() { askReward(*fight_); }

    // A duel comes with its result, so nothing is asked here. The sides are sorted out by sidesOf
    // first, and the panels swapped before the texts are set.
    void show(const DuelResult& result)
    {
        const DuelSides sides = sidesOf(result);
        setVisibleOf("Panel_ShiBai01", false);
        setVisibleOf("Panel_ShiBai02", true);
        setText("Text_MingCheng01", sides.name);
        setNumber("Text_ZhanDouliShu01", sides.power);
        setText("Text_MingCheng02", sides.rivalName);
        setNumber("Text_ZhanDouliShu02", sides.rivalPower);
        setText("Text_YinLianShu", fmt::format("+{}", sides.silver));
        setText("Text_ExpShu", fmt::format("+{}", sides.exp));
        setText("Text_HuoLiShu", fmt::format("-{}", sides.energy));
        // The player's new level must be taken over before `know`, which checks for an upgrade.
        fightResult::takeLevel(sides.playerLevel, sides.playerExp);
        setVisibleOf("btn_duifangzhenrong", true);
        setUsable("btn_duifangzhenrong", !sides.robot);
        // `sides` ends with this function, so the handler keeps a copy of the rival's id. A rival
        // without an id has no page to open, and the tap does nothing.
        onTap("btn_duifangzhenrong", [this, id = sides.rivalId] {
            if (!id.none()) leaveTo([id] { PlayerHeroManager::showPlayerInfo(id); });
        });
        find("Btn_QueDing").setPosition(besideLineUp);
        know([result] { openDuels(result, true); });
    }

private:
    void show(const protocol::SectionRewardVo& reward) override
    {
        fightResult::showPlace(layout(), fightResult::placeOf(reward));
        know([section = fight_->sectionDataId] { fightResult::openChapterOf(section); });
    }
    void show(const protocol::IntervalRewardVo& reward) override
    {
        fightResult::showPlace(layout(), fightResult::placeOf(reward));
        // For an activity the second argument is the section fought, not a chapter.
        know([section = fight_->sectionDataId] { PVEManager::openAcventureList(Const::ChapterData_TYPE_ACTIVE, section); });
    }
    void show(const protocol::TrialPrizeVo&) override
    {
        fightResult::showPlace(layout(), {"大破连环马", {}});
        know(TrialTower::show);
    }

    // The last step of each `show`: from here on the confirm button works.
    void know(std::function<void()> wayBack)
    {
        wayBack_ = std::move(wayBack);
        PlayerLevelUpgradeManager::checkUpgradeView();
    }

    void confirm()
    {
        // Empty while the answer is still on its way, so an early tap changes nothing.
        if (!wayBack_) return;
        setVisible(false);
        // A waiting guide takes precedence: the battle is left without opening anything, so the
        // guide meets the player in the city. Otherwise the stored way back is opened.
        if (fightResult::guideAwaitsHim()) leaveBattle();
        else leaveTo(wayBack_);
    }

    const FightPtr fight_;
    std::function<void()> wayBack_;  // once the result is known
};

std::shared_ptr<Defeat> openDefeat(const FightPtr& fight, std::function<void()> leave)
{
    // One window of defeat at a time. The callers take null as a sign to neither ask nor fill, and
    // the window already there keeps its own `leave`.
    if (SceneManager::getUIByName(windowName)) return nullptr;
    const auto window = std::make_shared<Defeat>(fight, std::move(leave));
    SceneManager::addUI(window);
    return window;
}

}  // namespace

void NormalFightLoseResultView::showResult(const FightPtr& fight, std::function<void()> leave)
{
    if (const auto window = openDefeat(fight, std::move(leave))) window->ask();
}

void NormalFightLoseResultView::showResult(const FightPtr& fight, const FightReward& reward, std::function<void()> leave)
{
    if (const auto window = openDefeat(fight, std::move(leave))) window->showReward(reward);
}

void NormalFightLoseResultView::showResult(const FightPtr& fight, const DuelResult& result, std::function<void()> leave)
{
    if (const auto window = openDefeat(fight, std::move(leave))) window->show(result);
}
