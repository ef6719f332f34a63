// The windows that open wherever the server refuses something for a common reason, and the one that sells room in a pack.
#pragma once
#include <cstdint>
#include <functional>

struct NeedMoreGoldWindow {
    static constexpr int NEED_MORE_GOLD = 10005, NEED_MORE_VIP_LEVEL = 50002;  // the server's error numbers
    static void showWindow(int sn);
};

struct NeedMoreStaminaAndEnergyWindow {
    static constexpr int NEED_MORE_ENERGY = 10008, NEED_MORE_STAMINA = 10009, NEED_MORE_PROPS = 20012;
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
