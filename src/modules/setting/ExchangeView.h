#pragma once

/// Where the player types a gift code. One window at a time.
struct ExchangeView {
    static void showView();
};
