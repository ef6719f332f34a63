#include "modules/pve/view/SeneryProgressView.h"

#include "game/data/DataCache.h"
#include "manager/EffectManager.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/pve/model/starChests.h"
#include "protocol/game_model_const.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::sceneryView;

namespace {

constexpr const char *panels[] = {"Panel_greedbaoxiang", "Panel_purplebaoxiang", "Panel_redbaoxiang"},
                     *looks[] = {"btn_baoxiang01", "btn_baoxiang02", "btn_baoxiang03"};
constexpr double places[][3] = {{622}, {343, 622}, {262, 437, 622}};  // along the bar, by the number of chests

/// The closed, the ready and the opened chest follow each other like the states.
static_assert(Const::NormalChapterVo_TREASURE_STATUS_DISABLE == 0 && Const::NormalChapterVo_TREASURE_STATUS_GOT == 2);

int statusOf(const protocol::NormalChapterVo& chapter, int index)
{
    return index < int(chapter.treasureStatus.size()) ? chapter.treasureStatus[std::size_t(index)] : 0;
}

}  // namespace

SeneryBoxItem::SeneryBoxItem(stage::Widget& panel, int index, const protocol::NormalChapterPtr& chapter) : ViewPart(panel)
{
    find<stage::Panel>("Panel_num").setText(std::to_string(starsForChest(*DataCache::getChapterData(chapter->chapterDataId), index)));
    for (const char* look : looks)
        onTap(look, [this, index, id = chapter->chapterDataId] {
            const auto now = PlayerAdventureManager::getInstance().getNormalChapterVo(id);
            showStatus(statusOf(*now, index));  // it may have been taken when the line broke
            SeneryBoxRewardView::showView(now, index, guarded([this] { showStatus(Const::NormalChapterVo_TREASURE_STATUS_GOT); }));
            if (index == 0) GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_box3);
        });
    showStatus(statusOf(*chapter, index));
}

void SeneryBoxItem::showStatus(int status)
{
    for (int look = 0; look < int(std::size(looks)); ++look) setVisibleOf(looks[look], look == status);
    if (glow_) std::exchange(glow_, nullptr)->dispose();
    if (status != Const::NormalChapterVo_TREASURE_STATUS_ENABLE) return;
    glow_ = widgets().addChild(EffectManager::getArmature(EffectManager::EFFECT_NAME_CHAPTER_BOX), -1);
    glow_->setPosition(find(looks[0]).position());
}

SeneryProgressView::SeneryProgressView(stage::Widget& map, const protocol::NormalChapterPtr& chapter) : ViewPart(map)
{
    const ChapterData& row = *DataCache::getChapterData(chapter->chapterDataId);
    find<stage::ProgressBar>("pb_jingyan").setPercent(row.starTotal > 0 ? 100.0 * chapter->star / row.starTotal : 0);
    const int count = chestCount(row);
    for (int index = 0; index < int(std::size(panels)); ++index) {
        stage::Widget& panel = find(panels[index]);
        panel.setVisible(index < count);
        if (index >= count) continue;
        panel.setPosition(places[count - 1][index], panel.position().y);
        boxs_.push_back(std::make_unique<SeneryBoxItem>(panel, index, chapter));
    }
    if (count > 0) GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_box3, find(find(panels[0]), looks[0]));
}
