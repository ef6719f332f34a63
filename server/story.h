#pragma once

#include "protocol/services/adventure.h"

namespace server {

/// The adventure of a player who has won everything up to this normal chapter; the next one is open.
protocol::PlayerAdventureVo storyAfter(int passedChapters);

struct Adventure : protocol::PlayerAdventureVo {
    static constexpr auto className = "Adventure";
    Adventure() : PlayerAdventureVo(storyAfter(0)) {}
};
BOOST_DESCRIBE_STRUCT(Adventure, (protocol::PlayerAdventureVo), ())

}  // namespace server
