#include "modules/starStone/model/StarStoneModel.h"

#include <algorithm>

#include "game/data/ItemData.h"
#include "game/data/items/WarSoulColumns.h"
#include "game/rules/Stones.h"
#include "manager/PlayerHeroManager.h"
#include "manager/StarStoneManager.h"
#include "protocol/services/item.h"

using protocol::PackItemPtr;

namespace {

bool free(const PackItemPtr& stone) { return stone->extension && stone->extension->heroId.none(); }

int rarityOf(const PackItemPtr& stone)
{
    const auto row = DataCache::getWarSoulData(stone->itemId);
    return row ? row->rarity() : 0;
}

}  // namespace

PackItems StarStoneModel::stones()
{
    const PackPtr pack = StarStoneManager::getInstance().getStarStonePack();
    return pack ? pack->items : PackItems();
}

bool StarStoneModel::packFull()
{
    const PackPtr pack = StarStoneManager::getInstance().getStarStonePack();
    return pack && int(pack->items.size()) >= pack->size;
}

std::vector<const ItemData*> StarStoneModel::getStarStoneData(int type)
{
    std::vector<const ItemData*> kinds;
    for (const ItemData& row : DataCache::getDataList<ItemData>())
        if (row.kind() == "WarSoulData" && std::ranges::count(row.warSoul().belongWarSoul, type) > 0) kinds.push_back(&row);
    std::ranges::stable_sort(kinds, std::greater(), &ItemData::rarity);
    return kinds;
}

PackItems StarStoneModel::getEquipMaterilVo(const protocol::Id& playerHeroId)
{
    PackItems list = stones();
    std::erase_if(list, [&](const PackItemPtr& stone) { return !stone->extension || stone->extension->heroId == playerHeroId; });
    sortByKey(list, [](const protocol::PackItemVo& stone) {
        constexpr std::int64_t wornByOther = -1000, byNobody = 100;
        const auto row = DataCache::getWarSoulData(stone.itemId);
        const bool worn = !stone.extension->heroId.none() && PlayerHeroManager::getInstance().getPlayerHeroVo(stone.extension->heroId);
        return (worn ? wornByOther : byNobody) + stone.extension->level + 100 * std::int64_t(row ? row->rarity() : 0);
    });
    return list;
}

void StarStoneModel::setCurrenUpgradeStarStone(const PackItemPtr& stone)
{
    fed_ = stone;
    chosen_.clear();
    set_.clear();
    food_ = 0;
}

PackItems StarStoneModel::getUpgradeMaterilVo() const
{
    PackItems list = stones();
    std::erase_if(list, [this](const PackItemPtr& stone) { return !free(stone) || (fed_ && stone->id == fed_->id); });
    std::ranges::reverse(list);
    return list;
}

void StarStoneModel::choose(protocol::EntryId entryId, bool chosen)
{
    const PackItemPtr stone = StarStoneManager::getInstance().getStarStoneVo(entryId);
    if (!stone || chosen == set_.contains(entryId)) return;
    if (chosen) chosen_.push_back(entryId), set_.insert(entryId);
    else std::erase(chosen_, entryId), set_.erase(entryId);
    food_ += (chosen ? 1 : -1) * rules::stones::worth(*stone);
    preview();
}

void StarStoneModel::autoSelect(const std::vector<int>& rarities)
{
    setCurrenUpgradeStarStone(fed_);
    for (const PackItemPtr& stone : stones()) {
        if (!free(stone) || (fed_ && stone->id == fed_->id) || std::ranges::count(rarities, rarityOf(stone)) == 0) continue;
        chosen_.push_back(stone->id);
        set_.insert(stone->id);
        food_ += rules::stones::worth(*stone);
    }
    preview();
}

void StarStoneModel::clearUpgradeMaterilId()
{
    setCurrenUpgradeStarStone(fed_);
    preview();
}

void StarStoneModel::preview() { dispatchEvent(UPDATE_PRE_UPGRADE, Preview{food_, fed_ ? rules::stones::growth(*fed_, food_).levels : 0}); }
