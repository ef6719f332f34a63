#pragma once
#include <string>
#include <unordered_set>
#include <vector>

#include "game/data/DataCache.h"
#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "manager/pack_merge.h"

/// What the windows of the star stones share: which stone is being fed, and with which others.
class StarStoneModel : public Singleton<StarStoneModel>, public PlayerState {
public:
    /// What the chosen stones would bring.
    struct Preview {
        std::int64_t addExp = 0;
        int level = 0;  // how many more
    };
    static constexpr Event<const Preview&> UPDATE_PRE_UPGRADE{"UPDATE_PRE_UPGRADE"};
    static constexpr Event<> updateStarStoneList{"updateStarStoneList"};  // stones have changed

    /// In the order of the lists. None before the pack has come.
    static PackItems stones();
    static bool packFull();
    /// The kinds that a type of the horoscope can bring, the best first.
    static std::vector<const ItemData*> getStarStoneData(int type);
    /// What a hero's place can take: free stones first. Not what this hero wears already.
    static PackItems getEquipMaterilVo(const protocol::Id& playerHeroId);

    /// Without a stone nothing is being fed any more.
    void setCurrenUpgradeStarStone(const protocol::PackItemPtr& stone);
    /// What can be fed to it, the least first.
    PackItems getUpgradeMaterilVo() const;

    void choose(protocol::EntryId entryId, bool chosen);
    /// All that can be fed of these rarities, in place of what was chosen before.
    void autoSelect(const std::vector<int>& rarities);
    void clearUpgradeMaterilId();
    bool chosen(protocol::EntryId entryId) const { return set_.contains(entryId); }
    const std::vector<protocol::EntryId>& getUpgradeMaterilIds() const { return chosen_; }

    void forget() override { setCurrenUpgradeStarStone(nullptr); }

private:
    void preview();

    protocol::PackItemPtr fed_;
    std::vector<protocol::EntryId> chosen_;  // entries of the pack, in the order chosen
    std::unordered_set<protocol::EntryId> set_;
    std::int64_t food_ = 0;
};
