#pragma once
#include <functional>

struct HeroFightUpgradeView {
    /// Congratulates on the player's new level. Some levels have a longer window, with short cuts to the arena and to the raids.
    static void show(std::function<void()> closed = {});
};
