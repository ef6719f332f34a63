#pragma once
#include <functional>

#include "game/data/DataCache.h"

/// How many of a thing to buy for gold, or to take for prestige in the arena. The caller sends the request.
struct BuyAndExchangeWindow {
    static void showView(const ShopPropsData& goods, std::function<void(int count)> confirm, int boughtToday);
    static void showView(const AthleticsExchangeData& goods, std::function<void(int count)> confirm, int timesLeft);

    /// Each purchase of a day costs more than the one before, up to a limit.
    static std::int64_t getPrice(const ShopPropsData& goods, int count, int boughtToday);
};
