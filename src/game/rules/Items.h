// Items that the code knows by name.
#pragma once
#include <array>

namespace rules {

constexpr int staminaPill = 1001, energyPill = 1002;
constexpr int recruitToken = 1004;  // for a brave man
constexpr int tamingHerb = 1016;

/// A chest and the key that opens it.
struct Box {
    int chest, key;
};
constexpr std::array<Box, 3> boxes{{{1008, 1009}, {1010, 1011}, {1012, 1013}}};  // gold, silver, copper

}  // namespace rules
