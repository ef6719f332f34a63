#pragma once

#include "protocol/services/common.h"

namespace protocol {

struct ShopBuyItemVo {
    static constexpr auto className = "ShopBuyItemVo";
    int itemId = 0;    // ItemData id
    int buyTimes = 0;  // bought today, this purchase included
};
BOOST_DESCRIBE_STRUCT(ShopBuyItemVo, (), (itemId, buyTimes))

struct RecruitedRecordVo {
    static constexpr auto className = "RecruitedRecordVo";
    std::int64_t countdownTime = 0;  // ms to the next free recruit; 0 = free now
};
BOOST_DESCRIBE_STRUCT(RecruitedRecordVo, (), (countdownTime))

struct PlayerShopVo {
    static constexpr auto className = "PlayerShopVo";
    std::vector<RecruitedRecordVo> recruitedRecords;  // 2: hero, star general
    int nextCount = 0;                                // recruits before the sure five-star hero
    int firstBuyStar = 0;                             // not 0: show the first-recruit note
    int firstBuyHero = 0;                             // not 0: show the first-recruit note
    std::vector<ShopBuyItemVo> buyItems;              // bought today
    std::vector<int> vipGiftbags;                     // VIP gift bags bought
};
BOOST_DESCRIBE_STRUCT(PlayerShopVo, (), (recruitedRecords, nextCount, firstBuyStar, firstBuyHero, buyItems, vipGiftbags))

struct RecruitedResultVo {
    static constexpr auto className = "RecruitedResultVo";
    int type = 0;                              // PlayerShopVo_CONST...
    std::vector<PlayerHeroPtr> playerHeroVos;  // 1 or 10
    std::int64_t countdownTime = 0;            // ms, of this kind
    int nextCount = 0;                         // as in PlayerShopVo
    int firstBuyStar = 0;                      // as in PlayerShopVo
    int firstBuyHero = 0;                      // as in PlayerShopVo
};
BOOST_DESCRIBE_STRUCT(RecruitedResultVo, (), (type, playerHeroVos, countdownTime, nextCount, firstBuyStar, firstBuyHero))

struct ShopService {
    static constexpr Action<PlayerShopVo()> getPlayerShopInfoRequest{"shop.getPlayerShopInfo"};
    static constexpr Action<ShopBuyItemVo(int itemId, int count)> buyRequest{"shop.buy"};
    static constexpr Action<void(int bagId)> buyVipGiftBagRequest{"shop.buyVipGiftBag"};
    // kind: PlayerShopVo_CONST...; count: 1 or 10
    static constexpr Action<RecruitedResultVo(int kind, int count)> recruitedRequest{"shop.recruited"};

    // No screen asks these.
    static constexpr Action<void()> getPaymentOptionsRequest{"shop.getPaymentOptions"};
};

}  // namespace protocol
