#include "protocol/services/friend.h"

#include "server/game.h"
#include "server/ready_made.h"

#include <algorithm>

namespace server {

using namespace protocol;

static constexpr int gotEnergysADay = 15;

struct Friends {
    static constexpr auto className = "Friends";
    std::vector<Id> ids;
};
BOOST_DESCRIBE_STRUCT(Friends, (), (ids))

static FriendVo friendOf(const Player& other)
{
    return {other.info.id, other.info.name, other.info.level, other.info.power, other.online(), other.heroes.lead().heroId, false};
}

static bool knows(const Player& player, const Player& other)
{
    const auto& ids = player.state<Friends>().ids;
    return std::find(ids.begin(), ids.end(), other.info.id) != ids.end();
}

static void befriend(Player& player, const Player& other)
{
    if (!knows(player, other)) player.state<Friends>().ids.push_back(other.info.id);
}

static void befriendReadyMade(Player& player)
{
    for (const Player* other : player.game.everybody())  // from an earlier life of the server
        if (knows(*other, player)) befriend(player, *other);
    for (const char* name : readyMadePlayers) {
        const Player* other = player.game.role(name, 1);
        if (!other || other == &player) continue;
        befriend(player, *other);
        befriend(player.game.change(*other), player);
    }
}

static const Service friends([](ServiceTable& table) {
    table.serve(FriendService::getFriendsRequest, [](Player& player) {
        FriendsVo answer{{}, gotEnergysADay, {}};
        for (const Id& id : player.state<Friends>().ids)
            if (const Player* other = player.game.find(id)) answer.friends.push_back(friendOf(*other));
        return answer;
    });

    for (const char* name : readyMadePlayers) table.example(name, befriendReadyMade);
});

}  // namespace server
