/*
 * Opens the treasure and furnace windows in states chosen from the player's own bag or from the
 * data tables. Small helpers find a treasure by its taming step or its place in the list, and the
 * table at the end names each window and variant with the function that opens it. The bag is
 * searched when a sample is opened, not when the table is built.
 */
#include <algorithm>

#include "game/data/ItemData.h"
#include "modules/decompose/DecomposeModule.h"
#include "modules/decompose/DecomposeTipsWindow.h"
#include "modules/pet/PetModule.h"
#include "modules/pet/model/PetModel.h"
#include "protocol/services/item.h"
#include "publicUi/PackVo.h"
#include "samples.h"
#include "scenes/SceneManager.h"

namespace {

using Whose = HeroLineUpMainView::DATA_TYPE;
using protocol::PackItemPtr;

// The kinds that getSelectPet is asked for.
constexpr int book = 5, mount = 6;

/// One that has been tamed to that step.
PackItemPtr tamed(int step)
{
    // Books and mounts are joined into one list, so either kind may supply the match.
    PackItems all = PetModel::getSelectPet(book);
    std::ranges::move(PetModel::getSelectPet(mount), std::back_inserter(all));
    return owned(all, [step](const PackItemPtr& treasure) {
        // An item whose extension is of another type gives null here and is passed over. The
        // taming effect must be there too, so step 0 does not match a treasure without one.
        const auto* own = std::get_if<protocol::PetExtensionVo>(&treasure->extension);
        return own && own->tameEffect && own->tameLevel == step;
    });
}

/// The first is carried; the last has neither attributes nor anything that levels unlock.
PackItemPtr ridden(bool last = false)
{
    const PackItems all = PetModel::getSelectPet(mount);
    // An empty bag hands null to owned instead of reading the front of an empty list.
    return owned(all.empty() ? nullptr : last ? all.back() : all.front());
}

void openCarried()
{
    // The pair of callbacks is what sets this sample apart from the plain one, which passes none.
    PetModule::openPetInfoView(ridden(), Whose::myPlayer, {[](View&) {}, [] {}});
}
void openPlain() { PetModule::openPetInfoView(ridden(true), Whose::myPlayer); }
void openForeign() { PetModule::openPetInfoView(PackVo::createPetPackItemVo(longestItem("PetData")), Whose::otherPlayer); }

/// Before so many pieces are melted down, those with the longest names first.
void warn(std::size_t count)
{
    std::vector<const ItemData*> pieces;
    for (const ItemData& item : DataCache::getDataList<ItemData>())
        if (item.kind() == "EquipData" && item.rarity() == 4) pieces.push_back(&item);
    // Stable, so names of equal length stay in the order of the data and the same pieces come up
    // each time.
    std::ranges::stable_sort(pieces, std::greater(), [](const ItemData* piece) { return piece->name().size(); });
    // Needs at least count matching pieces, since a shorter list would be filled up with null
    // pointers.
    pieces.resize(count);
    SceneManager::addUI(std::make_shared<DecomposeTipsWindow>(DecomposeModel::VIEW_TYPE_SELECT_EQUIP, pieces, [] {}));
}

const Samples treasures([] {
    return std::vector<Sample>{
        {"PetView", "props", [] { PetModule::openPetView(PetModule::Page::Props); }},
        {"PetView", "treasures", [] { PetModule::openPetView(PetModule::Page::Treasures); }},
        {"PetView", "picker", [] { PetModule::openPetSelectView(mount, [](const PackItemPtr&) {}); }},
        {"PetInfoView", "own", [] { PetModule::openPetInfoView(tamed(10), Whose::myPlayer); }},
        {"PetInfoView", "carried", openCarried},
        {"PetInfoView", "foreign", openForeign},
        {"PetInfoView", "plain", openPlain},
        {"PetStrengthenView", "most", [] { PetModule::openPetStrengthenView(ridden()); }},
        {"PetStrengthenView", "least", [] { PetModule::openPetStrengthenView(ridden(true)); }},
        {"TreasureStrengthenView", "first", [] { PetModule::openTreasureStrengthenView(tamed(0)); }},
        {"TreasureStrengthenView", "last", [] { PetModule::openTreasureStrengthenView(tamed(10)); }},
        {"DecomposeView", "", DecomposeModule::openDecompose},
        {"DecomposeTipsWindow", "one", [] { warn(1); }},
        {"DecomposeTipsWindow", "long", [] { warn(5); }},
    };
});

}  // namespace
