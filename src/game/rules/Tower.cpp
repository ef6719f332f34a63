#include "game/rules/Tower.h"

#include "game/data/ChallengeTables.h"
#include "game/rules/Rules.h"

namespace rules::tower {

std::vector<protocol::DropItemVo> prize(int floor, bool firstPass)
{
    const auto row = DataCache::getTrialRewardData(floor);
    if (row && hasChest(floor)) return giftContents(row->firstPassReward);
    if (!row || !firstPass) return {};
    return {{row->firstPassReward, row->amount}};
}

}  // namespace rules::tower
