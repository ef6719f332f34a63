#include "modules/qiu/view/KillsRankView.h"

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "manager/EffectManager.h"
#include "manager/PlayerHeroManager.h"
#include "utils/ItemUtils.h"

KillsRankView::KillsRankView(stage::Widget& panel) : ViewPart(panel), list_(find<stage::ListView>("ListView_paihang"))
{
    list_.setTemplate(stage::takeOut(find("Panel_paihang")));
    onTap("btn_close_nor", [this] { setVisible(false); });
}

void KillsRankView::setData(const std::vector<protocol::QiuRankVo>& ranks)
{
    list_.removeAll();
    for (const protocol::QiuRankVo& rank : ranks) add(rank);
}

void KillsRankView::add(const protocol::QiuRankVo& rank)
{
    stage::Widget& row = list_.append();
    auto& face = find<stage::Image>(row, "bg_dikuang01");
    if (const auto hero = DataCache::getHeroData(rank.heroDataId)) face.setPicture(ItemUtils::getSmallIcon(*hero));
    EffectManager::showVipGlow(face, rank.vipLevel);
    find<stage::Text>(row, "text_wanji").setText(rank.name);
    find<stage::Text>(row, "text_banghui").setText("");
    find<stage::Text>(row, "text_shanghai").setNumber(rank.damage);
    find<stage::Text>(row, "text_degnji").setNumber(rank.level);
    find<stage::Text>(row, "AtlasLabel_shuzi").setNumber(rank.rank);
    find(row, "btn_zhenrong").onTap([id = rank.playerId] { PlayerHeroManager::showPlayerInfo(id); });
}
