/*
 * Lists the rewards that wait for the player and lets him claim them singly or all at once.
 * Opening the window asks the server for the list, and a reconnect asks again; each answer
 * rebuilds the rows. A single claim takes its row away and closes the window after the last one,
 * while claiming everything closes it directly. Both ways end by having GiftModule look whether
 * the city's icon still has something to announce.
 */
#include "modules/gift/AwardCenterView.h"

#include <algorithm>

#include "game/data/DataCache.h"
#include "manager/ErrorMessageManager.h"
#include "manager/GiftBagManager.h"
#include "modules/gift/GiftModule.h"
#include "modules/reconnect/model/NetStateModel.h"
#include "protocol/game_model_const.h"
#include "publicUi/Rewards.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/DateUtils.h"
#include "utils/TextFieldUtils.h"

namespace {

using protocol::RewardVo;

/// Up to the first one that this client does not know.
Rewards::Items known(const Rewards::Items& items)
{
    // Everything behind the first unknown item is dropped too: known, known, unknown, known leaves
    // two.
    return {items.begin(), std::ranges::find_if_not(items, [](const auto& item) { return DataCache::getItemData(item.itemDataId); })};
}

class Centre : public Window {
public:
    Centre() : Window("AwardCenterView", "LingQuJianLi"), list_(find<stage::ListView>("ListView_LieBiao"))
    {
        list_.setTemplate(stage::takeOut(find("Panel_LieBiao")));
        closeOn("Btn_GuanBi");
        onTap("Btn_LingQu", [this] {
            GiftBagManager::getInstance().getAllAwardRequest([end = guarded([this] { close(); })] {
                // The tip and the icon's check do not need this window, so only the closing goes
                // through guarded.
                ErrorMessageManager::showTip("所有物品都已经放到背包");
                GiftModule::checkAwards();
                end();
            });
        });
        showCount();
        listen(NetStateModel::RECONNECT_SUC_EVENT, [this] { load(); });
        load();
    }

private:
    void load()
    {
        ask(protocol::RewardService::getRewardsRequest(), [this](const protocol::RewardListVo& waiting) { showData(waiting.rewards); });
    }

    void showData(const std::vector<RewardVo>& rewards)
    {
        // A reload after a reconnect comes upon rows of the earlier answer, which would otherwise
        // stay beside the new ones.
        list_.removeAll();
        for (const RewardVo& reward : rewards) fill(list_.append(), reward);
        list_.jumpToStart();
        showCount();
    }

    void fill(stage::Widget& row, const RewardVo& reward)
    {
        TextFieldUtils::setTextRarityOutline(find<stage::Text>(row, "Text_QianDaoTianShu"), protocol::GameModelConst::ItemData_RARITY_PURPLE,
            GiftBagManager::getAwardTypeName(reward.type, reward.typeName));
        Rewards::append(find<stage::ListView>(row, "ListView_wupin"), known(reward.items));
        const auto date = stage::Clock::local(reward.rewardAt / 1000);
        find<stage::Text>(row, "Text_ShiJianShu").setText(DateUtils::getFormatedTimeByDate(date, DateUtils::Mode::ChineseDateTime));
        find(row, "Btn_LingQu").onTap([this, &row, id = reward.id] {
            // A reload can replace the rows while the claim is under way, so the row's lifetime is
            // asked before the reference is used. The icon is checked in either case. The id is
            // copied because the reward belongs to an answer that is gone by then.
            GiftBagManager::getInstance().getAwardRequest(id, [owner = stage::Owner(row.lifetime()), gone = guarded([this, &row] { remove(row); })] {
                if (!owner.gone()) gone();
                GiftModule::checkAwards();
            });
        });
    }

    void remove(stage::Widget& row)
    {
        row.dispose();
        showCount();
        // Counted after the disposal: claiming the only row leaves 0 and closes the window.
        if (list_.count() == 0) close();
    }

    void showCount() { setNumber("Text_ShuLiangShu", list_.count()); }

    stage::ListView& list_;
};

}  // namespace

void AwardCenterView::open() { SceneManager::addUI(std::make_shared<Centre>()); }
