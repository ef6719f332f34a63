// Hall: seats the players, adds the room and brings the whole to its loudness.
#pragma once
#include "band/audio.h"
#include "band/score.h"

namespace band {

Stereo perform(const Score& score,
    std::uint32_t seed);  // throws std::runtime_error for notes that cannot or should not be played

}  // namespace band
