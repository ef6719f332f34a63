#pragma once

#include <algorithm>

#include "protocol/convert.h"
#include "server/calendar.h"

namespace server {

/// While it lasts, nobody raids the player.
struct Truce {
    static constexpr auto className = "Truce";
    std::int64_t until = 0;

    void extend(std::int64_t now, int hours) { until = std::max(now, until) + hours * spans::hour; }
};
BOOST_DESCRIBE_STRUCT(Truce, (), (until))

}  // namespace server
