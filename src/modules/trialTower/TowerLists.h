#pragma once
#include "protocol/services/trial.h"
#include "scenes/View.h"

/// What the tower's window can show above itself: the chests of all floors, and who has climbed highest.
class TowerLists : ViewPart {
public:
    explicit TowerLists(stage::Widget& window);
    void showChests();
    void showRanks();

private:
    void addRank(const protocol::TrialRankVo& rank);

    stage::ListView &chests_, &ranks_;
};
