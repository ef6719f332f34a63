#include "modules/equipment/model/EquipmentModel.h"

#include <fmt/format.h>

#include <cmath>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "game/data/ItemTables.h"
#include "manager/PackageManager.h"
#include "manager/RedPointNotifyManager.h"
#include "protocol/game_model_const.h"

using Const = protocol::GameModelConst;

void EquipmentModel::updataEquipmentVo(int entryId, const protocol::PackItemPtr& item)
{
    if (!PackageManager::getInstance().updateItem(Const::GridPackVo_PACK_TYPE_EQUIP, entryId, item)) return;
    const EquipData* row = DataCache::getEquipData(item->itemId);
    if (!row || row->rarity < Const::ItemData_RARITY_PURPLE) return;
    added_.insert(item->id);
    RedPointNotifyManager::getInstance().dispatchEvent(RedPointNotifyManager::RedPointNotify_ID_ADD_EQUIP, Const::RedPointNotify_STATE_SHOW);
}

void EquipmentModel::updataEquipmentDebrisVo(int entryId, const protocol::PackItemPtr& item)
{
    PackageManager::getInstance().updateItem(Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS, entryId, item);
    dispatchEvent(EQUIPMENT_DEBRIS_UPDATE);
}

std::string EquipmentModel::getAttributes(const protocol::PackItemVo& item)
{
    std::vector<std::string> lines;
    if (item.extension)
        for (const protocol::EffectVo& effect : item.extension->effects) {
            const EffectTypeData* attribute = DataCache::getEffectTypeData(effect.effectDataId);
            const bool share = std::abs(effect.value) < 1;
            if (attribute) lines.push_back(fmt::format("{}+{}{}", attribute->name, std::lround(effect.value * (share ? 100 : 1)), share ? "%" : ""));
        }
    return fmt::format("{}", fmt::join(lines, "\n"));
}

void EquipmentModel::sort(PackItems& items)
{
    sortByKey(items, [](const protocol::PackItemVo& item) {
        const ItemData* row = DataCache::getItemData(item.itemId);
        const std::int64_t wearer = item.extension ? std::int64_t(item.extension->heroId.text().size()) : 0;
        const std::int64_t level = item.extension ? item.extension->level : 0;
        return (((10 + wearer) * 100 + (row ? row->quality : 0)) * 10000 + level) * 10000 + item.itemId;
    });
}
