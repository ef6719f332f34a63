#pragma once

#include <cstdint>

namespace protocol::amf3 {

enum class Marker : std::uint8_t {
    undefined = 0,
    null = 1,
    no = 2,
    yes = 3,
    integer = 4,
    real = 5,
    text = 6,
    date = 8,
    array = 9,
    object = 10,
};

constexpr std::int64_t smallestInteger = -(1 << 28);
constexpr std::int64_t largestInteger = (1 << 28) - 1;

}  // namespace protocol::amf3
