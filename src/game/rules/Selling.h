// What can be sold, and for how much silver.
#pragma once
#include "protocol/services/common.h"

namespace rules {

/// Nobody needs him: he is in no line-up, was never advanced and is not precious.
bool sellable(const protocol::PlayerHeroVo& hero);
/// Equipment that nobody wears and that is not precious; props that have a price. Nothing else.
bool sellable(const protocol::PackItemVo& item);

std::int64_t sellPrice(const protocol::PlayerHeroVo& hero);
std::int64_t sellPrice(const protocol::PackItemVo& item);  // of a stack: the whole of it

}  // namespace rules
