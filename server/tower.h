#pragma once

namespace server {

class Player;

/// The player has met the condition of this floor. True when it was for the first time.
bool passFloor(Player& player, int floor);

}  // namespace server
