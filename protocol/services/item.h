#pragma once

#include "protocol/services/common.h"

namespace protocol {

/// What every item with an id of its own has.
struct ItemExtensionVo {
    Id id;      // the item's own
    Id heroId;  // playerHeroId of the wearer
    int level = 0;
    std::vector<EffectVo> effects;  // attributes now
};
BOOST_DESCRIBE_STRUCT(ItemExtensionVo, (), (id, heroId, level, effects))

struct EquipExtensionVo : ItemExtensionVo {
    static constexpr auto className = "EquipExtensionVo";
    Optional<std::vector<EffectVo>> enhanceEffects;  // added by refining
    std::int64_t upgradeSilver = 0;                  // silver spent on it
};
BOOST_DESCRIBE_STRUCT(EquipExtensionVo, (ItemExtensionVo), (enhanceEffects, upgradeSilver))

struct PetExtensionVo : ItemExtensionVo {
    static constexpr auto className = "PetExtensionVo";
    std::int64_t exp = 0;           // within the level
    int tameLevel = 0;              // 0 = not tamed
    Optional<EffectVo> tameEffect;  // attribute from taming
};
BOOST_DESCRIBE_STRUCT(PetExtensionVo, (ItemExtensionVo), (exp, tameLevel, tameEffect))

struct WarSoulExtensionVo : ItemExtensionVo {
    static constexpr auto className = "WarSoulExtensionVo";
    std::int64_t exp = 0;  // within the level
};
BOOST_DESCRIBE_STRUCT(WarSoulExtensionVo, (ItemExtensionVo), (exp))

/// Empty for props and fragments, which have nothing of their own.
struct ItemExtension : std::variant<std::monostate, EquipExtensionVo, PetExtensionVo, WarSoulExtensionVo> {
    using variant::variant;
    explicit operator bool() const { return index() != 0; }
    /// Of what has nothing of its own all is 0 or empty.
    const ItemExtensionVo* operator->() const
    {
        static const ItemExtensionVo none;
        const ItemExtensionVo* own = common();
        return own ? own : &none;
    }
    /// To be written to: an error for what has nothing of its own.
    ItemExtensionVo& own()
    {
        if (const ItemExtensionVo* own = common()) return const_cast<ItemExtensionVo&>(*own);
        throw std::bad_variant_access();
    }

private:
    const ItemExtensionVo* common() const
    {
        if (const auto* equip = std::get_if<EquipExtensionVo>(this)) return equip;
        if (const auto* pet = std::get_if<PetExtensionVo>(this)) return pet;
        return std::get_if<WarSoulExtensionVo>(this);
    }
};

struct PackItemVo {
    static constexpr auto className = "PackItemVo";
    EntryId id{};             // its place in the pack
    int itemId = 0;           // ItemData id
    int count = 0;            // 0 in a notification: the entry is gone
    ItemExtension extension;  // by pack; absent for props and fragments
};
BOOST_DESCRIBE_STRUCT(PackItemVo, (), (id, itemId, count, extension))

struct GridPackVo {
    static constexpr auto className = "GridPackVo";
    int type = 0;  // GridPackVo_PACK_TYPE_
    int size = 0;
    int expandTimes = 0;
    std::vector<PackItemPtr> items;
};
BOOST_DESCRIBE_STRUCT(GridPackVo, (), (type, size, expandTimes, items))

struct EquipUpgradeVo {
    static constexpr auto className = "EquipUpgradeVo";
    std::vector<int> addLevels;  // levels gained by each step; above 1 = critical
    PackItemPtr equipment;       // after all steps
};
BOOST_DESCRIBE_STRUCT(EquipUpgradeVo, (), (addLevels, equipment))

struct RefinedAttrVo {
    static constexpr auto className = "RefinedAttrVo";
    int attrId = 0;           // EffectTypeData id
    double baseValue = 0;     // without refining
    double refinedValue = 0;  // bonus held
    double changeValue = 0;   // result waiting: its change; else the greatest bonus
    int maxValue = 0;         // RefinedAttrVo_IS_MAX_VALUE at the maximum
};
BOOST_DESCRIBE_STRUCT(RefinedAttrVo, (), (attrId, baseValue, refinedValue, changeValue, maxValue))

struct EquipRefinedVo {
    static constexpr auto className = "EquipRefinedVo";
    int replace = 0;                          // EquipRefinedVo_ISREPLACE: none waiting; _NOTREPLACE: a result waits
    std::vector<RefinedAttrVo> refinedAttrs;  // up to 4
    int lastRefinedTimes = 0;                 // 1, 5 or 10; read after item.preEquipRefined
};
BOOST_DESCRIBE_STRUCT(EquipRefinedVo, (), (replace, refinedAttrs, lastRefinedTimes))

struct TameAttrVo {
    static constexpr auto className = "TameAttrVo";
    int tameLevel = 0;
    int attrId = 0;  // EffectTypeData id
    double attrValue = 0;
};
BOOST_DESCRIBE_STRUCT(TameAttrVo, (), (tameLevel, attrId, attrValue))

struct PetTameVo {
    static constexpr auto className = "PetTameVo";
    std::int64_t needSilver = 0;            // price of the next tame
    std::vector<TameAttrVo> tameAttrs;      // this step, then the next if there is one
    Optional<std::vector<int>> needCounts;  // [item, need, owned] when a prop is needed
};
BOOST_DESCRIBE_STRUCT(PetTameVo, (), (needSilver, tameAttrs, needCounts))

struct PetCompoundVo {
    static constexpr auto className = "PetCompoundVo";
    int itemId = 0;  // PetData id of the treasure made
};
BOOST_DESCRIBE_STRUCT(PetCompoundVo, (), (itemId))

struct SellEquipVo {
    static constexpr auto className = "SellEquipVo";
    std::int64_t silver = 0;            // earned
    std::vector<EntryId> deleteEquips;  // although the request carried own ids
};
BOOST_DESCRIBE_STRUCT(SellEquipVo, (), (silver, deleteEquips))

struct PackItemNotify {
    static constexpr auto className = "PackItemNotify";
    int type = 0;  // GridPackVo_PACK_TYPE_
    EntryId pos{};
    Optional<PackItemPtr> item;  // new content; absent or count 0 = gone
};
BOOST_DESCRIBE_STRUCT(PackItemNotify, (), (type, pos, item))

struct ItemService {
    static constexpr Action<GridPackVo(int packType)> getPackRequest{"item.getPack"};
    // args: the count for props, empty for fragments
    static constexpr Action<DropItemsVo(int packType, EntryId entryId, std::vector<std::string> args)> useItemRequest{"item.useItem"};
    // entryIds "1,2,"; answers silver earned
    static constexpr Action<std::int64_t(std::string entryIds)> sellItemRequest{"item.sellItem"};
    static constexpr Action<PackSizeVo(int packType)> expandRequest{"item.expand"};
    static constexpr Action<EquipRefinedVo(Id ownId)> preEquipRefinedRequest{"item.preEquipRefined"};
    // times: 1, 5 or 10
    static constexpr Action<EquipRefinedVo(Id ownId, int kind, int times)> equipRefinedRequest{"item.equipRefined"};
    // choice: 0 accept, 1 discard
    static constexpr Action<EquipRefinedVo(Id ownId, int choice)> replaceRefinedRequest{"item.replaceRefined"};
    static constexpr Action<EquipUpgradeVo(Id ownId, bool automatic)> equipUpgradeRequest{"item.equipUpgrade"};
    // ownIds "1,2,"
    static constexpr Action<SellEquipVo(std::string ownIds)> sellEquipRequest{"item.sellEquip"};
    static constexpr Action<PetTameVo(Id ownId)> prePetTameRequest{"item.prePetTame"};
    static constexpr Action<PetTameVo(Id ownId)> petTameRequest{"item.petTame"};
    // entryIds "1,2,"
    static constexpr Action<PackItemPtr(Id ownId, std::string entryIds)> petUpgradeRequest{"item.petUpgrade"};
    static constexpr Action<PetCompoundVo(int petDataId)> petCompoundRequest{"item.petCompound"};

    // No screen asks these.
    static constexpr Action<Value(Value)> checkPetCompoundRequest{"item.checkPetCompound"};
};

}  // namespace protocol
