#pragma once

namespace server {

/// What players do and others count: the daily tasks by their row of DailyTaskData.
enum class Task {
    feedHero = 1,
    climbTower,
    giveEnergy,
    refineEquip,
    huntStone,
    plant,
    winActivityFight,
    challengeArena,
    raid,
    winSection,
    winEliteSection,
    attackBoss,
};

}  // namespace server
