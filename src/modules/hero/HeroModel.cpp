#include "modules/hero/HeroModel.h"

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "libs/Array.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"

PackItems HeroModel::sorted(PackItems debris)
{
    sortByKey(debris, [](const protocol::PackItemVo& entry) {
        const auto row = DataCache::getHeroDebrisData(entry.itemId);
        return row ? ((1 + (entry.count >= row->debris().needCount)) * 10 + row->rarity()) * 100 + entry.count : 0;
    });
    return debris;
}

std::vector<HeroModel::Heroes> HeroModel::rowsOfHeroes(const Heroes& heroes, int inRow)
{
    const auto others = std::ranges::find(heroes, 0, &protocol::PlayerHeroVo::lineup);
    std::vector<Heroes> rows = Array::toArray(Heroes(heroes.begin(), others), inRow);
    for (Heroes& row : Array::toArray(Heroes(others, heroes.end()), inRow)) rows.push_back(std::move(row));
    return rows;
}
