#include "publicUi/HeroRow.h"

#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "manager/EffectManager.h"
#include "utils/ItemUtils.h"

void HeroRow::show(stage::Widget& row, const std::vector<int>& heroDataIds, int vipLevel)
{
    for (std::size_t i = 0; i < 6; ++i) {
        const auto hero = i < heroDataIds.size() ? DataCache::getHeroData(heroDataIds[i]) : nullptr;
        auto& picture = stage::find<stage::Image>(row, fmt::format("ic_tubiao{:02}", i + 1));
        picture.setVisible(hero);
        stage::find(row, fmt::format("ic_dikuang{:02}", i + 1)).setVisible(hero);
        if (hero) picture.setPicture(ItemUtils::getHeroSmallIcon(hero->icon()));
        if (i == 0) EffectManager::showVipGlow(picture, hero ? vipLevel : 0);
    }
}
