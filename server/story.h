#pragma once

#include "protocol/services/adventure.h"

namespace server {

/// The adventure of a player who has won everything up to this normal chapter; the next one is open.
protocol::PlayerAdventureVo storyAfter(int passedChapters);

}  // namespace server
