// Limits and gifts that stand in no table.
#pragma once
#include <array>
#include <cstdint>

namespace rules {

// Texts, in characters
constexpr int longestGuildName = 8, longestNotice = 30;
constexpr int longestNameSought = 12, longestLetter = 50, longestMessage = 50;

// Levels from which something can be done
constexpr int guildLevel = 20, worldChatLevel = 20, manyRaidsLevel = 50, expeditionHeroLevel = 40;
constexpr int automaticBossVip = 5, moreExpeditionsVip = 6, richerExpeditionVip = 8;

constexpr int mainSlots = 6, firstBackupSlot = 11;  // of the line-up: those who fight, and as many backups
constexpr int carrySlots = 6, stoneSlots = 8;       // of a hero

constexpr int secondsBetweenCalls = 60;  // for new friends
constexpr int mostFriends = 100;
constexpr int dearestMaterial = 3;  // the rarity of heroes who may be used up, but for those who are made for it
constexpr int mostSweeps = 5, mostUsedAtOnce = 50;
constexpr int mostHarmony = 141;
constexpr int expeditionStages = 15;
constexpr int duelEnergy = 2;  // for a fight in the arena, and for a raid

constexpr int truceHours = 4, safeUntil = 10;  // without raids; from midnight on all players are left alone
constexpr int hoursOutsideGuilds = 24;         // after one has left a guild

constexpr int mealStamina = 50;
constexpr int lunchHour = 12, dinnerHour = 18, mealHours = 2;
constexpr int goldByLevel = 10, energyByLevel = 20;
constexpr int attackByAchievement = 2;             // of the feast
constexpr std::int64_t marketRenewed = 7'200'000;  // the black market, so often

// Of who draws heroes while the limited ones are there
constexpr int pointsForDraw = 10, pointsForFreeDraw = 150, pointsForPresent = 60;
struct DrawPresent {
    int generals, silver, pills;
};
constexpr DrawPresent drawPresent{10, 200'000, 500};
constexpr std::array<int, 4> prizeRanks{1, 3, 20, 50};  // the last one of each prize

/// What the higher difficulties of a section bring, compared with the first one.
constexpr std::int64_t onDifficulty(int difficulty, std::int64_t reward) { return difficulty > 1 ? reward * 3 / 2 : reward; }

/// Kowtows in the temple, by the VIP level.
int kowtowsADay(int vipLevel);

}  // namespace rules
