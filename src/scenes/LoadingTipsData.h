#pragma once
#include <string>

struct LoadingTipsData {
    /// A random one of the tips for players above some level; empty if there is none for this one.
    static std::string choose(int playerLevel);
};
