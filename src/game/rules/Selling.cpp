#include "game/rules/Selling.h"

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"

namespace rules {

using Const = protocol::GameModelConst;
using protocol::PackItemVo;
using protocol::PlayerHeroVo;

bool sellable(const PlayerHeroVo& hero)
{
    const auto row = DataCache::getHeroData(hero.heroId);
    return row && hero.lineup <= 0 && hero.advanceLevel <= 0 && row->rarity() < Const::ItemData_RARITY_PURPLE;
}

bool sellable(const PackItemVo& item)
{
    const auto row = DataCache::getItemData(item.itemId);
    if (!row) return false;
    if (row->category() == Const::GridPackVo_PACK_TYPE_PROPS) return row->props().price > 0;
    const auto* piece = std::get_if<protocol::EquipExtensionVo>(&item.extension);
    return piece && piece->heroId.none() && row->rarity() < Const::ItemData_RARITY_BLUE;
}

std::int64_t sellPrice(const PlayerHeroVo& hero)
{
    const auto row = DataCache::getHeroData(hero.heroId);
    if (!row) return 0;
    std::int64_t price = 0;
    int divisor = 1;
    switch (row->rarity()) {
    case Const::ItemData_RARITY_WHITE: price = 300, divisor = 8; break;
    case Const::ItemData_RARITY_GREEN: price = 600, divisor = 4; break;
    case Const::ItemData_RARITY_BLUE: price = 900, divisor = 2; break;
    default: price = row->quality() == 12 ? 1500 : 3750;
    }
    if (row->quality() == 1) return price + 10 * (hero.level - 1);
    for (int level = 1; level < hero.level; ++level) price += (12 * level * level + 5 * level + 63) / divisor;
    return price;
}

std::int64_t sellPrice(const PackItemVo& item)
{
    const auto row = DataCache::getItemData(item.itemId);
    if (!row) return 0;
    const auto* piece = std::get_if<protocol::EquipExtensionVo>(&item.extension);
    return piece ? 2000 + 500 * row->quality() + piece->upgradeSilver : std::int64_t{row->props().price} * item.count;
}

}  // namespace rules
