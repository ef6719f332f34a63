#include "game/rules/Treasures.h"

#include <algorithm>
#include <cmath>

#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/PetColumns.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"

namespace rules {

using Const = protocol::GameModelConst;
using protocol::PackItemVo;

namespace {

const ItemData& rowOf(const PackItemVo& treasure)
{
    static const ItemData unknown;
    const auto row = DataCache::getItemData(treasure.itemId);
    return row ? *row : unknown;
}

std::int64_t expOf(const PackItemVo& treasure)
{
    const auto* own = std::get_if<protocol::PetExtensionVo>(&treasure.extension);
    return own ? own->exp : 0;
}

int levelOf(const PackItemVo& treasure) { return treasure.extension ? treasure.extension->level : 0; }

}  // namespace

std::int64_t expOfLevel(int rarity, int level)
{
    if (level <= 0) return 0;
    const double l = level;
    switch (rarity) {
    case Const::ItemData_RARITY_PURPLE: return std::int64_t(25 * l * l - 10 * l + 15);
    case Const::ItemData_RARITY_BLUE: return std::int64_t(12.5 * l * l - 5 * l + 7.5);
    case Const::ItemData_RARITY_GREEN: return std::int64_t(7 * l * l - 2.5 * l + 3.9);
    default: return std::int64_t(3.5 * l * l - 1.2 * l + 2);
    }
}

std::int64_t learnt(const PackItemVo& treasure)
{
    std::int64_t sum = expOf(treasure);
    for (int level = 1; level <= levelOf(treasure); ++level) sum += expOfLevel(rowOf(treasure).rarity(), level);
    return sum;
}

std::int64_t worth(const PackItemVo& treasure) { return rowOf(treasure).pet().exp + learnt(treasure); }

Progress progress(const PackItemVo& treasure, std::int64_t gained)
{
    const int rarity = rowOf(treasure).rarity();
    Progress then{levelOf(treasure), expOf(treasure) + gained};
    for (std::int64_t next; then.exp >= (next = expOfLevel(rarity, then.level + 1)); ++then.level) then.exp -= next;
    return then;
}

bool feeds(const PackItemVo& material, int kind)
{
    const ItemData& row = rowOf(material);
    return row.kind() == "PetData" && row.type() == kind && !row.pet().disableStrengthen && material.extension && material.extension->heroId.none();
}

const PetTameData* tameStep(const ItemData& treasure, int step)
{
    const auto& steps = DataCache::getDataList<PetTameData>();
    const auto found = std::ranges::find_if(
        steps, [&](const PetTameData& each) { return each.type == treasure.type() && each.rarity == treasure.rarity() && each.tameLevel == step; });
    return treasure.kind() == "PetData" && found != steps.end() ? &*found : nullptr;
}

double tamed(const ItemData& treasure, int step)
{
    double sum = 0;
    for (; const PetTameData* each = tameStep(treasure, step); --step) sum += each->attrValue;
    return sum;
}

}  // namespace rules
