#include "modules/qiu/view/QiuAwaedView.h"

#include <fmt/format.h>

#include "game/data/ChallengeTables.h"
#include "game/data/DataCache.h"
#include "publicUi/Cell.h"
#include "publicUi/Rewards.h"
#include "publicUi/UsePropGetAwardWindow.h"
#include "scenes/SceneManager.h"
#include "utils/TableViewUtils.h"

namespace {

class RewardRow : public Cell {
public:
    RewardRow() : Cell("TWJiangLiLB")
    {
        icons_ = addChild(std::make_shared<stage::Panel>(stage::Size{416, 104}));
        icons_->setPosition(14, 9);
    }

    void setData(const QiuRewardData& reward)
    {
        constexpr int inRow = 4;
        const bool forKiller = reward.maxRank == 0;
        setVisibleOf("text_jishazhe", forKiller);
        setVisibleOf("text_shanghaipaiming", !forKiller);
        const bool one = reward.minRank == reward.maxRank;
        setText("AtlasLabel_mingci", one ? std::to_string(reward.maxRank) : fmt::format("{}-{}", reward.minRank, reward.maxRank));
        Rewards::Items items;
        for (std::size_t i = 0; i < reward.awardItemIds.size(); ++i)
            if (reward.awardItemIds[i]) items.push_back({reward.awardItemIds[i], reward.awardItemCounts[i]});
        icons_->removeAllChildren();
        Rewards::fillRow(*icons_, items, inRow);
    }

private:
    std::shared_ptr<stage::Panel> icons_;
};

class QiuAwaed : public GiftsWindow {
public:
    QiuAwaed() : GiftsWindow("QiuAwaedView", rows(), Panel::Wide, {}, {})
    {
        find<stage::Image>("Text_BeiBaoKuoChong").setPicture("images/NewUi/Text/text_btaiweijiangliyulan.png");
        setText("text_queding", "知道了");  // nothing is given here
    }

private:
    static stage::TableSource rows()
    {
        const auto& rewards = DataCache::getDataList<QiuRewardData>();
        return rowsOf<RewardRow>(
            [&rewards] { return int(rewards.size()); }, [&rewards](RewardRow& row, int index) { row.setData(rewards[std::size_t(index)]); });
    }
};

}  // namespace

void QiuAwaedView::showView() { SceneManager::addUI(std::make_shared<QiuAwaed>()); }
