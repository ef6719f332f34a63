#pragma once

#include "server/player.h"

namespace server {

/// Where he stands in the arena, counted from 1; who has never been there stands behind the last.
int arenaPlaceOf(const Player& player);

}  // namespace server
