#include "modules/trialTower/TowerLists.h"

#include <fmt/format.h>

#include "game/data/ChallengeTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/rules/Tower.h"
#include "manager/EffectManager.h"
#include "manager/PlayerHeroManager.h"
#include "publicUi/Rewards.h"
#include "utils/ItemUtils.h"

TowerLists::TowerLists(stage::Widget& window)
    : ViewPart(window), chests_(find<stage::ListView>("ListView_baoxiang")), ranks_(find<stage::ListView>("ListView_paihang"))
{
    chests_.setTemplate(stage::takeOut(find("Bg_baoxiang")));
    ranks_.setTemplate(stage::takeOut(find("Panel_paihang")));
    onTap("Btn_GuanBi_0", [this] { setVisibleOf("Panel_baoxiangyulan", false); });
    onTap("btn_close_nor", [this] { setVisibleOf("Panel_lhmpaihangbang", false); });
}

void TowerLists::showChests()
{
    constexpr int inRow = 4;
    setVisibleOf("Panel_baoxiangyulan", true);
    chests_.removeAll();
    for (const TrialRewardData& floor : DataCache::getDataList<TrialRewardData>()) {
        if (!rules::tower::hasChest(floor.id)) continue;
        stage::Widget& row = chests_.append();
        find<stage::Text>(row, "Text_cengshuno").setNumber(floor.id);
        Rewards::fillRow(find(row, "Panel_NeiRong"), rules::tower::prize(floor.id, false), inRow);
    }
}

void TowerLists::showRanks()
{
    setVisibleOf("Panel_lhmpaihangbang", true);
    askOnce("btn_paihang", protocol::TrialService::trialRankRequest(), [this](const std::vector<protocol::TrialRankVo>& ranks) {
        ranks_.removeAll();
        for (const protocol::TrialRankVo& rank : ranks) addRank(rank);
    });
}

void TowerLists::addRank(const protocol::TrialRankVo& rank)
{
    constexpr int medals = 3;
    stage::Widget& row = ranks_.append();
    if (const auto hero = DataCache::getHeroData(rank.playerHeroDataId)) {
        find<stage::Image>(row, "bg_dikuang01").setPicture(ItemUtils::getSmallIcon(*hero));
        find<stage::Image>(row, "bg_wanjiamingzi").setPicture(ItemUtils::getTextBgIcon(hero->rarity()));
    }
    find(row, "bg_dikuang01").onTap([id = rank.id] { PlayerHeroManager::showPlayerInfo(id); });
    EffectManager::showVipGlow(find(row, "bg_dikuang01"), rank.vipLevel);
    find<stage::Text>(row, "text_wanjiamingzi").setText(rank.name);
    find<stage::Text>(row, "text_shanzhaimingchen").setText(rank.guildName.empty() ? "无" : rank.guildName);
    find<stage::Text>(row, "text_chenhao").setText("");
    find<stage::Text>(row, "text_cengshu").setNumber(rank.maxFloor);
    find<stage::Text>(row, "text_dengjino").setNumber(rank.level);
    find<stage::Text>(row, "AtlasLabel_shuzi").setNumber(rank.rank);
    auto& medal = find<stage::Image>(row, "icon_paiming01");
    medal.setVisible(rank.rank <= medals);
    if (rank.rank <= medals) medal.setPicture(fmt::format("images/NewUi/Icon/icon_paiming0{}.png", rank.rank));
}
