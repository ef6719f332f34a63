/*
 * Keeps a player's items in packs by type and notes each entry that changes, so that the client
 * can be told. Bag works directly on the Packs it is given, which must outlive it. Items with an
 * extension are pieces, each with an entry and an id of its own; the others share one stack for
 * each kind. Changes go through add, change and takeEntry, which record the entry, and takeNews
 * hands the record over and empties it. The effects of a piece are worked out from the tables and
 * its level by refreshEffects.
 */
#include "server/bag.h"

#include <algorithm>

#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/EquipColumns.h"
#include "game/data/items/PetColumns.h"
#include "game/data/items/WarSoulColumns.h"
#include "game/rules/Treasures.h"
#include "protocol/game_model_const.h"
#include "server/refusal.h"

namespace server {

using namespace protocol;
using Const = GameModelConst;

namespace {

constexpr int slotsAtFirst = 50, stoneSlots = 300;
constexpr int ownIdsFrom = 1'000'000;  // a piece's own id is never that of its entry: who takes one for the other finds nothing

bool worn(const PackItemVo& item) { return item.extension && !item.extension->heroId.none(); }

// Counts the rows of the item table that belong into this pack.
int kindsIn(int pack) { return int(std::ranges::count(DataCache::getDataList<ItemData>(), pack, &ItemData::category)); }

constexpr double growthOfTreasure = 0.05;  // a level, of what it gives when it is new

}  // namespace

// The packs must stand in the order of their types without a gap, because Bag::find takes type - 1
// as the index.
std::vector<GridPackVo> Packs::empty()
{
    std::vector<GridPackVo> packs;
    for (int type = Const::GridPackVo_PACK_TYPE_PROPS; type <= Const::GridPackVo_PACK_TYPE_WAR_SOUL; ++type)
        packs.push_back({.type = type, .size = type == Const::GridPackVo_PACK_TYPE_WAR_SOUL ? stoneSlots : slotsAtFirst});
    return packs;
}

/// Fragments can't be sold, and nobody sells room for them: there is a place for each kind.
Bag::Bag(Packs& kept) : kept_(kept)
{
    // Worked out anew for each Bag, so a table with more kinds of fragments gives more room to
    // packs kept from before. The kept packs must include these three types, as the result of find
    // is not checked.
    for (const int type : {Const::GridPackVo_PACK_TYPE_EQUIP_DEBRIS, Const::GridPackVo_PACK_TYPE_HERO_DEBRIS, Const::GridPackVo_PACK_TYPE_PET_DEBRIS})
        find(type)->size = std::max(slotsAtFirst, kindsIn(type));
}

GridPackVo* Bag::find(int type) const { return type >= 1 && type <= int(kept_.packs.size()) ? &kept_.packs[type - 1] : nullptr; }

// An unknown type gives an empty pack that all share, so callers can go through its items without
// a check.
const GridPackVo& Bag::pack(int type) const
{
    static const GridPackVo none;
    const GridPackVo* found = find(type);
    return found ? *found : none;
}

int Bag::count(int itemId) const
{
    const auto row = DataCache::getItemData(itemId);
    int sum = 0;
    if (row)
        for (const auto& item : pack(row->category()).items) sum += item->itemId == itemId && !worn(*item) ? item->count : 0;
    return sum;
}

PackItemPtr Bag::entry(int type, EntryId entryId) const
{
    for (const auto& item : pack(type).items)
        if (item->id == entryId) return item;
    return nullptr;
}

// The id doesn't tell the type, so every pack is searched.
PackItemPtr Bag::piece(const Id& ownId) const
{
    for (const GridPackVo& pack : kept_.packs)
        for (const auto& item : pack.items)
            if (item->extension && item->extension->id == ownId) return item;
    return nullptr;
}

// Can fall below zero, since add does not ask for room: whoever adds has to check this first if
// the limit matters.
int Bag::room(int type) const
{
    const GridPackVo& held = pack(type);
    auto takesSlot = [type](const PackItemPtr& item) { return type == Const::GridPackVo_PACK_TYPE_WAR_SOUL || !worn(*item); };
    return held.size - int(std::ranges::count_if(held.items, takesSlot));
}

void Bag::add(int itemId, int count)
{
    const auto row = DataCache::getItemData(itemId);
    GridPackVo* pack = row ? find(row->category()) : nullptr;
    if (!pack || count <= 0) return;
    auto& items = pack->items;
    // Made only to learn whether the item gets an extension, which decides between pieces and a
    // stack.
    const bool pieces(newExtension(itemId, 0));
    auto stack = std::ranges::find_if(items, [&](const auto& item) { return item->itemId == itemId; });
    if (!pieces && stack != items.end()) {
        (*stack)->count += count;
        changed_.emplace(row->category(), (*stack)->id);
        return;
    }
    // Three pieces become three entries with a count of 1; three of a stackable item not yet there
    // become one entry with a count of 3.
    for (int left = pieces ? count : 1; left > 0; --left) {
        const EntryId id{++kept_.lastEntryId};
        // Entry 7 gets the own id "1000007". As lastEntryId is kept with the packs and only grows
        // here, neither id is given twice.
        const std::string ownId = std::to_string(ownIdsFrom + kept_.lastEntryId);
        auto item = std::make_shared<PackItemVo>(
            PackItemVo{.id = id, .itemId = itemId, .count = pieces ? 1 : count, .extension = newExtension(itemId, ownId)});
        refreshEffects(*item);
        items.push_back(std::move(item));
        changed_.emplace(row->category(), id);
    }
}

bool Bag::take(int itemId, int count)
{
    // Checked before anything is touched, so a refusal leaves the packs as they were. Worn pieces
    // don't count.
    if (this->count(itemId) < count) return false;
    const int type = DataCache::getItemData(itemId)->category();
    // A copy of the list, because takeEntry erases from the pack while the loop below still runs.
    auto items = pack(type).items;
    // With pieces of levels 3, 0 and 1, taking two removes those of 0 and 1. Among equal levels
    // the one that lies first in the pack goes first.
    std::ranges::stable_sort(
        items, [](const auto& one, const auto& other) { return one->extension && one->extension->level < other->extension->level; });
    for (const PackItemPtr& item : items) {
        if (count == 0) break;
        if (item->itemId != itemId || worn(*item)) continue;
        const int taken = std::min(count, item->count);
        takeEntry(type, item->id, taken);
        count -= taken;
    }
    return true;
}

// Doesn't ask whether the piece is worn, as take does; that is left to the caller.
bool Bag::takeEntry(int type, EntryId entryId, int count)
{
    PackItemPtr item = entry(type, entryId);
    if (!item || item->count < count) return false;
    // Recorded before the entry may vanish: takeNews then finds no item under this id and reports
    // the slot without one.
    change(item).count -= count;
    if (item->count == 0) std::erase(find(type)->items, item);
    return true;
}

// Call refreshEffects too after a new level, as this only records the entry. Several changes of
// one entry make a single notice, since changed_ is a set.
PackItemVo& Bag::change(const PackItemPtr& item)
{
    changed_.emplace(DataCache::getItemData(item->itemId)->category(), item->id);
    return *item;
}

void Bag::expand(int type, int slots)
{
    GridPackVo* pack = find(type);
    require(pack, notPossible);
    pack->size += slots;
    ++pack->expandTimes;
}

std::vector<PackItemNotify> Bag::takeNews()
{
    std::vector<PackItemNotify> news;
    // The exchange leaves changed_ empty, so the next call reports only what changes from here on.
    // Each notice carries the present state, not the steps to it.
    for (auto [type, entryId] : std::exchange(changed_, {})) {
        PackItemNotify& notice = news.emplace_back(PackItemNotify{.type = type, .pos = entryId});
        if (PackItemPtr item = entry(type, entryId)) notice.item = std::move(item);
    }
    return news;
}

ItemExtension newExtension(int itemId, Id ownId)
{
    const auto row = DataCache::getItemData(itemId);
    ItemExtensionVo common{.id = std::move(ownId)};
    if (row && row->kind() == "EquipData") return EquipExtensionVo{common, {}, 0};
    if (row && row->kind() == "PetData") {
        // A treasure starts with the attribute of its first tame step at 0, or without one when
        // the table has no such step.
        const PetTameData* first = rules::tameStep(*row, 1);
        return PetExtensionVo{common, 0, 0, first ? std::optional(EffectVo{first->attrId, 0}) : std::nullopt};
    }
    if (row && row->kind() == "WarSoulData") return WarSoulExtensionVo{common, 0};
    // An empty extension is what makes add stack the item.
    return {};
}

void refreshEffects(PackItemVo& item)
{
    const auto row = DataCache::getItemData(item.itemId);
    if (!item.extension || !row) return;
    auto& effects = item.extension.own().effects;
    // Built up from nothing each time, so calling this again at the same level adds nothing twice.
    effects.clear();
    const int level = item.extension->level;
    // At level 4 a treasure gives 1.2 times its first values; for other kinds the factor stays 1.
    const double grown = row->kind() == "PetData" ? 1 + growthOfTreasure * level : 1;
    const auto add = [&effects](int attribute, double value) {
        if (attribute == 0) return;
        // A share of the hero's own is another thing than an amount.
        const auto same =
            std::ranges::find_if(effects, [&](const EffectVo& each) { return each.effectDataId == attribute && (each.value < 1) == (value < 1); });
        if (same == effects.end()) effects.push_back({attribute, value});
        else same->value += value;
    };
    add(row->warSoul().effectType, row->warSoul().initAttrValue + row->warSoul().levelAddAttr * level);
    for (std::size_t place = 0; place < row->mainAttrIds().size(); ++place)
        add(row->mainAttrIds()[place], row->mainAttrValues()[place] * grown + row->equip().mainAttrLevelAdditions[place] * level);
    for (std::size_t place = 0; place < row->pet().minorAttrIds.size(); ++place)
        add(row->pet().minorAttrIds[place], row->pet().minorAttrValues[place] * grown);
    // These come whole as soon as their level is reached, and don't grow with it.
    for (std::size_t place = 0; place < row->pet().levelAttrIds.size(); ++place)
        if (level >= row->pet().levelAttrLevels[place]) add(row->pet().levelAttrIds[place], row->pet().levelAttrValues[place]);
}

}  // namespace server
