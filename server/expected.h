#pragma once

#include <map>
#include <memory>
#include <vector>

#include "server/fight/unit.h"
#include "server/player.h"

namespace server {

/// Makes a new player what one who plays every day is at this level: his heroes on their seats, dressed as well as he can.
void growUp(Player& player, int level);
/// What such a player's power usually is; 0 where only gifts count.
double usualPower(int level);
/// The same for one who uses nothing but what everybody is given, and does what the guide shows him.
void growUpOnGifts(Player& player, int level);

/// The same fighters, so many times as strong.
std::vector<fight::Fighter> times(std::vector<fight::Fighter> fighters, double strength);

/// Such players, in a game of their own: for those who measure how hard and how long fights are.
class ExpectedPlayers {
public:
    ExpectedPlayers();
    ~ExpectedPlayers();
    const std::vector<fight::Fighter>& lineUp(int level, bool onGifts = false) { return at(level, onGifts).lineUp; }
    std::int64_t power(int level) { return at(level, false).power; }

private:
    struct World;
    struct Expected {
        std::vector<fight::Fighter> lineUp;
        std::int64_t power = 0;
    };
    const Expected& at(int level, bool onGifts);

    std::unique_ptr<World> world_;
    std::map<std::pair<int, bool>, Expected> players_;
};

}  // namespace server
