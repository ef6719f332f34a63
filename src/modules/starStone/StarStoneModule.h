#pragma once
#include <functional>

#include "game/data/DataCache.h"
#include "protocol/services/common.h"

/// The star stones: hunted in the horoscope, fed to one another, worn by the heroes of the line-up.
struct StarStoneModule {
    enum class Page { horoscope, starStone, starStoneIntro };
    /// Tells from which level on it is open while it is not.
    static void openWarSoulView() { openWarSoulView(Page::horoscope); }
    static void openWarSoulView(Page page);

    /// What a place of a hero does with the stone that the player has chosen for it. `close` closes the choosing window.
    using Equip = std::function<void(const protocol::PackItemPtr& stone, const std::function<void()>& close)>;

    /// The card of an owned stone. Opened from the place where a hero wears it, it can be changed for another one.
    static void openStarStoneInfoView(const protocol::PackItemPtr& stone, Equip equip = {});
    /// The card of a kind of stone, as it is when it is new.
    static void openStarStoneInfoView(const ItemData& kind);
    static void openStarStoneUpgradeView(const protocol::PackItemPtr& stone);
    /// All stones but those that this hero wears.
    static void openStarStoneSelectView(const protocol::Id& playerHeroId, Equip equip);
};
