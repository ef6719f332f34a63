#pragma once
#include <memory>
#include <vector>

#include "libs/Singleton.h"
#include "manager/PlayerState.h"
#include "protocol/services/common.h"

namespace protocol {
struct CarryRedPointNotify;
}

/// What the line-up window shows: the player's own line-up or somebody else's, and which place of it is selected.
class LineUpModel : public Singleton<LineUpModel>, public PlayerState {
public:
    static constexpr Event<> EQUIP_POINT_UPDATE{"EQUIP_POINT_UPDATE"};
    static constexpr Event<int> HERO_SELECTED_CHANGE{"HERO_SELECTED_CHANGE"};

    /// For one opening of the window; without another player it is the player's own.
    void setData(protocol::Shared<const protocol::ShowPlayerVo> other);
    bool ifPlayerData() const { return !other_; }

    /// Also asks the server whether that hero could carry something better.
    void changeSeleted(int place);
    int getSelectedIndex() const { return selected_; }
    protocol::PlayerHeroPtr getSelectedVo() const { return getPlayerHeroVoByLineNum(selected_); }
    /// By its place in the line-up, also of a backup. Nothing when nobody stands there.
    protocol::PlayerHeroPtr getPlayerHeroVoByLineNum(int place) const;
    /// How many places can be stepped through.
    int getOpenCount() const;
    /// Whether the selected place, which is empty, can be filled by itself. Not one that was left free before later heroes.
    bool ifSelectedOpen() const;

    /// Whether the window shows the heroes' star stones, in place of what else they carry.
    void setStarStones(bool shown) { starStones_ = shown; }
    bool starStones() const { return starStones_; }

    int level() const;
    int vipLevel() const;
    std::int64_t power() const;

    void updateCarryStatus(const protocol::CarryRedPointNotify& notice);
    /// By carry slot the own id of a better item for the selected hero, or "".
    const std::vector<protocol::Id>& getSuitableEquips() const { return suitableEquips_; }
    /// The same for one slot, from 1.
    protocol::Id getSuitableEquip(int carrySlot) const;

    void forget() override;

private:
    using Heroes = std::vector<protocol::PlayerHeroPtr>;
    const Heroes& heroes() const;

    protocol::Shared<const protocol::ShowPlayerVo> other_;
    int selected_ = 1;
    bool starStones_ = false;
    std::vector<protocol::Id> suitableEquips_;
};
