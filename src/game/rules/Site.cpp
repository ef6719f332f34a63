#include "game/rules/Site.h"

#include <algorithm>
#include <cmath>

namespace rules {

namespace {
constexpr std::int64_t hour = 3'600'000;
constexpr int leastExaction = 10;
}  // namespace

std::int64_t upgradePrice(int level)
{
    const double factor = level <= 16 ? 0.1 : level <= 100 ? 1 : 1.5;
    return std::int64_t(std::floor((level * level + 5 * level + 9) * 7 * 2.5 * factor));
}

std::int64_t productionTime(int kind)
{
    if (kind <= 0) return 0;
    return kind == goldBag ? 7 * 24 * hour : kind == silverBag ? 3 * 24 * hour : 8 * hour;
}

int exactionPrice(int kind, std::int64_t left, int exactionsToday)
{
    const std::int64_t whole = productionTime(kind);
    const int price = kind == goldBag ? 500 : kind == silverBag ? 200 : 50 * (exactionsToday + 1);
    return whole ? std::max(leastExaction, int(std::ceil(price * (double(left) / double(whole))))) : leastExaction;
}

int hammerPrice(int purchasesToday) { return std::min(200, 10 * (purchasesToday + 1)); }

}  // namespace rules
