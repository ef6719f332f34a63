// Treasures, which the protocol calls pets: how they learn, and how they are tamed.
#include "game/data/DataCache.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/items/PetColumns.h"
#include "game/rules/Items.h"
#include "game/rules/Treasures.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"
#include "server/game.h"
#include "server/rules.h"

namespace server {

using namespace protocol;

namespace {

const ItemData& rowOf(const PackItemVo& treasure) { return *DataCache::getItemData(treasure.itemId); }

// Refuses pieces that are not treasures, so that callers can take the PetExtensionVo out of the
// extension without asking again.
PackItemPtr find(const Player& player, const Id& ownId)
{
    PackItemPtr item = player.bag.piece(ownId);
    require(item && std::holds_alternative<PetExtensionVo>(item->extension), noSuchItem);
    return item;
}

/// To be written to. Whoever carries it is told as well, since his record has the treasure in it.
PetExtensionVo& change(Player& player, const PackItemPtr& treasure)
{
    if (player.heroes.find(treasure->extension->heroId)) player.heroes.change(treasure->extension->heroId);
    return std::get<PetExtensionVo>(player.bag.change(treasure).extension);
}

PackItemPtr upgrade(Player& player, const Id& ownId, const std::string& entryIds)
{
    const PackItemPtr treasure = find(player, ownId);
    require(!rowOf(*treasure).pet().disableStrengthen, notStrengthened);
    // At most so many materials go into one upgrade, and an empty choice is refused.
    const std::vector<EntryId> materials = entriesIn(entryIds, rules::mostMaterials);
    require(!materials.empty(), nothingChosen);
    std::int64_t gained = 0;
    for (const EntryId entry : materials) {
        const PackItemPtr material = player.bag.entry(GameModelConst::GridPackVo_PACK_TYPE_PET, entry);
        // A treasure cannot be fed to itself, and rules::feeds decides by its type what it
        // accepts.
        require(material && material != treasure && rules::feeds(*material, rowOf(*treasure).type()), nothingChosen);
        // The worth is read before the material leaves the bag. Since entries are taken one by
        // one, an id that is listed twice is looked up afresh the second time.
        gained += rules::worth(*material);
        player.bag.takeEntry(GameModelConst::GridPackVo_PACK_TYPE_PET, material->id, 1);
    }
    // The price depends on the experience gained, so it is known only after all the materials have
    // been gone through.
    player.pay(&PlayerInfo::silver, rules::silverForExp * gained, notEnoughSilver);
    const rules::Progress then = rules::progress(*treasure, gained);
    PetExtensionVo& extension = change(player, treasure);
    extension.level = then.level;
    extension.exp = then.exp;
    // The effects depend on the level, so this has to follow the change of level.
    refreshEffects(*treasure);
    return treasure;
}

/// The step at which it is, and the next one with its price.
PetTameVo taming(const Player& player, const PackItemVo& treasure)
{
    const ItemData& row = rowOf(treasure);
    // A treasure without a first step cannot be tamed at all.
    const PetTameData* first = rules::tameStep(row, 1);
    require(first != nullptr, notPossible);
    const int level = std::get<PetExtensionVo>(treasure.extension).tameLevel;
    // The first entry is the present step and a second one, if there is any, the next. tame relies
    // on this order and takes a lone entry to mean the top. The attribute of step 1 is used even
    // at level 0.
    PetTameVo state{.tameAttrs = {{level, first->attrId, rules::tamed(row, level)}}};
    if (const PetTameData* next = rules::tameStep(row, level + 1)) {
        state.needSilver = next->needSilver;
        state.tameAttrs.push_back({level + 1, next->attrId, rules::tamed(row, level + 1)});
        // Holds the herb, how many are needed and how many the player has, in this order; tame
        // reads the second number. It stays unset if the step needs no herbs.
        if (next->needCount > 0) state.needCounts = std::vector{rules::tamingHerb, next->needCount, player.bag.count(rules::tamingHerb)};
    }
    return state;
}

PetTameVo tame(Player& player, const Id& ownId)
{
    const PackItemPtr treasure = find(player, ownId);
    // The price and the next step are worked out before anything changes, so the player pays and
    // gets exactly what preTame would have shown him.
    const PetTameVo before = taming(player, *treasure);
    require(before.tameAttrs.size() > 1, tamedToTheTop);
    if (before.needCounts) require(player.bag.take(rules::tamingHerb, before.needCounts->at(1)), propMissing);
    player.pay(&PlayerInfo::silver, before.needSilver, notEnoughSilver);
    // Exists because the size was checked above.
    const TameAttrVo& next = before.tameAttrs[1];
    PetExtensionVo& extension = change(player, treasure);
    extension.tameLevel = next.tameLevel;
    extension.tameEffect = EffectVo{next.attrId, next.attrValue};
    // Worked out anew, so the answer shows the step just reached and the one after it.
    return taming(player, *treasure);
}

void tamedTreasures(const Player&, const PlayerHeroVo& hero, Attributes& sum)
{
    for (const PackItemPtr& item : hero.carry.items)
        if (const auto* treasure = item ? std::get_if<PetExtensionVo>(&item->extension) : nullptr; treasure && treasure->tameEffect)
            sum.add(treasure->tameEffect->effectDataId, treasure->tameEffect->value);
}

const Service petService([](ServiceTable& table) {
    table.serve(ItemService::petUpgradeRequest, upgrade);
    table.serve(ItemService::prePetTameRequest, [](Player& player, const Id& ownId) { return taming(player, *find(player, ownId)); });
    table.serve(ItemService::petTameRequest, tame);
    table.strength(tamedTreasures);
    table.example("middle", [](Player& player) {
        // An id that is listed twice gives two treasures, which leaves spare ones to feed to
        // others.
        for (int treasure : {3505, 3508, 3511, 3511, 3515, 3605, 3608, 3609, 3609, 3615}) player.give(treasure, 1);
        player.give(rules::tamingHerb, 12);
    });
    table.example("rich", [](Player& player) {
        // Relies on the lead hero wearing a treasure in this slot that already has a taming
        // effect.
        const PackItemPtr& horse = player.heroes.lead().carry.items[5];
        auto& extension = std::get<PetExtensionVo>(horse->extension);
        extension.tameLevel = 10;
        // The level must be set first, since the value is worked out from it.
        extension.tameEffect->value = rules::tamed(rowOf(*horse), extension.tameLevel);
    });
});

}  // namespace

}  // namespace server
