#pragma once
#include "protocol/services/activite.h"

struct ActivityModule {
    static constexpr int KEY_EAT_SESAME_SEED_CAKE = 3, KEY_BLACK_STORE = 4;

    /// On that activity's page; 0 for the first one. An open window turns to it.
    static void openView(int page = 0);
    /// A hero was won in the limited-time draw.
    static void setHero(const protocol::GetHeroNotify& notice);
};
