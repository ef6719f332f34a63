#pragma once

/// What waits for the player: gifts of the server, prizes, the gift for his first payment.
struct AwardCenterView {
    static void open();
};
