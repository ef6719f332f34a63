#pragma once

#include "server/fight/unit.h"

namespace fight {

/// What a hero is by himself.
void addInborn(const HeroData& hero, int level, int advanceLevel, server::Attributes& sum);

/// Who stands in a place, wave by wave. The difficulty counts from 1.
std::vector<std::vector<Fighter>> troopsOf(const MonsterData& row, int difficulty = 1);

}  // namespace fight
