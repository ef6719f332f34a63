// What heroes learn. Client and server count alike.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

struct HeroExp {
    /// What a hero of that level has learnt in all. It does not add up with `toNextLevel`.
    static std::int64_t ofLevel(int rarity, int level, int quality)
    {
        if (quality == 1) return rarity * 100 + level * 10;
        constexpr double factors[] = {0, 0, 0.125, 0.25, 0.5, 1};
        const double factor = factors[std::clamp(rarity, 0, 5)];
        double total = rarity * 100;
        for (double i = 1; i < level; ++i) total = std::floor(total + (12 * i * i + 5 * i + 63) * factor);
        return std::int64_t(total);
    }

    static std::int64_t toNextLevel(int rarity, int level, int quality)
    {
        if (quality == 1) return 10;
        const std::int64_t whole = (12LL * level + 5) * level + 63;
        const int part = rarity == 2 ? 8 : rarity == 3 ? 4 : rarity == 4 ? 2 : 1;
        return (whole + part - 1) / part;
    }

    /// What he can still learn without rising above that level.
    static std::int64_t upTo(int highest, int rarity, int level, int quality, std::int64_t exp)
    {
        std::int64_t sum = -exp - 1;
        for (; level <= highest; ++level) sum += toNextLevel(rarity, level, quality);
        return sum;
    }
};
