/*
 * Answers questions about the treasures in the pack and turns their attributes into text. The
 * queries start from all(), a fresh list by value, so they may erase and sort without changing the
 * pack itself; the items in it are still the shared ones. Both text methods build their lines with
 * lineOf and leave out an attribute for which it returns nothing.
 */
#include "modules/pet/model/PetModel.h"

#include <cmath>
#include <fmt/format.h>

#include "game/data/CoreTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/PetColumns.h"
#include "game/rules/Treasures.h"
#include "manager/PackageManager.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"
#include "stage/app.h"
#include "stage/widgets/find.h"
#include "stage/widgets/text.h"
#include "utils/TextColors.h"
#include "utils/TextFieldUtils.h"

using protocol::PackItemPtr;
using protocol::PackItemVo;

namespace {

// Without a pack the list is empty, so the callers need no test of their own.
PackItems all()
{
    const PackPtr pack = PackageManager::getInstance().getPetPackVo();
    return pack ? pack->items : PackItems{};
}

/// "攻击 +120" or "攻击 +3%"; nothing for an attribute that the tables do not know.
std::string lineOf(int attribute, double value)
{
    const auto row = DataCache::getEffectTypeData(attribute);
    // A value below 1 is a share, except 0: 0.03 becomes "+3%", while 1 becomes "+1" and 0 becomes
    // "+0". Rounding matters, as 0.29 * 100 falls just short of 29 and would be cut to 28.
    const bool share = value < 1 && value != 0;
    return row ? fmt::format("{} +{}{}", row->name, std::llround(share ? value * 100 : value), share ? "%" : "") : "";
}

}  // namespace

void PetModel::updataPetVo(protocol::EntryId entryId, const PackItemPtr& item)
{
    // The pack is updated before the event goes out, so that listeners read the new item.
    PackageManager::getInstance().updateItem(protocol::GameModelConst::GridPackVo_PACK_TYPE_PET, entryId, item);
    stage::App::get().events().send(PET_DATA_UPDATA);
}

PackItemPtr PetModel::current(const PackItemPtr& treasure)
{
    const PackItems items = all();
    const auto same = [&](const PackItemPtr& item) { return item->extension && item->extension->id == treasure->extension->id; };
    // A treasure without an id is returned as given; a search could match some other item that has
    // no id either.
    const auto found = treasure->extension->id.none() ? items.end() : std::ranges::find_if(items, same);
    return found == items.end() ? treasure : *found;
}

PackItems PetModel::getSelectPet(int carrySlot)
{
    PackItems items = all();
    std::erase_if(items, [carrySlot](const PackItemPtr& item) {
        const auto row = DataCache::getPetData(item->itemId);
        return !row || row->type() != carrySlot;
    });
    return items;
}

PackItems PetModel::updateMaterialData(const PackItemVo& treasure)
{
    const auto row = DataCache::getPetData(treasure.itemId);
    PackItems items = all();
    // The treasure itself is left out by its pack id. If its row is unknown, everything is erased
    // and the list is empty.
    std::erase_if(items, [&](const PackItemPtr& item) { return !row || item->id == treasure.id || !rules::feeds(*item, row->type()); });
    sort(items);
    return items;
}

void PetModel::sort(PackItems& items)
{
    EquipmentModel::sort(items);
    std::ranges::reverse(items);
}

std::string PetModel::getPetAddAtt(const PackItemVo& item)
{
    std::string text;
    if (item.extension)
        for (const protocol::EffectVo& effect : item.extension->effects)
            if (const std::string line = lineOf(effect.effectDataId, effect.value); !line.empty()) text += (text.empty() ? "" : "\n") + line;
    return text;
}

void PetModel::getLevelAttr(const PetData& row, int level, stage::ListView& list)
{
    list.removeAll();
    list.setGap(2);
    // The three lists run in parallel: one index gives an attribute, its value and the level that
    // opens it.
    for (std::size_t i = 0; i < row.pet().levelAttrIds.size(); ++i) {
        const std::string line = lineOf(row.pet().levelAttrIds[i], row.pet().levelAttrValues[i]);
        // This comes before append(), so a skipped attribute leaves no empty row.
        if (line.empty()) continue;
        const int opens = row.pet().levelAttrLevels[i];
        auto& text = stage::find<stage::Text>(list.append(), "text_hang");
        // An attribute opens at its level, not after it: one for level 10 is red with a note at
        // level 9 and plain black at 10.
        text.setText(opens > level ? fmt::format("{} ({}级解锁)", line, opens) : line);
        TextFieldUtils::setColor(text, opens > level ? textColor::red : textColor::black);
    }
}
