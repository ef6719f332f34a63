// What both screens after an arena fight or a raid say of the two sides, and how they lead back.
#pragma once
#include "publicUi/fightResultView/FightResultViews.h"

/// The two kinds of result by what they have in common.
struct DuelSides {
    std::string name, rivalName;
    std::int64_t power = 0, rivalPower = 0;
    std::int64_t silver = 0, exp = 0;
    int energy = 0;
    int playerLevel = 0;
    std::int64_t playerExp = 0;
    protocol::Id rivalId;
    bool robot = false;  // nobody's line-up
};
DuelSides sidesOf(const DuelResult& result);

/// To the arena, or to the raids: there with the targets again, if that is asked for.
void openDuels(const DuelResult& result, bool targetsAgain);
