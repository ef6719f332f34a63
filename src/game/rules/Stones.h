// How star stones grow, for both ends: the client shows it before the player feeds one.
#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/common.h"

namespace rules::stones {

/// Stones that are only fed to others, and that no hero wears.
bool isFood(const ItemData& kind);

/// Experience from this level to the next one.
std::int64_t toNextLevel(const protocol::PackItemVo& stone);
/// What another stone learns from this one: what its kind brings, and all that it has learnt itself.
std::int64_t worth(const protocol::PackItemVo& stone);

struct Growth {
    int levels = 0;
    std::int64_t exp = 0;  // within the level that it reaches
};
Growth growth(const protocol::PackItemVo& stone, std::int64_t food);

}  // namespace rules::stones
