// Hall: seats the players, adds the room and brings the whole to its loudness.
#pragma once
#include "band/audio.h"
#include "band/score.h"

namespace band {

/// Throws std::runtime_error for notes that cannot or should not be played. `drownedDrum`: see figures.h.
Stereo perform(const Score& score, std::uint32_t seed, double* drownedDrum = nullptr);

}  // namespace band
