#pragma once
#include <cstdint>
#include <string>

struct NumberUtils {
    /// Cut after so many decimals, never rounded.
    static double toFixed(double number, int decimals);
    /// For the place that an icon has: "99999", "123万", "45亿". Cut, too.
    static std::string toShort(std::int64_t number);
};
