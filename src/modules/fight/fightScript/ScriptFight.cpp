#include "modules/fight/fightScript/ScriptFight.h"

FightPtr scriptFight(const std::string&) { return nullptr; }
