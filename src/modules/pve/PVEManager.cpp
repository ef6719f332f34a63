/*
 * Opens the chapter list and the section map, and finds the nodes in them that the guide points
 * at. Two weak pointers remember the open views without keeping them alive: they stop a second
 * view from opening and give the guide lookups their way in. Once a view is gone its pointer is
 * empty, and it can be opened again.
 */
#include "modules/pve/PVEManager.h"

#include "manager/PlayerAdventureManager.h"
#include "modules/pve/view/AdventureList.h"
#include "modules/pve/view/SceneryView.h"
#include "modules/splitPacket/splitPacket.h"
#include "protocol/game_model_const.h"
#include "scenes/SceneManager.h"

namespace {

constexpr int firstChapterOfSecondPack = 2;

stage::Weak<AdventureList> list;
stage::Weak<SceneryView> map;  // also while it loads its picture

}  // namespace

void PVEManager::openAcventureList(int chapterType, std::optional<int> id)
{
    if (list) return;
    const auto opened = std::make_shared<AdventureList>();
    list = opened;
    SceneManager::addUI(opened);
    // An activity's section is handed over before the type is changed, and the list moves to it
    // only after that, when the list is set to the right type.
    if (id && chapterType == protocol::GameModelConst::ChapterData_TYPE_ACTIVE) opened->setBackFromBattle(*id);
    opened->changeChapterType(chapterType);
    if (id) opened->gotoChapter(*id);
}

void PVEManager::openScenery(int chapterDataId, int sectionDataId)
{
    const auto chapter = PlayerAdventureManager::getInstance().getNormalChapterVo(chapterDataId);
    if (map || !chapter) return;
    // A chapter that is unknown, or a map that exists already, has returned above, so no pictures
    // are loaded for nothing.
    SceneryView::loadPictures(*chapter);
    const auto opened = std::make_shared<SceneryView>(chapter, sectionDataId);
    map = opened;
    opened->showScenery();
    if (chapterDataId == firstChapterOfSecondPack) splitPacket::offer();
}

stage::Node* PVEManager::getChapterItem(int chapterDataId, bool show)
{
    // The lock keeps the list alive while its item is looked up and scrolled to.
    const auto opened = list.lock();
    AdventureListItem* item = opened ? opened->getChapterItem(chapterDataId) : nullptr;
    if (item && show) opened->gotoChapter(chapterDataId);
    return item ? &item->view() : nullptr;
}

stage::Node* PVEManager::getSectionPoint(int sectionDataId, bool show)
{
    const auto opened = map.lock();
    SceneryPointItem* point = opened ? opened->getSection(sectionDataId) : nullptr;
    if (point && show) opened->checkGuideSection(sectionDataId);
    return point ? &point->portrait() : nullptr;
}
