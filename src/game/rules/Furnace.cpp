#include "game/rules/Furnace.h"

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/PetColumns.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"

namespace rules {

using Const = protocol::GameModelConst;

bool melts(const protocol::PlayerHeroVo& hero)
{
    const auto row = DataCache::getHeroData(hero.heroId);
    return row && hero.lineup <= 0 && hero.advanceLevel <= 0 && row->rarity() >= Const::ItemData_RARITY_BLUE;
}

bool melts(const protocol::PackItemVo& piece)
{
    constexpr int teachesBooks = 3515, teachesMounts = 3615;  // they are food for other treasures
    const auto row = DataCache::getItemData(piece.itemId);
    if (!row || !piece.extension || !piece.extension->heroId.none()) return false;
    if (row->category() == Const::GridPackVo_PACK_TYPE_EQUIP)
        return row->rarity() == Const::ItemData_RARITY_GREEN || row->rarity() == Const::ItemData_RARITY_BLUE;
    return row->category() == Const::GridPackVo_PACK_TYPE_PET && row->rarity() >= Const::ItemData_RARITY_PURPLE && !row->pet().disableStrengthen &&
        row->id() != teachesBooks && row->id() != teachesMounts;
}

bool returns(const protocol::PlayerHeroVo& hero) { return hero.advanceLevel >= 1 && hero.lineup <= 0; }

int priceOfReturn(const protocol::PlayerHeroVo& hero)
{
    const auto row = DataCache::getHeroData(hero.heroId);
    return (row && row->rarity() == Const::ItemData_RARITY_PURPLE ? 20 : 10) * (hero.advanceLevel + 1);
}

}  // namespace rules
