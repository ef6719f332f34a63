#pragma once

#include "server/player.h"

namespace server {

/// Where he stands in the arena, counted from 1; who has never been there stands behind the last.
int arenaPlaceOf(const Player& player);
/// The rival takes the place that the player can challenge next.
void standAbove(Player& player, Player& rival);

}  // namespace server
