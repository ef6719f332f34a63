#pragma once
#include <string>

#include "modules/fight1/FightFactory.h"

/// The fight that is played without the server, by its number as a text; nothing when there is none.
FightPtr scriptFight(const std::string& id);
