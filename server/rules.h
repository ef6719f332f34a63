#pragma once

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "protocol/services/common.h"

namespace server {

/// A row of GameConstData by its key; an empty one when there is none.
const GameConstData& constant(std::string_view key);

/// The numbers of a text such as "1;1|2;5": one list for each part. Parts without a number are left out.
std::vector<std::vector<int>> numbersIn(std::string_view text, char betweenParts, char betweenNumbers);

/// What a gift bag holds.
std::vector<protocol::DropItemVo> giftContents(int giftBagId);

/// What one more expansion of a pack gives and costs.
struct Expansion {
    int slots = 0;
    int gold = 0;
    int limit = 0;  // no pack grows beyond it
};
Expansion expansion(int packType, int timesBefore);

/// The day of the calendar, counted in local time.
std::int64_t localDay(std::int64_t milliseconds);
int localHour(std::int64_t milliseconds);

}  // namespace server
