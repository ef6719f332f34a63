#pragma once
#include <functional>
#include <string>
#include <vector>

#include "stage/lifetime.h"

/// Loads the figures of actors and effects behind the loading screen, whose bar it moves through its first half.
struct LoadResourceManager {
    /// `onEach` hears of the share that is done after each of them, also after one that is missing. Without names it is never called.
    static void loadAssetsTable(const std::vector<std::string>& names, std::function<void(double share)> onEach, stage::Owner owner = {});
};
