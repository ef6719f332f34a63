#include "manager/PackageManager.h"

#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/PropsColumns.h"
#include "manager/ErrorMessageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/StarStoneManager.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "net/kt9/ServiceAction.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"

using Const = protocol::GameModelConst;
using protocol::PackItemPtr;

namespace {

constexpr int packTypes[] = {Const::GridPackVo_PACK_TYPE_PROPS, Const::GridPackVo_PACK_TYPE_PET, Const::GridPackVo_PACK_TYPE_HERO_DEBRIS,
    Const::GridPackVo_PACK_TYPE_EQUIP, Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS};

bool worn(const protocol::PackItemVo& item) { return item.extension && !item.extension->heroId.none(); }

}  // namespace

void PackageManager::reload()
{
    addCount_ = 0;
    loaded_.clear();
    for (const int type : packTypes) load(type);
    StarStoneManager::getInstance().reload();
}

void PackageManager::load(int type)
{
    ServiceAction::makeRequest(
        protocol::ItemService::getPackRequest(type),
        [this, type](const protocol::GridPackVo& pack) {
            packs_[type] = pack;
            loaded_.insert(type);
            changed(type);
        },
        [](const protocol::AppException* error) {
            if (error) ErrorMessageManager::showError(error->sn);
        });
}

void PackageManager::changed(int type)
{
    switch (type) {
    case Const::GridPackVo_PACK_TYPE_PROPS: showBoxes(); return dispatchEvent(UPDATE_PROPS_PACKAGE);
    case Const::GridPackVo_PACK_TYPE_PET: return dispatchEvent(UPDATE_PETS_PACKAGE);
    case Const::GridPackVo_PACK_TYPE_HERO_DEBRIS: return dispatchEvent(UPDATE_HERO_DEBRIS_PACKAGE);
    case Const::GridPackVo_PACK_TYPE_EQUIP: return dispatchEvent(UPDATE_EQUIP_PACKAGE);
    case Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS:
        countEquipDebris();
        showEquipDebris();
        return dispatchEvent(UPDATE_EQUIP_DEBRIS_PACKAGE);
    }
}

void PackageManager::countEquipDebris()
{
    equipDebrisCount_ = int(std::ranges::count_if(getEquipDebrisListData()->items, [](const PackItemPtr& entry) {
        const auto row = DataCache::getEquipDebrisData(entry->itemId);
        return row && entry->count >= row->debris().needCount;
    }));
}

void PackageManager::updateItem(int packType, protocol::EntryId entryId, const PackItemPtr& item, const std::function<void()>& added)
{
    const auto found = packs_.find(packType);
    if (found == packs_.end()) return;
    const bool fragment = packType == Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS;
    if (mergePackItem(found->second.change().items, entryId, item, fragment) && added) added();
    changed(packType);
}

void PackageManager::removePackVo(int packType, const std::vector<protocol::EntryId>& entries)
{
    const auto found = packs_.find(packType);
    if (found == packs_.end()) return;
    std::erase_if(found->second.change().items, [&](const PackItemPtr& item) { return std::ranges::count(entries, item->id) > 0; });
    changed(packType);
}

void PackageManager::removeHeroes(const std::vector<protocol::Id>& playerHeroIds)
{
    const auto held = PlayerHeroManager::getInstance().getHeroListWithoutSort();
    if (!held) return;
    protocol::HeroPackVo heroes = *held;
    std::erase_if(heroes.heroVos, [&](const protocol::PlayerHeroPtr& hero) { return std::ranges::count(playerHeroIds, hero->playerHeroId) > 0; });
    PlayerHeroManager::getInstance().updateHeroPack(std::move(heroes));
}

void PackageManager::updateSize(int packType, const protocol::PackSizeVo& size)
{
    if (packType == Const::GridPackVo_PACK_TYPE_HERO) return PlayerHeroManager::getInstance().updatePackSize(size);
    const auto found = packs_.find(packType);
    if (found == packs_.end()) return;
    protocol::GridPackVo& pack = found->second.change();
    pack.size = size.size, pack.expandTimes = size.expandTimes;
}

PackPtr PackageManager::pack(int type) const
{
    const auto found = packs_.find(type);
    return found == packs_.end() ? nullptr : found->second.get();
}

PackPtr PackageManager::getPropListData()
{
    const auto found = packs_.find(Const::GridPackVo_PACK_TYPE_PROPS);
    if (found == packs_.end()) return nullptr;
    sortByKey(found->second.change().items, [](const protocol::PackItemVo& item) {
        const auto row = DataCache::getPropsData(item.itemId);
        return -std::int64_t{item.itemId} * (row && row->props().useable ? 1 : 2);
    });
    return found->second.get();
}

PackPtr PackageManager::getPetPackVo()
{
    const auto found = packs_.find(Const::GridPackVo_PACK_TYPE_PET);
    if (found == packs_.end()) return nullptr;
    EquipmentModel::sort(found->second.change().items);
    return found->second.get();
}

PackItemPtr PackageManager::getProp(int itemId) const
{
    const PackPtr props = pack(Const::GridPackVo_PACK_TYPE_PROPS);
    if (!props) return nullptr;
    const auto found = std::ranges::find(props->items, itemId, &protocol::PackItemVo::itemId);
    return found == props->items.end() ? nullptr : *found;
}

int PackageManager::getPropsNum(int itemId) const
{
    const PackItemPtr entry = getProp(itemId);
    return entry ? entry->count : 0;
}

std::string PackageManager::getPropsName(int itemId)
{
    const auto item = DataCache::getItemData(itemId);
    return item ? item->name() : "";
}

int PackageManager::getUseSize(const protocol::GridPackVo& pack)
{
    return int(std::ranges::count_if(pack.items, [](const PackItemPtr& item) { return !worn(*item); }));
}

PackageManager::Fullness PackageManager::checkPackageSize() const
{
    Fullness result{
        false, {{Const::GridPackVo_PACK_TYPE_EQUIP, false}, {Const::GridPackVo_PACK_TYPE_PROPS, false}, {Const::GridPackVo_PACK_TYPE_HERO, false}}};
    if (loaded_.size() < std::size(packTypes)) return result;
    const auto report = [&result](int type, bool full) {
        if (full) result.any = result.packs[type] = true;
    };
    for (const int type : {Const::GridPackVo_PACK_TYPE_EQUIP, Const::GridPackVo_PACK_TYPE_PET, Const::GridPackVo_PACK_TYPE_PROPS}) {
        const PackPtr held = pack(type);
        report(type, getUseSize(*held) >= held->size);
    }
    const PlayerHeroManager& heroes = PlayerHeroManager::getInstance();
    report(Const::GridPackVo_PACK_TYPE_HERO, heroes.getHeroListWithoutSort() && heroes.getUseSize() >= heroes.getHeroPackMaxSize());
    return result;
}

std::vector<PackItems> PackageManager::getBuildItems(const PackItems& items, int rowLength)
{
    std::vector<PackItems> rows;
    int inRow = 0;
    for (const PackItemPtr& item : items) {
        if (worn(*item)) {
            const auto row = std::ranges::find_if(
                rows, [&](const PackItems& each) { return worn(*each[0]) && each[0]->extension->heroId == item->extension->heroId; });
            if (row == rows.end()) rows.push_back({item});
            else row->push_back(item);
            continue;
        }
        if (inRow == 0) rows.emplace_back();
        rows.back().push_back(item);
        if (++inRow == rowLength) inRow = 0;
    }
    return rows;
}

void PackageManager::forget()
{
    packs_.clear();
    loaded_.clear();
    equipDebrisCount_ = addCount_ = 0;
}
