// Items that the code knows by name.
#pragma once
#include <array>

namespace rules {

constexpr int silver = 1, gold = 2, spirit = 3, jade = 4, prestige = 5, star = 6, expeditionCard = 10;  // currencies as items
constexpr int staminaPill = 1001, energyPill = 1002;
constexpr int truceSign = 1014;     // hung out for four hours without raids
constexpr int recruitToken = 1004;  // for a brave man
constexpr int tamingHerb = 1016;
constexpr int searchToken = 1005;  // for other goods on the black market
constexpr int summonToken = 1018;  // for a star stone
constexpr int plantToken = 1097;   // for other plants in the garden
constexpr int sweepTicket = 1099, sectionToken = 1215;

/// What a prop does when it is used: `logicId` of its row.
enum class Use { everyEntry = 2, oneEntry = 3, oneEntryWithKey = 4, stamina = 5, energy = 6, truce = 7 };

/// A chest and the key that opens it.
struct Box {
    int chest, key;
};
constexpr std::array<Box, 3> boxes{{{1008, 1009}, {1010, 1011}, {1012, 1013}}};  // gold, silver, copper

}  // namespace rules
