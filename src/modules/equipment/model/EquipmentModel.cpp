/*
 * Passes changed equipment and fragments on to the packs, and turns pieces into sort keys and text
 * for the equipment screens. PackageManager holds the packs; the model itself keeps just the new
 * precious pieces and the open row, both cleared by forget. The functions that list attributes
 * share add, which writes a line for each attribute and leaves out those without a table row.
 */
#include "modules/equipment/model/EquipmentModel.h"

#include <cmath>
#include <fmt/format.h>

#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/EquipColumns.h"
#include "game/rules/Rules.h"
#include "manager/PackageManager.h"
#include "manager/PlayerHeroManager.h"
#include "manager/RedPointNotifyManager.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"

using Const = protocol::GameModelConst;

namespace {

/// "攻击 +120", and nothing for an attribute that the tables do not know.
void add(std::string& text, int attribute, double value, const char* plus = " +")
{
    const auto row = DataCache::getEffectTypeData(attribute);
    // Rounds to two places, so 3.14159 is written as 3.14. The line break goes in front of each
    // line but the first, so the text never ends in one.
    if (row) text += fmt::format("{}{}{}{}", text.empty() ? "" : "\n", row->name, plus, std::round(value * 100) / 100);
}

std::string linesOf(const std::vector<protocol::EffectVo>& effects)
{
    std::string lines;
    for (const protocol::EffectVo& effect : effects) add(lines, effect.effectDataId, effect.value);
    return lines;
}

}  // namespace

void EquipmentModel::updataEquipmentVo(protocol::EntryId entryId, const protocol::PackItemPtr& item)
{
    // The callback holds references to the arguments, so it must run before updateItem returns. A
    // piece without a row or below purple is not remembered and raises no red point.
    PackageManager::getInstance().updateItem(Const::GridPackVo_PACK_TYPE_EQUIP, entryId, item, [&] {
        const auto row = DataCache::getEquipData(item->itemId);
        if (!row || row->rarity() < Const::ItemData_RARITY_PURPLE) return;
        added_.insert(item->id);
        RedPointNotifyManager::getInstance().dispatchEvent(RedPointNotifyManager::RedPointNotify_ID_ADD_EQUIP, Const::RedPointNotify_STATE_SHOW);
    });
}

void EquipmentModel::updataEquipmentDebrisVo(protocol::EntryId entryId, const protocol::PackItemPtr& item)
{
    PackageManager::getInstance().updateItem(Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS, entryId, item);
    dispatchEvent(EQUIPMENT_DEBRIS_UPDATE);
}

protocol::PackItemPtr EquipmentModel::getEquip(const protocol::Id& ownId)
{
    const PackPtr pack = PackageManager::getInstance().getEquipListData();
    // Without the check for none, the search could match a piece whose own id is none as well.
    if (!pack || ownId.none()) return nullptr;
    const auto found =
        std::ranges::find_if(pack->items, [&](const protocol::PackItemPtr& item) { return item->extension && item->extension->id == ownId; });
    return found == pack->items.end() ? nullptr : *found;
}

void EquipmentModel::sort(PackItems& items)
{
    sortByKey(items, [](const protocol::PackItemVo& item) {
        const auto row = DataCache::getItemData(item.itemId);
        const std::int64_t wearer = item.extension ? std::int64_t(item.extension->heroId.text().size()) : 0;
        const std::int64_t level = item.extension ? item.extension->level : 0;
        // Each part of the key has its own decimal places: a piece with an empty hero id, quality
        // 4, level 20 and item 1234 gets 100400201234. A part that outgrows its places, 100 for
        // quality and 10000 for level and item, spills into the part before it.
        return (((10 + wearer) * 100 + (row ? row->quality() : 0)) * 10000 + level) * 10000 + item.itemId;
    });
}

void EquipmentModel::sortDebris(PackItems& items)
{
    sortByKey(items, [](const protocol::PackItemVo& entry) {
        const auto row = DataCache::getEquipDebrisData(entry.itemId);
        // With rarity 5 and 30 needed, 30 fragments give 50000 + 100000 + 30 = 150030, while 29
        // give 50000 + 1 + 29 = 50030. An item without a row gets 0.
        return row ? row->rarity() * 10000 + (entry.count >= row->debris().needCount ? 100'000 : 1) + entry.count : 0;
    });
}

std::string EquipmentModel::getEquipAtt(const protocol::PackItemVo& item) { return item.extension ? linesOf(item.extension->effects) : ""; }

std::string EquipmentModel::getEquipRefindAtt(const protocol::PackItemVo& item)
{
    // The extension can hold other kinds of detail; for those get_if yields null and the text
    // stays empty.
    const auto* piece = std::get_if<protocol::EquipExtensionVo>(&item.extension);
    return piece && piece->enhanceEffects ? linesOf(*piece->enhanceEffects) : "";
}

std::string EquipmentModel::getEquipAddAtt(const EquipData& row)
{
    std::string lines;
    // Both lists run in parallel, so the row needs an addition for each main attribute.
    for (std::size_t i = 0; i < row.mainAttrIds().size(); ++i) add(lines, row.mainAttrIds()[i], row.equip().mainAttrLevelAdditions[i], "  +");
    return lines;
}

std::string EquipmentModel::getSuitEquipAtt(const std::string& effects)
{
    std::string text;
    for (const auto& effect : rules::numbersIn(effects, '|', ';'))
        if (effect.size() == 2) add(text, effect[0], effect[1], "  +");
    return text;
}

std::string EquipmentModel::getEquipHeroName(const protocol::Id& heroId) { return PlayerHeroManager::getInstance().getHeroName(heroId); }

std::string EquipmentModel::getEquipEffectTypeIcon(int attribute)
{
    switch (attribute) {
    case Const::EffectTypeData_EFFECT_TYPE_SPEED: return "images/NewUi/Text/text_rsudu.png";
    case Const::EffectTypeData_EFFECT_TYPE_ATTACK: return "images/NewUi/Text/text_rgongji.png";
    case Const::EffectTypeData_EFFECT_TYPE_PHYSICAL_DEFENSE: return "images/NewUi/Text/text_rwufang.png";
    case Const::EffectTypeData_EFFECT_TYPE_MAGIC_DEFENSE: return "images/NewUi/Text/text_rfafang.png";
    case Const::EffectTypeData_EFFECT_TYPE_LIFE_LIMIT: return "images/NewUi/Text/text_rshengming.png";
    case Const::EffectTypeData_EFFECT_TYPE_FINAL_LESS_DAMAGE: return "images/NewUi/Text/text_rzuizhongmianshang.png";
    case Const::EffectTypeData_EFFECT_TYPE_FINAL_DAMAGE: return "images/NewUi/Text/text_rzuizhongshanghai.png";
    default: return {};
    }
}
