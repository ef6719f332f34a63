#pragma once
#include <string>

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "manager/pack_merge.h"
#include "stage/widgets/list_view.h"

/// The treasures: books and mounts. PackageManager holds their pack, and game/rules/Treasures.h says how they grow.
class PetModel : public Singleton<PetModel> {
public:
    // Sent over the app's events: the pack has changed; the treasure that the player has worked on has changed for good.
    static constexpr const char* PET_DATA_UPDATA = "PET_DATA_UPDATA";
    static constexpr const char* PET_INFO_UPDATA = "PET_INFO_UPDATA";

    void updataPetVo(protocol::EntryId entryId, const protocol::PackItemPtr& item);

    /// As it is now. One that the player does not have stays as it was given.
    static protocol::PackItemPtr current(const protocol::PackItemPtr& treasure);
    /// What fits a carry slot, also what heroes carry already, in the order of the pack.
    static PackItems getSelectPet(int carrySlot);
    /// What may be fed to that treasure; what is worth least comes first.
    static PackItems updateMaterialData(const protocol::PackItemVo& treasure);
    /// Nobody's first, then by quality, level and item: the order of the pack the other way round.
    static void sort(PackItems& items);

    /// What a treasure or a star stone gives, a line for each attribute.
    static std::string getPetAddAtt(const protocol::PackItemVo& item);
    /// What its levels unlock, a row for each. The list brings the row to copy.
    static void getLevelAttr(const PetData& row, int level, stage::ListView& list);
};
