// What both ends go by: the server decides with it, and the client shows it before it asks.
#pragma once
#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "game/data/DataCache.h"
#include "protocol/services/common.h"

namespace rules {

/// A row of GameConstData by its key; an empty one when there is none.
const GameConstData& constant(std::string_view key);
/// The numbers of a text such as "1;1|2;5": one list for each part. What is no number is left out.
std::vector<std::vector<int>> numbersIn(std::string_view text, char betweenParts, char betweenNumbers);
/// The player's level from which each place can be taken, for a setting such as GameConstData_KEY_FORMATION_OPEN_LEVEL.
std::map<int, int> openLevels(std::string_view key);

/// What the next expansion of a pack gives and costs. Without slots the pack does not grow.
struct Expansion {
    int slots = 0;
    int gold = 0;
    int limit = 150;  // no pack grows beyond it
};
Expansion expansion(int packType, int timesBefore);

/// "1001;5,1002;10": items and their counts. Parts that are neither are left out.
std::vector<protocol::DropItemVo> itemsIn(std::string_view text);
std::vector<protocol::DropItemVo> giftContents(const ItemData& giftBag);
std::vector<protocol::DropItemVo> giftContents(int giftBagId);

/// In gold; each piece of the day costs more than the one before, up to a limit.
std::int64_t price(const ShopPropsData& goods, int count, int boughtToday);
/// So many a day at a VIP level; 0 for no limit.
int dailyLimit(const ShopPropsData& goods, int vipLevel);

/// More experience raises the level, as far as the table goes.
void gainExp(int& level, std::int64_t& exp, std::int64_t gained);

}  // namespace rules
