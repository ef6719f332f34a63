#include "modules/pve/view/SectionEliteInfoView.h"

#include "game/data/AdventureTables.h"
#include "libs/Array.h"
#include "manager/FightEntryManager.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/pve/view/drops.h"
#include "modules/pve/view/marks.h"
#include "protocol/game_model_const.h"
#include "utils/ArtisticNumUtil.h"
#include "utils/ItemUtils.h"

namespace {

constexpr int dropsInRow = 4;
constexpr double dropWidth = 130;

}  // namespace

SectionEliteInfoView::SectionEliteInfoView(stage::Widget& panel) : ViewPart(panel), drops_(find<stage::ListView>("ListView"))
{
    drops_.setTemplate(stage::takeOut(find("ListView_liebiao")));
    onTap("btn_close_nor", [this] { hide(); });
    onTap("btn_zhandou", [this] {
        PlayerAdventureManager& story = PlayerAdventureManager::getInstance();
        if (story.getEliteTimes() > 0) FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_ELITE, sectionDataId_);
        else story.TimesExpandRequest();
    });
}

void SectionEliteInfoView::showVo(const protocol::SectionPtr& section)
{
    const auto row = DataCache::getSectionData(section->sectionDataId);
    const auto chapter = row ? DataCache::getChapterData(row->chapterDataId) : nullptr;
    if (!chapter) return;
    sectionDataId_ = row->id;
    showInMiddle(find("text_jdbiaoti"), ArtisticNumUtil::getArtisticChapterName(chapter->name));
    setText("text_jdmingcheng", chapter->type == protocol::GameModelConst::ChapterData_TYPE_ELITE ? chapter->name : row->name);
    find<stage::Image>("ic_boss").setPicture("images/NewUi/Icon/icon_fbBOSSkuang_03.png");
    find<stage::Image>("ic_juese").setPicture(ItemUtils::getHeroSmallIcon(row->icon));
    setNumber("text_tzcishu", row->rewardSilver);
    setNumber("text_nlzhi", row->rewardSpirit);
    setNumber("text_naili", row->needStamina);
    showDrops(*row);
    widgets().setVisible(true);
}

void SectionEliteInfoView::showDrops(const SectionData& section)
{
    drops_.removeAll();
    for (const auto& icons : Array::toArray(dropsOf(section), dropsInRow)) {
        stage::Widget& row = drops_.append();
        for (const auto& icon : icons) {
            icon->setPosition(dropWidth * double(row.children().size()), 0);
            row.addChild(icon);
        }
    }
}
