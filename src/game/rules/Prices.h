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

constexpr int growthPlanPrice = 1000;
constexpr int otherGoodsPrice = 20;  // on the black market

/// What a member gives to his guild, in gold or silver, and the points that both get for it.
struct Donation {
    int gold, silver, points;
};
constexpr Donation donations[] = {{200, 0, 1500}, {50, 0, 600}, {0, 10'000, 300}};  // by tier, from 1

constexpr int otherPlantsPrice = 10, otherHarvestPrice = 50;  // in the garden

constexpr int trucePrice = 20;

constexpr int sectionResetPrice = 20;
constexpr int eliteFightPrice(int boughtToday) { return 50 * (boughtToday + 1); }
constexpr int sweepPrice = 5;                                               // of each run
constexpr int revivalSilver(int revivals) { return 200 * (revivals + 1); }  // in the fight at hand
constexpr int inspirationPrice = 20, inspirationSilver = 10'000;            // against the boss; for silver it may fail
constexpr int dearerBossRevival = 10;
constexpr int bossRevivalPrice(int revivals) { return dearerBossRevival * (revivals + 1); }  // in his visit

}  // namespace rules
