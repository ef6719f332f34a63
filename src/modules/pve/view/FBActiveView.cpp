#include "modules/pve/view/FBActiveView.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "game/data/AdventureTables.h"
#include "game/data/ItemData.h"
#include "game/rules/Limits.h"
#include "manager/FightEntryManager.h"
#include "manager/Me.h"
#include "manager/PackageManager.h"
#include "publicUi/IconPanel.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

using Const = protocol::GameModelConst;

namespace {

std::string nameOfDifficulty(int difficulty) { return fmt::format("images/NewUi/Text/text_fbnandu0{}.png", difficulty); }

class FBActiveBoss : public Window {
public:
    FBActiveBoss(const protocol::IntervalMonstersVo& monsters, const SectionData& section) : Window("FBActiveBossView", "HDFBTiaoZhan")
    {
        setText("Text_Item", fmt::format("{}", fmt::join(dropsOf(section.id), " ")));
        setNumber("Text_NaiLi", section.needStamina);
        showDifficulty(section.difficulty);
        for (std::size_t slot = 0; slot < rules::mainSlots; ++slot) {
            const auto monster = slot < monsters.monsterIds.size() ? DataCache::getItemData(monsters.monsterIds[slot]) : nullptr;
            stage::Widget& place = find(fmt::format("Panel_boss0{}", slot + 1));
            place.setVisible(monster);
            if (!monster) continue;
            const auto icon = place.addChild(std::make_shared<IconPanel>(IconPanel::ICON));
            icon->setData(*monster);
            icon->setScale(place.size().width / icon->size().width);
        }
        onTap("Btn_ZhanDou", [&section] { FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_ACTIVEFB, section.id); });
        closeOn("Btn_GuanBi");
    }

private:
    static std::vector<std::string> dropsOf(int sectionDataId)
    {
        std::vector<std::string> names;
        const auto row = DataCache::getIntervalData(sectionDataId);
        for (std::size_t place = 0; row && place < row->weights.size(); ++place)
            if (row->weights[place] > 0) names.push_back(PackageManager::getPropsName(row->rewardItemIds[place]));
        return names;
    }

    void showDifficulty(int difficulty)
    {
        const bool easy = difficulty == Const::SectionData_DIFFICULTY_EASY, hard = difficulty >= 5;
        setText("Text_NanDu", easy ? "简单" : hard ? "困难" : "普通");
        TextFieldUtils::setColor(find<stage::Text>("Text_NanDu"), easy ? textColor::green : hard ? textColor::red : textColor::white);
        find<stage::Image>("Txt_NanDu").setPicture(nameOfDifficulty(difficulty));
    }
};

class FBActive : public Window {
public:
    FBActive(const protocol::IntervalVo& interval, const Activity& activity) : Window("FBActiveView", "HDFBNanDu")
    {
        setNumber("Text_CiShu", interval.*activity.timesLeft);
        for (int place = 0; place < Activity::difficulties; ++place)
            if (const auto section = DataCache::getSectionData(activity.firstSection + place)) offer(*section, place + 1);
        closeOn("Btn_GuanBi");
    }

private:
    static constexpr stage::Color closed{50, 50, 50};

    void offer(const SectionData& section, int place)
    {
        const bool open = me::level() >= section.level;
        const std::string button = fmt::format("Btn_NanDu0{}", place), level = fmt::format("Text_KaiFang0{}", place);
        auto& name = find<stage::Image>(fmt::format("Txt_NanDu0{}", place));
        name.setPicture(nameOfDifficulty(section.difficulty));
        name.setTint(open ? textColor::white : closed);
        setText(level, fmt::format("{}级开启", section.level));
        setVisibleOf(level, !open);
        setUsable(button, open);
        onTap(button, [this, button, &section] {
            askOnce(button, protocol::IntervalService::getMonsterIdsRequest(section.id),
                [&section](const protocol::IntervalMonstersVo& monsters) { FBActiveBossView::show(monsters, section.id); });
        });
    }
};

}  // namespace

void FBActiveView::show(const protocol::IntervalVo& interval, const Activity& activity)
{
    SceneManager::addUI(std::make_shared<FBActive>(interval, activity));
}

void FBActiveBossView::show(const protocol::IntervalMonstersVo& monsters, int sectionDataId)
{
    SceneManager::addUI(std::make_shared<FBActiveBoss>(monsters, *DataCache::getSectionData(sectionDataId)));
}
