#pragma once
#include "stage/widgets/widget.h"

/// The free gifts.
struct GiftModule {
    static void openRegistration();
    static void openLevelGift();
    static void OpenSeiverView();

    // Their places in the main city: a button that counts down to the next gift for time online, and the award centre's icon, which hops
    // while something waits there.
    static void OpenOnlineView(stage::Widget& panel);
    static void setAwardIcon(stage::Widget& panel);
    static void updateAwardIcon(bool waiting);
    /// Something was claimed: is there more?
    static void checkAwards();
};
