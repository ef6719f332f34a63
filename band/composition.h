// Composition: what a score does with its tune, as far as counting tells.
#pragma once
#include <string>
#include <vector>

#include "band/score.h"

namespace band {

struct Composition {
    double doubled = 0;   // share of the ruan's strokes on the very note of the tune, in whatever octave
    double patterns = 0;  // share of the pipa's beats that go by one of its two favourite patterns
    double tremolo = 0;   // share of the pipa's beats that tremble
    std::string form{};   // a letter for each section, as it is played: ABAC

    struct Tune {
        std::vector<std::string> notes, players;  // home first: D F G A C
    };
    Tune theme{}, best{};  // best: that of the great moment
    /// Whether the great moment has a note that the theme does not know.
    bool turns() const;
};
Composition study(const Score& score);

/// Fights that are built alike, or played alike on the same notes. One line for each pair.
std::vector<std::string> ofOneMould(const std::vector<std::pair<std::string, Composition>>& fights);

}  // namespace band
