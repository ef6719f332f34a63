// The territory's times and prices.
#pragma once
#include <cstdint>

namespace rules {

constexpr int goldBag = 1216, silverBag = 1217;  // specialties that take days

/// In silver, to raise a city from that level.
std::int64_t upgradePrice(int level);

/// How long a city makes a specialty of that kind, in ms.
std::int64_t productionTime(int kind);
/// In gold, to have it so much earlier. Ordinary ones get dearer during the day.
int exactionPrice(int kind, std::int64_t left, int exactionsToday);

constexpr std::int64_t hammerTime = 300'000;  // that a hammer saves, and after which the next one comes
constexpr int hammersInPurchase = 10;
int hammerPrice(int purchasesToday);
/// Up to which they come by themselves.
constexpr int hammerLimit(int vipLevel) { return vipLevel > 0 ? 20 : 10; }

/// The highest level of a city.
constexpr int highestSite(int playerLevel) { return 2 * playerLevel; }
constexpr int firstSpecialtyLevel = 5;

}  // namespace rules
