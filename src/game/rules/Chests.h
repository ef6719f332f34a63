// What may be in a chest, for both ends.
#pragma once
#include "game/data/DataCache.h"
#include "protocol/services/common.h"

namespace rules {

struct ChestEntry {
    protocol::DropItemVo item;
    int weight = 1;
};
/// "1001;5,1002;10;3": items, their counts and, where one is drawn, their weights.
std::vector<ChestEntry> chestEntries(const ItemData& chest);

}  // namespace rules
