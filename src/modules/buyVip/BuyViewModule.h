#pragma once

/// Recharging, and what each VIP level brings.
struct BuyViewModule {
    static void openBuyVipView();
};
