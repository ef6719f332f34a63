#pragma once

#include "server/player.h"

namespace server {

/// Makes a new player what one who plays every day is at this level: his heroes on their seats, dressed as well as he can.
void growUp(Player& player, int level);
/// The same for one who uses nothing but what everybody is given.
void growUpOnGifts(Player& player, int level);

}  // namespace server
