#include "utils/NumberUtils.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <string>

double NumberUtils::toFixed(double number, int decimals)
{
    std::array<char, 400> digits;  // the shortest text that means the number, so that 0.29 stays 0.29
    const auto end = std::to_chars(digits.data(), digits.data() + digits.size(), number, std::chars_format::fixed).ptr;
    const std::string text(digits.data(), end);
    const std::size_t point = text.find('.');
    return point == std::string::npos ? number : std::stod(text.substr(0, point + 1 + std::size_t(std::max(0, decimals))));
}
