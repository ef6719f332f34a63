// What money buys, for both ends.
#pragma once
#include <cstdint>

#include "game/data/ShopTables.h"

namespace rules {

/// The gold on top of what is paid for. Who has no VIP level yet gets more.
int paymentBonus(const PaymentData& goods, int vipLevel);
/// The VIP level for so much gold paid in all.
int vipLevelFor(std::int64_t totalPayGold);

}  // namespace rules
