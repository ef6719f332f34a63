#pragma once

#include "server/fight/unit.h"
#include "server/player.h"

namespace server {

// What the arena and the raids have in common: the energy, the pay and the chests.

/// So many of those wished as the player has energy for; refuses when it is none. They are paid.
int payDuels(Player& player, int wished = 1);

struct DuelPay {
    std::int64_t silver = 0, exp = 0;
};
/// At the player's level.
DuelPay payFor(const Player& player, bool won);
/// Gives silver and experience.
void give(Player& player, const DuelPay& pay);

/// Three chests. The player gets one of them; none holds what he has no room for.
struct DuelChests {
    std::vector<protocol::DropItemVo> items;
    int won = 0;

    const protocol::DropItemVo& prize() const { return items[std::size_t(won)]; }
};
enum class DuelPlace { arena, raid };
DuelChests drawChests(Player& player, DuelPlace place);
/// The same for so many victories: what he got, each item in one heap.
std::vector<protocol::DropItemVo> drawPrizes(Player& player, DuelPlace place, int victories);

/// They fight with that part of their attack and life.
void weaken(std::vector<fight::Fighter>& fighters, double part);
/// Whoever defends his place in the arena against somebody so many steps below. The server's own people hold back against a weaker
/// player, the less the more steps there are; with less than their usual strength still more.
std::vector<fight::Fighter> defenders(Player& player, const Player& rival, int steps, double strength = 1);

}  // namespace server
