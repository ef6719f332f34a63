#pragma once
#include <functional>

#include "protocol/services/common.h"

/// Lets the player choose a piece of equipment for one carry slot, from 1 to 4. It closes once he has chosen.
struct EquipSelectedView {
    static void openView(int carrySlot, std::function<void(const protocol::PackItemPtr&)> choose);
};
