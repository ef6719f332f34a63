#pragma once
#include <functional>

#include "game/data/DataCache.h"

/// How many of a prop to use at once. The caller sends the request.
struct UsePropWindow {
    static void showWindow(const PropsData& item, std::function<void(int count)> confirm, int owned);
};
