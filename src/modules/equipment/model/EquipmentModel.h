#pragma once
#include <set>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "manager/pack_merge.h"

/// What the equipment screens share besides the packs, which PackageManager holds.
class EquipmentModel : public Singleton<EquipmentModel>, public PlayerState {
public:
    static constexpr Event<> EQUIPMENT_DEBRIS_UPDATE{"EQUIPMENT_DEBRIS_UPDATE"};

    void updataEquipmentVo(int entryId, const protocol::PackItemPtr& item);
    void updataEquipmentDebrisVo(int entryId, const protocol::PackItemPtr& item);

    /// Precious pieces won since the bag was last closed.
    bool isAddEquip(int entryId) const { return added_.contains(entryId); }
    void clearAddEquips() { added_.clear(); }

    /// For equipment and treasures: carried ones first, then by quality, level and item.
    static void sort(PackItems& items);
    /// What a piece gives its wearer, a line for each.
    static std::string getAttributes(const protocol::PackItemVo& item);

    void forget() override { added_.clear(); }

private:
    std::set<int> added_;
};
