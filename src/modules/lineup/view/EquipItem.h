#pragma once
#include <functional>

#include "protocol/services/common.h"
#include "scenes/View.h"

/// One of the six things that a hero carries. A tap opens its card; an empty place leads to something that fits, or to where that is found.
class EquipItem : ViewPart {
public:
    /// `refused` is told when the server does not let the hero carry what the player has chosen.
    EquipItem(stage::Widget& slot, int carrySlot, std::function<void()> refused);

    /// Without a hero nobody carries anything here.
    void setData(const protocol::PackItemPtr& item, const protocol::Id& playerHeroId);
    void setPoint(bool shown) { setVisibleOf("ic_tishi", shown); }

private:
    bool treasure() const;
    void showName(const protocol::PackItemPtr& item);
    void click();
    void showCard();
    void select();
    void equip(const protocol::PackItemPtr& item);
    int place() const;  // of the hero in the line-up

    const int carrySlot_;
    const std::function<void()> refused_;
    protocol::PackItemPtr item_;
    protocol::Id playerHeroId_;
};
