// Limits and gifts that stand in no table.
#pragma once
#include <cstdint>

namespace rules {

// Texts, in characters
constexpr int longestGuildName = 8, longestNotice = 30;
constexpr int longestNameSought = 12, longestLetter = 50, longestMessage = 50;

// Levels from which something can be done
constexpr int guildLevel = 20, worldChatLevel = 20, manyRaidsLevel = 50;
constexpr int automaticBossVip = 5;

constexpr int mainSlots = 6, firstBackupSlot = 11;  // of the line-up: those who fight, and as many backups
constexpr int carrySlots = 6, stoneSlots = 8;       // of a hero

constexpr int mostSweeps = 5, mostUsedAtOnce = 50;
constexpr int mostHarmony = 141;
constexpr int expeditionStages = 15;
constexpr int duelEnergy = 2;  // for a fight in the arena, and for a raid

constexpr int goldByLevel = 10, energyByLevel = 20;
constexpr int attackByAchievement = 2;             // of the feast
constexpr std::int64_t marketRenewed = 7'200'000;  // the black market, so often

/// Kowtows in the temple, by the VIP level.
int kowtowsADay(int vipLevel);

}  // namespace rules
