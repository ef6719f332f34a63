/*
 * Shows what a sweep brought: the totals, the player's bar and the drops of each run under a
 * numbered heading. The list is measured first, so that the window can shrink when the rows need
 * less room than the layout has. The button opens the extra gifts, if there are any, closes the
 * window and lets the guide go on.
 */
#include <algorithm>

#include "game/data/AdventureTables.h"
#include "manager/PlayerManager.h"
#include "manager/UIManager.h"
#include "modules/playerUpdate/PlayerLevelUpgradeManager.h"
#include "protocol/services/player.h"
#include "publicUi/Rewards.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "publicUi/fightResultView/FightResultWindow.h"
#include "publicUi/newguider/GuiderManager.h"
#include "scenes/SceneManager.h"
#include "utils/SpareRoom.h"

namespace {

constexpr int dropsInRow = 6;

std::shared_ptr<stage::Widget> headingOf(int run)
{
    const auto heading = UIManager::getUIByName("SaoDangLB");
    heading->setAnchor({0, 0});
    stage::find<stage::Text>(*heading, "AtlasLabel_dixcino").setNumber(run);
    return heading;
}

class Sweep : public Window {
public:
    explicit Sweep(const protocol::SectionRewardVo& sweep) : Window("MultiFightResultView", "FBLianZhanShengLi")
    {
        // Level and experience for the bar come from the player manager, not from the sweep.
        const protocol::PlayerInfo& player = *PlayerManager::getInstance().getPlayerInfo();
        const auto section = DataCache::getSectionData(sweep.sectionDataId);
        fightResult::showPlace(layout(), {section ? section->name : "", fightResult::difficultyPicture(sweep.difficulty)});
        setNumber("Text_YinLiangShu", sweep.silver);
        setNumber("Text_JingYanShu", sweep.exp);
        setNumber("Text_XingHunShu", sweep.spirit);
        setNumber("Text_JingYan02", player.level);
        find<stage::ProgressBar>("Pb_JingYan").setPercent(fightResult::expPercent(player.level, player.exp));
        std::vector<Rewards::Block> runs;
        // The drops may be absent, which leaves the list empty. Headings count from 1, as the size
        // is read before the run is added.
        if (sweep.dropItemsMultiple)
            for (const auto& drops : *sweep.dropItemsMultiple) runs.push_back({headingOf(int(runs.size()) + 1), drops});
        auto& scroll = find<stage::ScrollView>("ScrollView_liebiao");
        const stage::Size room = scroll.size();
        scroll.setSize({room.width, 0});  // so the rows stand as close as they can
        Rewards::fillScroll(scroll, runs, dropsInRow);
        const double needed = scroll.innerSize().height;
        scroll.setSize(room);
        // A list 300 high whose rows need 220 gives up 80. Rows that need more than 300 give up
        // nothing, and the player scrolls.
        giveUpRoom(layout(), scroll, std::max(0.0, room.height - needed));
        // The gifts are copied into the handler, because `sweep` is only a reference and the tap
        // comes after the constructor has returned.
        onTap("Btn_QueDing", [this, gifts = sweep.randomDropItems] {
            if (!gifts.empty()) GodsGiftView::showView(gifts);
            close();
            GuiderManager::getInstance().checkActive();
        });
        after(0.2, [] { PlayerLevelUpgradeManager::checkUpgradeView(); });
        fightResult::play(layout(), {"Guang", "BiaoTi", "XingXing", "QiZhi"});
    }
};

}  // namespace

void MultiFightResultView::showResult(const protocol::SectionRewardVo& sweep) { SceneManager::addUI(std::make_shared<Sweep>(sweep)); }
