// What strengthening a piece of equipment costs, and how far it goes.
#pragma once
#include <cstdint>

#include "game/data/DataCache.h"

namespace rules {

/// In silver, for the next step of a piece that is at this level.
std::int64_t strengthenPrice(const EquipData& piece, int level);
constexpr int highestStrengthen(int playerLevel) { return playerLevel * 2; }

}  // namespace rules
