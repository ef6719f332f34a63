// The furnace: what it takes apart, whom it brings back to the start, and for how much.
#pragma once
#include "protocol/services/common.h"

namespace rules {

constexpr int mostMelted = 5;  // at once

bool melts(const protocol::PlayerHeroVo& hero);
bool melts(const protocol::PackItemVo& piece);  // equipment or a treasure

/// Heroes who have advanced, and whom nobody needs now.
bool returns(const protocol::PlayerHeroVo& hero);
int priceOfReturn(const protocol::PlayerHeroVo& hero);  // in gold

}  // namespace rules
