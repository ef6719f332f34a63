#pragma once

#include "server/game.h"

namespace server {

constexpr const char* readyMadePlayers[] = {"new", "middle", "rich"};

/// Gives the account a role on the first server like one of the ready-made players. Throws std::invalid_argument for others.
void makeReadyMade(Game& game, const std::string& account, const std::string& likeness);

/// They are made anew at each start, so that they show what has been added to the game.
void forgetReadyMade(Store& store, Accounts& accounts);

/// What a role has that was just made: past the first story fight.
void fitOut(Player& player);

}  // namespace server
