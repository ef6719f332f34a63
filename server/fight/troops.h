#pragma once

#include "server/fight/unit.h"

namespace fight {

/// By how much level and advance multiply what a hero is born with.
double growth(int level, int advanceLevel = 0);
void addInborn(const HeroData& hero, double growth, server::Attributes& sum);

/// Who stands in a place, wave by wave. The difficulty counts from 1.
std::vector<std::vector<Fighter>> troopsOf(const MonsterData& row, int difficulty = 1);

}  // namespace fight
