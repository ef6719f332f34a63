#pragma once
#include <optional>
#include <set>

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "manager/pack_merge.h"

/// What the equipment screens share besides the packs, which PackageManager holds.
class EquipmentModel : public Singleton<EquipmentModel>, public PlayerState {
public:
    static constexpr Event<> EQUIPMENT_DEBRIS_UPDATE{"EQUIPMENT_DEBRIS_UPDATE"};

    void updataEquipmentVo(protocol::EntryId entryId, const protocol::PackItemPtr& item);
    void updataEquipmentDebrisVo(protocol::EntryId entryId, const protocol::PackItemPtr& item);

    /// Precious pieces won since the bag was last closed.
    bool isAddEquip(protocol::EntryId entryId) const { return added_.contains(entryId); }
    void clearAddEquips() { added_.clear(); }

    /// The row of the bag whose card is open, from 0.
    void setTableIndex(std::optional<int> row) { tableIndex_ = row; }
    std::optional<int> getTableIndex() const { return tableIndex_; }

    /// The piece with this id of its own, as it is now; nothing when it is gone.
    static protocol::PackItemPtr getEquip(const protocol::Id& ownId);

    /// For equipment and treasures: carried ones first, then by quality, level and item.
    static void sort(PackItems& items);
    /// Fragments that make a piece come first, then by rarity and count.
    static void sortDebris(PackItems& items);

    // A line for each attribute: what a piece gives its wearer, what refining has added, what each level adds.
    static std::string getEquipAtt(const protocol::PackItemVo& item);
    static std::string getEquipRefindAtt(const protocol::PackItemVo& item);
    static std::string getEquipAddAtt(const EquipData& row);
    /// What some pieces of a suit give together, in one line: up to four attributes.
    static std::string getSuitEquipAtt(const std::string& effects);

    /// Who carries a thing; "" for nobody, and for the heroes of others.
    static std::string getEquipHeroName(const protocol::Id& heroId);
    /// The picture of an attribute's name, or nothing.
    static std::string getEquipEffectTypeIcon(int attribute);

    void forget() override
    {
        added_.clear();
        tableIndex_.reset();
    }

private:
    std::set<protocol::EntryId> added_;
    std::optional<int> tableIndex_;
};
