// What screens ask most of the player who is logged in. While nobody is, it is nothing and 0.
// His whole record is PlayerManager::getPlayerInfo(), for who includes it.
#pragma once
#include <cstdint>

#include "protocol/id.h"

namespace me {

const protocol::Id& id();
const protocol::Id& guildId();
int level();
int vipLevel();
int stamina();
int energy();
std::int64_t gold();
std::int64_t silver();
std::int64_t jade();
std::int64_t power();
std::int64_t totalPayGold();

}  // namespace me
