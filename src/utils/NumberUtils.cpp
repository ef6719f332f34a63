#include "utils/NumberUtils.h"

#include <algorithm>
#include <cmath>
#include <limits>

double NumberUtils::toFixed(double number, int decimals)
{
    const double unit = std::pow(10, std::max(0, decimals));
    const double units = number * unit;
    const double nearest = std::round(units);
    const bool whole =
        std::abs(units - nearest) <= 4 * std::numeric_limits<double>::epsilon() * std::abs(units);  // 0.29 * 100 is a little less than 29
    return (whole ? nearest : std::trunc(units)) / unit;
}
