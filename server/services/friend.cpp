#include "protocol/services/friend.h"

#include "server/services/services.h"

namespace server {

using namespace protocol;

static constexpr int gotEnergysADay = 15;

static FriendVo friendOf(const Player& other)
{
    return {other.info.id, other.info.name, other.info.level, other.info.power, other.online(), other.heroes.lead().heroId, false};
}

void serveFriend(ServiceTable& table)
{
    table.serve(FriendService::getFriendsRequest, [](Player& player) {
        FriendsVo answer{{}, gotEnergysADay, {}};
        for (const Id& id : player.friends)
            if (const Player* other = player.game.find(id)) answer.friends.push_back(friendOf(*other));
        return answer;
    });
}

}  // namespace server
