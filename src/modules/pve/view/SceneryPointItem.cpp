#include "modules/pve/view/SceneryPointItem.h"

#include "game/data/AdventureTables.h"
#include "game/data/DataCache.h"
#include "modules/pve/PVEManager.h"
#include "modules/pve/ScenarioManager.h"
#include "modules/pve/view/marks.h"
#include "protocol/game_model_const.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideParamsData.h"
#include "utils/ItemUtils.h"

using Const = protocol::GameModelConst;

namespace {

constexpr double mapHeight = 640;
constexpr stage::Vec2 tableToPath{30, -60};  // the table's places, counted downward, lie beside the path

}  // namespace

SceneryPointItem::SceneryPointItem(stage::Widget& point, const protocol::SectionPtr& section) : ViewPart(point)
{
    const SectionData& row = *DataCache::getSectionData(section->sectionDataId);
    const stage::Vec2 foot = find("Panel_di").position();
    point.setAnchor({foot.x / point.size().width, foot.y / point.size().height});
    point.setPosition(row.x + tableToPath.x, mapHeight - (row.y + tableToPath.y));
    find<stage::Image>("ic_juese").setPicture(ItemUtils::getHeroSmallIcon(row.icon));
    setText("text_mingzi", row.name);
    point.onTap([this] { tapped(); });
    refreshStar(section);
}

void SceneryPointItem::refreshStar(const protocol::SectionPtr& section)
{
    section_ = section;
    const SectionData& row = *DataCache::getSectionData(section->sectionDataId);
    const bool boss = row.type == Const::SectionData_SECTION_TYPE_BOSS, special = boss || row.type == Const::SectionData_SECTION_TYPE_ELITE;
    setVisibleOf("btn_judian", special);
    if (special) find<stage::Image>("btn_judian").setPicture(boss ? "images/NewUi/Icon/icon_boss03.png" : "images/NewUi/Icon/icon_boss_02.png");
    setVisibleOf("judianbiaoqian01", special && section->star > 0);
    setVisibleOf("judianbiaoqian02", special && section->star == 0);
    showInMiddle(find("Panel_xingxing"), ItemUtils::getBigStar(section->star, row.difficulty));
}

void SceneryPointItem::tapped()
{
    ScenarioManager& scenarios = ScenarioManager::getInstance();
    if (scenarios.checkNeedScenario(section_->sectionDataId)) scenarios.playerScenario(section_->sectionDataId);
    else NewSectionInfoView::showVo(section_);
    GuideMaskLayer::getInstance().guideClickSucces(GuideParamsData::sceneryView::windowId);
}
