#include "modules/decompose/DecomposeModel.h"

#include "game/data/ItemData.h"
#include "game/rules/Furnace.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "modules/pet/model/PetModel.h"
#include "protocol/game_model_const.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"

using Const = protocol::GameModelConst;
using protocol::PackItemPtr;
using protocol::PlayerHeroPtr;

std::vector<PlayerHeroPtr> DecomposeModel::getHeroes(Page page)
{
    const auto pack = PlayerHeroManager::getInstance().getHeroListWithoutSort();
    std::vector<PlayerHeroPtr> heroes = pack ? pack->heroVos : std::vector<PlayerHeroPtr>{};
    std::erase_if(heroes, [page](const PlayerHeroPtr& hero) { return page == VIEW_TYPE_DECOMPOSE ? !rules::melts(*hero) : !rules::returns(*hero); });
    PlayerHeroManager::sortReverse(heroes);
    return heroes;
}

PackItems DecomposeModel::getPieces(Kind kind)
{
    PackageManager& packs = PackageManager::getInstance();
    const PackPtr pack = kind == VIEW_TYPE_SELECT_EQUIP ? packs.getEquipListData() : packs.getPetPackVo();
    PackItems pieces = pack ? pack->items : PackItems{};
    std::erase_if(pieces, [](const PackItemPtr& piece) { return !rules::melts(*piece); });
    PetModel::sort(pieces);
    return pieces;
}

std::vector<DecomposeModel::Material> DecomposeModel::getMaterials(Page page, Kind kind)
{
    std::vector<Material> materials;
    if (kind == VIEW_TYPE_SELECT_HERO)
        for (const PlayerHeroPtr& hero : getHeroes(page)) materials.push_back({hero->playerHeroId, &PlayerHeroManager::dataOf(*hero), hero});
    else if (page == VIEW_TYPE_DECOMPOSE)
        for (const PackItemPtr& piece : getPieces(kind))
            materials.push_back({piece->extension->id, &*DataCache::getItemData(piece->itemId), nullptr});
    return materials;
}

bool DecomposeModel::precious(const ItemData& row, Kind kind)
{
    return row.rarity() >= (kind == VIEW_TYPE_SELECT_EQUIP ? Const::ItemData_RARITY_BLUE : Const::ItemData_RARITY_PURPLE);
}
