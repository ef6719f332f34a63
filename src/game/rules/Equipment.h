// What strengthening a piece of equipment costs, and how far it goes.
#pragma once
#include <cstdint>

#include "game/data/DataCache.h"

namespace rules {

/// In silver, for the next step of a piece that is at this level.
std::int64_t strengthenPrice(const EquipData& piece, int level);
/// For all steps up to another level, at most: a critical one leaves levels out.
std::int64_t strengthenPrice(const EquipData& piece, int level, int to);
constexpr int highestStrengthen(int playerLevel) { return playerLevel * 2; }

}  // namespace rules
