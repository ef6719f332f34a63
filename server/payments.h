#pragma once

#include <string>
#include <string_view>

#include "game/data/ShopTables.h"
#include "server/player.h"

namespace server {

/// Somebody has paid; the web service tells the game so.
struct PaidGoods {
    static constexpr auto className = "PaidGoods";
    std::string account;
    int serverId = 0;
    std::string goods;  // their name at the store
};
BOOST_DESCRIBE_STRUCT(PaidGoods, (), (account, serverId, goods))

/// By their name at the store. Null when nothing of that name is on offer.
const PaymentData* goodsNamed(std::string_view name);

/// A hero as recruiting brings him: PlayerShopVo_CONST, and how many stars he has at least.
int drawHero(Player& player, int kind, int leastStars);

/// What a payment brings: the gold, what comes on top, the VIP level, and the first time a gift.
void credit(Player& player, const PaymentData& goods);

}  // namespace server
