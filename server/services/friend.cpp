#include "protocol/services/friend.h"

#include "server/game.h"
#include "server/ready_made.h"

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

static void befriendReadyMade(Player& player)
{
    for (const char* name : readyMadePlayers) {
        const Player* other = player.game.role(name, 1);
        if (!other || other == &player) continue;
        player.state<Friends>().ids.push_back(other->info.id);
        player.game.change(*other).state<Friends>().ids.push_back(player.info.id);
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
