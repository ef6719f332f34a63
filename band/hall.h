// Hall: seats the players, adds the room and brings the whole to its loudness.
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "band/audio.h"
#include "band/score.h"

namespace band {

/// Throws std::runtime_error for notes that cannot or should not be played. `drowned`: of the small drum or the wood block, whose share is worse; see
/// figures.h.
Stereo perform(const Score& score, std::uint32_t seed, double* drowned = nullptr);

/// Every instrument, with bars that show what it can do.
std::vector<std::pair<std::string, std::string>> phrases();

}  // namespace band
