/*
 * Hands out the rewards that wait in a player's RewardListVo, one by id or all at once. Both ways
 * stow the items first and strike the rewards from the list afterwards.
 */
#include <algorithm>

#include "protocol/game_model_const.h"
#include "protocol/services/gift_bag.h"
#include "server/game.h"

namespace server {

using namespace protocol;

namespace {

DropItemsVo claim(Player& player, int rewardId)
{
    auto& waiting = player.state<RewardListVo>().rewards;
    auto reward = std::ranges::find(waiting, rewardId, &RewardVo::id);
    // An id that was never in the list gets the same refusal as one already claimed.
    require(reward != waiting.end(), alreadyClaimed);
    // Must come before erase(), which destroys the items that reward points to.
    DropItemsVo received = player.stow(reward->items);
    waiting.erase(reward);
    return received;
}

void claimAll(Player& player)
{
    auto& waiting = player.state<RewardListVo>().rewards;
    std::vector<DropItemVo> all;
    // Everything is stowed in one call, and the list is emptied after it.
    for (const RewardVo& reward : waiting) all.insert(all.end(), reward.items.begin(), reward.items.end());
    player.stow(std::move(all));
    waiting.clear();
}

const Service rewardService([](ServiceTable& table) {
    table.serve(RewardService::getRewardCountRequest, [](Player& player) { return int(player.state<RewardListVo>().rewards.size()); });
    table.serve(RewardService::getRewardsRequest, [](Player& player) { return player.state<RewardListVo>(); });
    table.serve(RewardService::getRequest, claim);
    table.serve(RewardService::getAllRequest, claimAll);

    table.example("rich", [](Player& player) {
        // Three rewards, with 300,000, 200,000 and 100,000 of item 1, and 100 of item 1003 in
        // each.
        for (int hours : {3, 2, 1}) player.award(GameModelConst::RewardVo_TYPE_SYSTEM, {{1, 100'000 * hours}, {1003, 100}});
    });
});

}  // namespace

}  // namespace server
