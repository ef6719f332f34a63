#include "modules/lineup/view/HeroBackupInfoView.h"

#include <array>
#include <fmt/format.h>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Limits.h"
#include "manager/ErrorMessageManager.h"
#include "manager/GameConstManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/hero/BondText.h"
#include "modules/lineup/model/LineUpModel.h"
#include "modules/lineup/view/HeroSelect.h"
#include "protocol/services/hero.h"
#include "utils/ItemUtils.h"

namespace {

/// The layout counts its cells column by column.
int cellOf(int place) { return std::array{1, 4, 2, 5, 3, 6}.at(std::size_t(place - rules::firstBackupSlot)); }

std::string named(const char* widget, int place) { return fmt::format("{}{:02}", widget, cellOf(place)); }

int openLevel(int place) { return GameConstManager::getInstance().getLineupOpenLevel(place).value_or(0); }

}  // namespace

HeroBackupInfoView::HeroBackupInfoView(stage::Widget& panel) : ViewPart(panel)
{
    find<stage::ListView>("ListView_yuanfen01").setTemplate(stage::takeOut(find("ListView_yuanfen02")));
    for (int place = rules::firstBackupSlot; place < rules::firstBackupSlot + rules::mainSlots; ++place)
        onTap(named("Panel_dianji", place), [this, place] { itemClick(place); });
}

void HeroBackupInfoView::refresh()
{
    for (int place = rules::firstBackupSlot; place < rules::firstBackupSlot + rules::mainSlots; ++place) showPlace(place);
    showBonds();
}

void HeroBackupInfoView::showPlace(int place)
{
    const LineUpModel& model = LineUpModel::getInstance();
    const bool locked = model.level() < openLevel(place);
    const protocol::PlayerHeroPtr hero = locked ? nullptr : model.getPlayerHeroVoByLineNum(place);
    const HeroData* row = hero ? &PlayerHeroManager::dataOf(*hero) : nullptr;
    setVisibleOf(named("icon_suo", place), locked);
    setVisibleOf(named("text_kaifang", place), locked);
    setNumber(named("text_kaifang", place), openLevel(place));
    setVisibleOf(named("text_mingzi", place), !locked);
    setVisibleOf(named("bg_biaoqian", place), !locked);
    setVisibleOf(fmt::format("ic_tishi{}", cellOf(place)), !locked && !hero && PlayerHeroManager::getInstance().bestToJoin());
    setText(named("text_mingzi", place), hero ? hero->name : "");
    find<stage::Image>(named("Panel_tubiao", place)).setPicture(row ? ItemUtils::getSmallIcon(*row) : ItemUtils::getBottomIcon());
    find<stage::Image>(named("bg_biaoqian", place))
        .setPicture(row ? ItemUtils::getTextBgIcon(row->rarity()) : "publish/images/NewUi/BackGround/bg_biaoqian06a.png");
}

void HeroBackupInfoView::showBonds()
{
    auto& list = find<stage::ListView>("ListView_yuanfen01");
    list.removeAll();
    for (int place = 1; place <= rules::mainSlots; ++place) {
        const protocol::PlayerHeroPtr hero = LineUpModel::getInstance().getPlayerHeroVoByLineNum(place);
        if (!hero) continue;
        auto& entry = dynamic_cast<stage::ListView&>(list.append());
        auto& name = find<stage::Text>(entry, "text_juesemingcheng");
        name.setSize({entry.size().width, 0});
        name.setText(hero->name);
        for (const int id : PlayerHeroManager::dataOf(*hero).hero().karmaDataIds)
            if (const auto bond = id > 0 ? DataCache::getKarmaData(id) : nullptr) {
                const bool holds = std::ranges::count(hero->karmaIdList, id) > 0;
                entry.append(std::make_shared<BondText>(*bond, holds, entry.size().width, HeroModule::Links::On));
            }
        entry.fitRows();
    }
}

void HeroBackupInfoView::itemClick(int place)
{
    const LineUpModel& model = LineUpModel::getInstance();
    const auto choose = [place] { HeroSelect::showHeroSelectView(place); };
    if (const auto hero = model.getPlayerHeroVoByLineNum(place))
        return HeroModule::showHeroInfo(hero, HeroLineUpMainView::DATA_TYPE::myPlayer, choose);
    if (model.level() >= openLevel(place)) return choose();
    ErrorMessageManager::showError(fmt::format("{}级开放该位置", openLevel(place)));
}
