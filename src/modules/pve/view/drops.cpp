#include "modules/pve/view/drops.h"

#include "game/data/AdventureTables.h"

std::vector<std::shared_ptr<IconPanel>> dropsOf(const SectionData& section)
{
    std::vector<std::shared_ptr<IconPanel>> icons;
    for (const int id : section.rewardItemIds)
        if (const auto item = DataCache::getItemData(id)) icons.emplace_back(std::make_shared<IconPanel>(IconPanel::ICON))->setData(*item);
    return icons;
}
