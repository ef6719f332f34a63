#include "game/rules/Payments.h"

#include <cmath>

#include "game/data/DataCache.h"

namespace rules {

int paymentBonus(const PaymentData& goods, int vipLevel)
{
    constexpr double rounding = 1e-6;  // 0.15 of 5000 is 750, not 749
    return int(std::floor(goods.gold * (vipLevel == 0 ? goods.firstPayRate : goods.giftRate) + rounding));
}

int vipLevelFor(std::int64_t totalPayGold)
{
    int level = 0;
    for (const VipData& row : DataCache::getDataList<VipData>())
        if (row.totalGold <= totalPayGold) level = std::max(level, row.id);
    return level;
}

}  // namespace rules
