#include "server/services/services.h"

#include <algorithm>

namespace server {

using namespace protocol;

static DropItemsVo claim(Player& player, int rewardId)
{
    auto& waiting = player.rewards;
    auto reward = std::find_if(waiting.begin(), waiting.end(), [&](const RewardVo& each) { return each.id == rewardId; });
    require(reward != waiting.end(), alreadyClaimed);
    player.requireRoom(reward->items);
    DropItemsVo received = player.give(reward->items);
    waiting.erase(reward);
    return received;
}

void serveReward(ServiceTable& table)
{
    table.serve(RewardService::getRewardCountRequest, [](Player& player) { return static_cast<int>(player.rewards.size()); });
    table.serve(RewardService::getRewardsRequest, [](Player& player) { return RewardListVo{player.rewards}; });
    table.serve(RewardService::getRequest, claim);
    table.serve(RewardService::getAllRequest, [](Player& player) {
        std::vector<DropItemVo> all;
        for (const RewardVo& reward : player.rewards) all.insert(all.end(), reward.items.begin(), reward.items.end());
        player.requireRoom(all);
        player.give(std::move(all));
        player.rewards.clear();
    });
}

}  // namespace server
