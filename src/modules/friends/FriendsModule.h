#pragma once

struct FriendsModule {
    static void openFriendsView();
};
