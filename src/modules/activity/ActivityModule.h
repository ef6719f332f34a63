#pragma once
#include "protocol/notifications.h"

struct ActivityModule {
    /// A hero was won in the limited-time draw.
    static void setHero(const protocol::GetHeroNotify& notice);
};
