#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/data/ShopTables.h"
#include "game/rules/Prices.h"
#include "manager/ErrorMessageManager.h"
#include "manager/Me.h"
#include "manager/PlayerAdventureManager.h"
#include "modules/pve/PVEManager.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "utils/ItemUtils.h"

namespace {

class AddingEliteTime : public Window {
public:
    AddingEliteTime(PlayerAdventureManager::AdventurePtr adventure, int limit) : Window("AddingEliteTimeView", "JingYingFBGouMai")
    {
        const auto showPrice = [this, adventure] {
            setText("text_yuanbaoshuliang", fmt::format("{}元宝", rules::eliteFightPrice(adventure->addEliteTimes)));
            setText("text_shuoming03_0_1_2", fmt::format("{}次", adventure->addEliteTimes));
        };
        showPrice();
        listen(PlayerAdventureManager::getInstance(), PlayerAdventureManager::PLAYER_ELITE_TIMES_UPDATE, showPrice);
        setText("text_shuoming03_0_1", fmt::format("{}次", limit));
        find<stage::Image>("icon_yuanbao_0").setPicture(ItemUtils::getRoleViewVipIcon(me::vipLevel()));
        onTap("btn_queding", [this, adventure] {
            const auto added = [this, adventure] {
                ++adventure->addEliteTimes;
                ErrorMessageManager::showTip("恭喜您，增加1次精英副本攻打次数");
                close();
            };
            askBusy(protocol::AdventureService::addEliteTimesRequest(), added, [this](const auto* error) { closeIfCut(error); });
        });
        closeOn("btn_guanbi");
        closeOn("btn_quxiao");
    }
};

}  // namespace

void AddingEliteTimeView::showView()
{
    const auto adventure = PlayerAdventureManager::getInstance().getPlayerAdventureVo();
    const auto vip = DataCache::getVipData(me::vipLevel());
    const int limit = vip ? vip->eliteAdventureTimes : 0;
    if (adventure && adventure->addEliteTimes < limit) SceneManager::addUI(std::make_shared<AddingEliteTime>(adventure, limit));
    else ErrorMessageManager::showError("你今天的购买次数已用完，客官请明天再来");
}
