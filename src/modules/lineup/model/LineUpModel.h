#pragma once
#include <algorithm>
#include <deque>
#include <map>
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
    void close();
    bool ifPlayerData() const { return !other_; }

    /// Also asks the server whether that hero could carry something better.
    void changeSeleted(int place);
    int getSelectedIndex() const { return std::max(1, selected_); }
    protocol::PlayerHeroPtr getSelectedVo() const { return getPlayerHeroVoByLineNum(getSelectedIndex()); }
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

    /// Asks the server whether the player's heroes could carry something better.
    void checkAll();
    void updateCarryStatus(const protocol::CarryRedPointNotify& notice);
    /// For a carry slot, from 1, the own id of a better item for the selected hero, or "". While no window is open nobody is selected.
    protocol::Id getSuitableEquip(int carrySlot) const;
    bool couldCarryBetter(int place) const;
    /// Whether a place of the player's own line-up has a dot: somebody could stand there, or whoever does could carry something better.
    bool anyDot() const;

    void forget() override;

private:
    using Heroes = std::vector<protocol::PlayerHeroPtr>;
    const Heroes& heroes() const;
    void check(int place);

    protocol::Shared<const protocol::ShowPlayerVo> other_;
    int selected_ = 0;  // from 1
    bool starStones_ = false;
    std::map<int, std::vector<protocol::Id>> suitableEquips_;  // by place
    std::deque<int> asked_;                                    // places whose notice has not come: it does not say for whom it is
};
