#include "publicUi/HeroRow.h"

#include <fmt/format.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "game/rules/Limits.h"
#include "manager/EffectManager.h"
#include "utils/ItemUtils.h"

namespace {

/// Players' own heroes all look alike: the best of their comrades stands for them.
Found<HeroData> championOf(const std::vector<int>& heroDataIds)
{
    Found<HeroData> best = nullptr;
    const auto rank = [](const HeroData& hero) { return std::pair(!hero.hero().player, hero.rarity()); };
    for (const int id : heroDataIds)
        if (const auto hero = DataCache::getHeroData(id); hero && (!best || rank(*hero) > rank(*best))) best = hero;
    return best;
}

}  // namespace

void HeroRow::show(stage::Widget& row, const std::vector<int>& heroDataIds, int vipLevel)
{
    const auto champion = championOf(heroDataIds);
    stage::find<stage::Image>(row, "ic_juese").setPicture(champion ? ItemUtils::getHeroBigIcon(*champion) : "");
    for (std::size_t i = 0; i < std::size_t(rules::mainSlots); ++i) {
        const auto hero = i < heroDataIds.size() ? DataCache::getHeroData(heroDataIds[i]) : nullptr;
        auto& picture = stage::find<stage::Image>(row, fmt::format("ic_tubiao{:02}", i + 1));
        stage::find(row, fmt::format("Panel_tou{:02}", i + 1)).setVisible(hero);
        if (hero) picture.setPicture(ItemUtils::getSmallIcon(*hero));
        if (i == 0) EffectManager::showVipGlow(picture, hero ? vipLevel : 0);
    }
    stage::find<stage::Panel>(row, "Panel_haohan").setLine(stage::Panel::Line::Row);
}
