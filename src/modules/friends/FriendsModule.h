#pragma once

struct FriendsModule {
    static void openFriendsView();
    /// For who comes from the city: where its dot waits.
    static void openWhatWaits();
};
