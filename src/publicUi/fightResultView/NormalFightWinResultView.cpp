/*
 * Shows a won fight: the place, the sums, the drops and the experience bar. The window stays
 * hidden until a reward arrives, from the server or from the caller. Each `show` fills the common
 * part, then sets the bar and `goBack_`, the way out for that kind of fight. The confirm button
 * hides the window, shows extra gifts if there are some, and then runs `goBack_`.
 */
#include <algorithm>
#include <fmt/format.h>

#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerManager.h"
#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"
#include "modules/pve/PVEManager.h"
#include "modules/trialTower/TrialTower.h"
#include "modules/trialTower/TrialTowerModel.h"
#include "protocol/game_model_const.h"
#include "protocol/services/fight.h"
#include "protocol/services/player.h"
#include "publicUi/Rewards.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "publicUi/fightResultView/FightResultWindow.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "stage/devices.h"
#include "stage/files/preferences.h"
#include "utils/DelayCall.h"
#include "utils/SpareRoom.h"

using Const = protocol::GameModelConst;

namespace {

constexpr const char* windowName = "NormalFightWinResultView";
constexpr int dropsInRow = 4;
// The height kept for the list when its few drops are shown as large icons.
constexpr double oneLargeRow = 190;

class Victory : public FightResultWindow {
public:
    Victory(FightPtr fight, Leave leave) : FightResultWindow(windowName, "FBShengLi", std::move(leave)), fight_(std::move(fight))
    {
        setVisible(false);  // until the server tells what was won
    }
    void ask() { askReward(*fight_); }

private:
    void show(const protocol::SectionRewardVo& reward) override
    {
        fightResult::showPlace(layout(), fightResult::placeOf(reward));
        fill(reward);
        // Only the story's bar is animated; the other two kinds use setBar, which sets it at once.
        fillBar(reward.playerLevel, fightResult::expPercent(reward.playerLevel, reward.playerExp));
        rememberSection();
        // The reward is copied, because the reference is gone by the time the player confirms.
        goBack_ = [this, reward] { backToStory(reward); };
    }

    void show(const protocol::IntervalRewardVo& reward) override
    {
        fightResult::showPlace(layout(), fightResult::placeOf(reward));
        fill(reward);
        setBar(reward.playerLevel, reward.playerExp);
        setVisibleOf("Panel_HuoDe", false);
        // On a critical result the last drop is the extra one. It is read from the reward itself,
        // whose order is untouched, since `fill` sorts a copy.
        if (reward.critStatus == Const::IntervalRewardVo_IS_CRIT && !reward.dropItems.empty()) CombleResultView::showView(reward.dropItems.back());
        goBack_ = [this] {
            // The list opens 0.2 seconds after the battle is left. The section is copied out, so
            // the delayed call does not need this window.
            DelayCall::delay([section = fight_->sectionDataId] { PVEManager::openAcventureList(Const::ChapterData_TYPE_ACTIVE, section); }, 0.2);
            leaveBattle();
        };
    }

    void show(const protocol::TrialPrizeVo& prize) override
    {
        const auto section = DataCache::getSectionData(fight_->sectionDataId);
        fightResult::showPlace(layout(), {section ? section->name : "", {}});
        fill(prize);
        setBar(prize.playerLevel, prize.playerExp);
        goBack_ = [this, won = prize.fightResult, conditionMet = prize.conditionResult] {
            leaveTo([&] {
                // At most one flag is set: a win that met the condition sets the first, a win that
                // missed it the second, and a defeat clears both. They are written before the
                // tower opens.
                TrialTowerModel::getInstance().setIsWin(won && conditionMet);
                TrialTowerModel::getInstance().setIsFloorWin(won && !conditionMet);
                TrialTower::show();
            });
        };
    }

    // Common to the three kinds of reward, which need only share the field names used here. The
    // player's level is taken over first, so the callers must set the bar after this.
    template <class Reward> void fill(const Reward& reward)
    {
        fightResult::takeLevel(reward.playerLevel, reward.playerExp);
        setNumber("Text_YinLiangShu", reward.silver);
        setNumber("Text_JingYanShu", reward.exp);
        setNumber("Text_XingHunShu", reward.spirit);
        auto drops = reward.dropItems;
        std::ranges::stable_sort(drops, {}, &protocol::DropItemVo::itemDataId);
        auto& scroll = find<stage::ScrollView>("ScrollView");
        // Five drops make a scrolling list with four in the first row; up to four are shown large
        // instead.
        if (drops.size() > dropsInRow) {
            Rewards::fillScroll(scroll, {{nullptr, drops}}, dropsInRow);
        } else {
            // A list 400 high gives up 210 when there are drops, and all 400 when there are none.
            giveUpRoom(layout(), scroll, scroll.size().height - (drops.empty() ? 0 : oneLargeRow));
            Rewards::showLarge(scroll, drops);
        }
        // `goBack_` is looked up at the tap, not here, so the callers may set it after `fill` has
        // returned. With gifts it waits until their window is closed.
        onTap("Btn_QueDing", [this, gifts = reward.randomDropItems] {
            setVisible(false);
            if (gifts.empty()) goBack_();
            else GodsGiftView::showView(gifts, guarded([this] { goBack_(); }));
        });
        after(1, [this] { setVisibleOf("Btn_QueDing", true); });
        setVisible(true);
        fightResult::play(layout(), {"BiaoTi", "XingXing", "QiZhi", "Guang"});
    }

    void setBar(int level, std::int64_t exp)
    {
        setNumber("Text_JingYan02", level);
        find<stage::ProgressBar>("Pb_JingYan").setPercent(fightResult::expPercent(level, exp));
        PlayerLevelUpgradeManager::checkUpgradeView();
    }

    /// A new level first fills the bar; then the player reads of it, and the bar begins anew.
    void fillBar(int level, double percent)
    {
        auto& bar = find<stage::ProgressBar>("Pb_JingYan");
        if (!PlayerLevelUpgradeManager::ifNeedUpgradeShow()) {
            setNumber("Text_JingYan02", level);
            // The bar starts at a tenth of its goal: for 60 percent it runs from 6 to 60.
            return bar.run(stage::fill(0.5, percent / 10, percent));
        }
        // The old level stands beside the bar while it fills up; the number changes only when the
        // bar is full.
        setNumber("Text_JingYan02", level - 1);
        const auto full = [this, level, percent, &bar] {
            setNumber("Text_JingYan02", level);
            // The second run waits for the upgrade window to be done. The call is guarded because
            // it holds a reference to the bar, which belongs to this window.
            PlayerLevelUpgradeManager::checkUpgradeView(guarded([&bar, percent] { bar.run(stage::fill(0.5, 0, percent)); }));
        };
        bar.run(stage::sequence({stage::fill(0.3, 10, 100), stage::call(full)}));
    }

    /// For the guide, which may start with the victory.
    void rememberSection() const
    {
        stage::Preferences& preferences = *stage::App::get().devices().preferences;
        preferences.setText("lastWinSection", std::to_string(fight_->sectionDataId));
        preferences.flush();
    }

    void backToStory(const protocol::SectionRewardVo& reward)
    {
        // With a guide waiting, neither the chapter nor the tip about a new one is shown; the
        // player just returns to the city.
        if (fightResult::guideAwaitsHim()) return leaveBattle();
        leaveTo([&] {
            const bool sceneWaits = PlayerManager::getInstance().getPlayerInfo()->scenarioId > 0;
            // A first pass with a scene waiting does not open the chapter, which leaves the way to
            // the scene. A repeated section opens it in either case.
            if (!sceneWaits || !reward.firstPass) fightResult::openChapterOf(fight_->sectionDataId);
            if (reward.firstPassChapter) tellNewChapter();
            GuiderManager::getInstance().checkActive();
        });
    }

    void tellNewChapter() const
    {
        const auto next = DataCache::getSectionData(DataCache::getSectionData(fight_->sectionDataId)->nextId);
        // After the last section of the story there is no next chapter to tell of.
        if (!next) return;
        const std::string tip = fmt::format("新章节 <{}> 开放了", DataCache::getChapterData(next->chapterDataId)->name);
        // The text is copied into the delayed call, which may run after the window is gone.
        DelayCall::delay([tip] { ErrorMessageManager::showTip(tip); }, 1);
    }

    const FightPtr fight_;
    // Set by each `show`, and run by the confirm button or after the gifts.
    std::function<void()> goBack_;
};

/// The window, unless one is there already; it ends with whatever comes after the battle.
std::shared_ptr<Victory> openVictory(const FightPtr& fight, std::function<void()> leave)
{
    if (SceneManager::getUIByName(windowName)) return nullptr;
    const auto window = std::make_shared<Victory>(fight, std::move(leave));
    SceneManager::addUI(window);
    return window;
}

}  // namespace

void NormalFightWinResultView::showResult(const FightPtr& fight, std::function<void()> leave)
{
    // A fight whose mode lies outside this range has no victory screen and goes straight on to
    // `leave`. The test relies on the order of the mode constants.
    if (fight->mode < Const::FightVo_MODE_NORMAL || fight->mode > Const::FightVo_MODE_DEMO) return leave();
    if (const auto window = openVictory(fight, std::move(leave))) window->ask();
}

void NormalFightWinResultView::showResult(const FightPtr& fight, const FightReward& reward, std::function<void()> leave)
{
    // The reward is already here, so the mode is not tested and the server is not asked.
    if (const auto window = openVictory(fight, std::move(leave))) window->showReward(reward);
}
