#pragma once
#include <functional>

#include "protocol/services/snatch.h"

struct SnatchControl {
    /// Raids that target. `settled` runs when it needed no fight; `again` says that the last battle still stands.
    static void snatchRequest(const protocol::SnatchPlayerVo& target, std::function<void(bool gotFragment)> settled, bool again = false);
};
