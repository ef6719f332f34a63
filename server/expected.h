#pragma once

#include <map>
#include <memory>
#include <vector>

#include "server/fight/unit.h"
#include "server/player.h"

namespace server {

/// Makes a new player what one who plays every day is at this level: his heroes on their seats, dressed as well as he can.
void growUp(Player& player, int level);
/// The same for one who uses nothing but what everybody is given.
void growUpOnGifts(Player& player, int level);

/// Such players, in a game of their own: for those who measure how hard and how long fights are.
class ExpectedPlayers {
public:
    ExpectedPlayers();
    ~ExpectedPlayers();
    const std::vector<fight::Fighter>& lineUp(int level, bool onGifts = false);

private:
    struct World;
    std::unique_ptr<World> world_;
    std::map<std::pair<int, bool>, std::vector<fight::Fighter>> lineUps_;
};

}  // namespace server
