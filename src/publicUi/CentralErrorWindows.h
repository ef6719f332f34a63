// The windows that open wherever the server refuses something for a common reason, and the one that sells room in a pack.
#pragma once
#include <cstdint>
#include <functional>

#include "game/rules/Errors.h"

struct NeedMoreGoldWindow {
    static constexpr int NEED_MORE_GOLD = rules::notEnoughGold, NEED_MORE_VIP_LEVEL = rules::vipTooLow;
    static void showWindow(int sn);
};

struct NeedMoreStaminaAndEnergyWindow {
    static constexpr int NEED_MORE_ENERGY = rules::notEnoughEnergy, NEED_MORE_STAMINA = rules::notEnoughStamina, NEED_MORE_PROPS = rules::propMissing;
    /// The item is only read for NEED_MORE_PROPS.
    static void showWindow(int sn, int itemId = 0);
};

struct PackFullTipWindow {
    static void showWindow(int packType);
};

struct FriendFullTipWindow {
    static void showWindow();
};

struct PackExpandWindow {
    static void showWindow(std::function<void()> confirm, std::function<void()> cancel, int slots, std::int64_t gold);
};
