#pragma once
#include <functional>
#include <vector>

#include "protocol/services/common.h"
#include "scenes/View.h"

/// Where the player ticks the heroes that are fed to another one: a panel of the window that levels him.
class HeroSelectListView : ViewPart {
public:
    using Heroes = std::vector<protocol::PlayerHeroPtr>;
    /// Who can be fed to that hero, the least first.
    static Heroes eligible(const protocol::Id& pupil);

    /// `selected` hears of the choice whenever the list closes, also when nothing has changed.
    HeroSelectListView(stage::Widget& panel, int max, protocol::Id except, std::function<void(const Heroes&)> selected);

    void openList();
    void close();  // with what was chosen before
    /// Chooses those who are worth least, and no more than the hero can learn at the player's level.
    Heroes autoSelect();
    /// Closes with nobody chosen.
    void reset();

private:
    using Ids = std::vector<protocol::Id>;
    void showCell(stage::Widget& cell, const protocol::PlayerHeroPtr& hero);
    void tick(stage::CheckBox& box, const protocol::Id& heroId);
    void setSelectNum();

    const int max_;
    const protocol::Id except_;
    const std::function<void(const Heroes&)> selected_;
    Ids chosen_, ticked_;  // for good, and in the open list
};
