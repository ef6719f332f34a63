#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/pve/model/starChests.h"
#include "modules/pve/view/SeneryProgressView.h"
#include "protocol/game_model_const.h"
#include "publicUi/Rewards.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuideViewManager.h"
#include "scenes/SceneManager.h"

using Const = protocol::GameModelConst;
using Guide = GuideParamsData::boxRewardView;

namespace {

class SeneryBoxReward : public Window {
public:
    SeneryBoxReward(protocol::NormalChapterPtr chapter, int index, std::function<void()> taken)
        : Window("SeneryBoxRewardView", "FBJiangLi"), chapter_(std::move(chapter)), index_(index), taken_(std::move(taken))
    {
        const ChapterData& row = *DataCache::getChapterData(chapter_->chapterDataId);
        const int needed = starsForChest(row, index);
        setNumber("text_xingshu", needed);
        const bool got = status() == Const::NormalChapterVo_TREASURE_STATUS_GOT;
        setVisibleOf("btn_lingqu", !got);
        setVisibleOf("txt_yilingqu", got);
        setUsable("btn_lingqu", status() == Const::NormalChapterVo_TREASURE_STATUS_ENABLE && chapter_->star >= needed);
        if (const auto chest = DataCache::getPropsData(row.treasureItemIds[std::size_t(index)]))
            Rewards::append(find<stage::ListView>("ListView_liebiao"), Rewards::inBag(*chest));
        onTap("btn_lingqu", [this] { take(); });
        closeOn("btn_close_nor");
        GuideViewManager::getInstance().registWindow(Guide::windowId, *this);
        GuideViewManager::getInstance().registWidget(Guide::windowId, Guide::widget_getAward, find("btn_lingqu"));
    }

private:
    int status() const { return chapter_->treasureStatus.at(std::size_t(index_)); }

    void take()
    {
        askBusy(protocol::AdventureService::getNormalChapterTreasureRequest(chapter_->chapterDataId, index_), [this] {
            PlayerAdventureManager::getInstance().takeTreasure(chapter_->chapterDataId, index_);
            taken_();
            close();
            ErrorMessageManager::showTip("成功领取宝箱奖励");
            GuideMaskLayer::getInstance().guideClickSucces(Guide::windowId, Guide::widget_getAward);
        });
    }

    const protocol::NormalChapterPtr chapter_;
    const int index_;
    const std::function<void()> taken_;
};

}  // namespace

void SeneryBoxRewardView::showView(const protocol::NormalChapterPtr& chapter, int index, std::function<void()> taken)
{
    SceneManager::addUI(std::make_shared<SeneryBoxReward>(chapter, index, std::move(taken)));
}
