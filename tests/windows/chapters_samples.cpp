#include "modules/pve/PVEManager.h"
#include "modules/pve/view/FBActiveView.h"
#include "modules/pve/view/RefreshTips.h"
#include "modules/pve/view/SeneryProgressView.h"
#include "modules/runescape/RunescapeModule.h"
#include "protocol/game_model_const.h"
#include "samples.h"

namespace {

using Const = protocol::GameModelConst;

void section(int id, int star, int fought)
{
    NewSectionInfoView::showVo(std::make_shared<protocol::SectionVo>(protocol::SectionVo{id, star, fought}));
}

void starChest(int chapter, int chest, int status)
{
    const auto record = std::make_shared<protocol::NormalChapterVo>();
    record->chapterDataId = chapter, record->star = 36, record->treasureStatus = {status, status, status};
    SeneryBoxRewardView::showView(record, chest, [] {});
}

const Samples chapters([] {
    return std::vector<Sample>{
        {"AdventureList", "story", [] { PVEManager::openAcventureList(Const::ChapterData_TYPE_NORMAL); }},
        {"AdventureList", "elite", [] { PVEManager::openAcventureList(Const::ChapterData_TYPE_ELITE); }},
        {"AdventureList", "activities", [] { PVEManager::openAcventureList(Const::ChapterData_TYPE_ACTIVE); }},
        {"SceneryView", "first", [] { PVEManager::openScenery(1, 1); }},
        {"SceneryView", "last", [] { PVEManager::openScenery(8); }},
        {"NewSectionInfoView", "one", [] { section(1, 0, 0); }},
        {"NewSectionInfoView", "three", [] { section(112, 1, 10); }},
        {"RefreshTips", "", [] { RefreshTips::show(1); }},
        {"SeneryBoxRewardView", "ready", [] { starChest(1, 0, Const::NormalChapterVo_TREASURE_STATUS_ENABLE); }},
        {"SeneryBoxRewardView", "taken", [] { starChest(8, 2, Const::NormalChapterVo_TREASURE_STATUS_GOT); }},
        {"AddingEliteTimeView", "", AddingEliteTimeView::showView},
        {"FBActiveView", "",
            [] {
                FBActiveView::show({1, 2, 1, 2}, activities[0]);
            }},
        {"FBActiveBossView", "easy", [] { FBActiveBossView::show({{667}}, 4012); }},
        {"FBActiveBossView", "hard",
            [] {
                FBActiveBossView::show({{504, 531, 511, 102, 103, 667}}, 4010);
            }},
        {"RunescapeView", "", RunescapeModule::openRunescapeView},
    };
});

}  // namespace
