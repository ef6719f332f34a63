// What things cost where no table tells it: the server takes it, and the client names it before it asks. In gold, unless it says silver.
#pragma once
#include <cstdint>

namespace rules {

constexpr int guildPrice = 500;
constexpr std::int64_t guildSilver = 500'000;  // or this
constexpr int kowtowPrice(int kowtowsToday) { return kowtowsToday > 0 ? 20 + 10 * kowtowsToday : 0; }

/// One recruit, and ten at once.
struct RecruitPrice {
    int one, ten;
};
constexpr RecruitPrice heroPrice{80, 720}, starGeneralPrice{280, 2520};
constexpr int limitedHeroPrice = 280;

constexpr int summonPrice(int summonsToday) { return summonsToday > 0 ? 50 : 25; }  // of a star stone

constexpr int otherPlantsPrice = 10, otherHarvestPrice = 50;  // in the garden

constexpr int trucePrice = 20;  // for four hours without raids

constexpr int sectionResetPrice = 20;
constexpr int eliteFightPrice(int boughtToday) { return 50 * (boughtToday + 1); }
constexpr int sweepPrice = 5;                                                 // of each run
constexpr int revivalSilver(int revivals) { return 200 * (revivals + 1); }    // in the fight at hand
constexpr int bossRevivalPrice(int revivals) { return 10 * (revivals + 1); }  // in his visit

}  // namespace rules
