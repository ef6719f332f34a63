#include "manager/Me.h"

#include "manager/PlayerManager.h"
#include "protocol/services/player.h"

namespace {

const protocol::PlayerInfo& info()
{
    static const protocol::PlayerInfo nobody;
    const auto player = PlayerManager::getInstance().getPlayerInfo();
    return player ? *player : nobody;
}

}  // namespace

const protocol::Id& me::id() { return info().id; }
const protocol::Id& me::guildId() { return info().guildId; }
int me::level() { return info().level; }
int me::vipLevel() { return info().vipLevel; }
int me::stamina() { return info().stamina; }
int me::energy() { return info().energy; }
std::int64_t me::gold() { return info().gold; }
std::int64_t me::silver() { return info().silver; }
std::int64_t me::jade() { return info().jade; }
std::int64_t me::power() { return info().power; }
std::int64_t me::totalPayGold() { return info().totalPayGold; }
