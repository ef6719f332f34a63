#pragma once
#include <vector>

#include "manager/pack_merge.h"
#include "protocol/services/common.h"

/// What the player could sell, as the window lists it: the cheapest first.
struct SellModel {
    static std::vector<protocol::PlayerHeroPtr> heroes();
    static PackItems equipment();
    static PackItems props();
};
