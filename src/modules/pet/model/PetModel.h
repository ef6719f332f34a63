#pragma once
#include "libs/Singleton.h"
#include "manager/pack_merge.h"

/// The treasures: books and mounts. PackageManager holds their pack.
class PetModel : public Singleton<PetModel> {
public:
    /// Sent over the app's events when the pack has changed.
    static constexpr const char* PET_DATA_UPDATA = "PET_DATA_UPDATA";

    void updataPetVo(int entryId, const protocol::PackItemPtr& item);
};
