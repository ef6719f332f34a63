// Books and mounts: what they learn from one another, and what taming them takes.
#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/common.h"

namespace rules {

constexpr int mostMaterials = 6;
constexpr int silverForExp = 10;

/// From the level before to this one.
std::int64_t expOfLevel(int rarity, int level);
/// What others have taught it so far.
std::int64_t learnt(const protocol::PackItemVo& treasure);
/// What it teaches the one that it is fed to.
std::int64_t worth(const protocol::PackItemVo& treasure);

struct Progress {
    int level = 0;
    std::int64_t exp = 0;  // within the level
};
/// Where that much more experience takes it. There is no highest level.
Progress progress(const protocol::PackItemVo& treasure, std::int64_t gained);

/// Whether it may be fed to one of that kind, another one than itself.
bool feeds(const protocol::PackItemVo& material, int kind);

/// What each of the ten steps takes and adds. Null before the first one, after the last one, and for treasures that can't be tamed.
const PetTameData* tameStep(const ItemData& treasure, int step);
/// What the steps up to this one have added.
double tamed(const ItemData& treasure, int step);

}  // namespace rules
