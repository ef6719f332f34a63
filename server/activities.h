#pragma once

#include <optional>

#include "server/game.h"

namespace server {

/// What the town offers for some days, by the rows of ActiviteData.
enum class Activity {
    limitHero = 1,
    doubleDungeons,
    doubleArena,
    accumulate,
    consumption,
    cornucopia,
    valentine,
    newYear,
    allDungeons,
    onceRecharge,
    accumulateLogin,
};

struct Run {
    std::int64_t begins = 0, ends = 0;
};
/// The run that goes on now; nothing between two.
std::optional<Run> runOf(Game& game, Activity activity);
/// The same. Refuses when there is none.
Run requireRun(const Player& player, Activity activity);
/// As the pages show a moment.
std::string dateText(std::int64_t moment);

/// Begins or ends one before its time.
void switchActivity(Game& game, Activity activity, bool on);

/// The player is about to be credited so much gold, without what comes on top.
void recharged(Player& player, int gold);
/// For each daily task that he finishes.
void taskFinished(Player& player);

/// The prizes of the draw, at its end.
void awardDraws(Player& player);

}  // namespace server
