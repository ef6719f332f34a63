// The trial tower, as both ends know it.
#pragma once
#include <cstdint>
#include <vector>

#include "protocol/services/common.h"

namespace rules::tower {

constexpr int mostAttempts = 20;
constexpr std::int64_t period = 120'000;  // ms: in it an attempt comes back, or a sweep climbs a floor

constexpr bool hasChest(int floor) { return floor % 5 == 0; }
/// What a floor gives besides silver and spirit: what its chest holds or, without one, something for the first pass.
std::vector<protocol::DropItemVo> prize(int floor, bool firstPass);

}  // namespace rules::tower
