#pragma once
#include "stage/widgets/widget.h"

/// The free gifts.
struct GiftModule {
    static void openRegistration();
    static void openLevelGift();
    static void OpenSeiverView();

    // Places in the main city, and none once it is left: a button that counts down to the next gift for time online, and the award
    // centre's icon, which hops while something waits there.
    static void OpenOnlineView(stage::Widget* panel);
    static void setAwardIcon(stage::Widget* panel);
    static void updateAwardIcon(bool waiting);
};
