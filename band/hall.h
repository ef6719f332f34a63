// Hall: seats the players, adds the room and brings the whole to its loudness.
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "band/audio.h"
#include "band/figures.h"
#include "band/score.h"

namespace band {

/// Throws std::runtime_error for notes that cannot or should not be played.
Stereo perform(const Score& score, std::uint32_t seed, Playing* playing = nullptr);

/// Whether it holds its notes, as winds and fiddles do: the tune is theirs.
bool sings(const std::string& instrument);

/// Every instrument, with bars that show what it can do.
std::vector<std::pair<std::string, std::string>> phrases();

}  // namespace band
