/*
 * Covers breaking down heroes, items and pets, hero rebirth, and the black market. The first four
 * calls take ids as text and answer the drops gained. Fetching or refreshing the market answers
 * the whole BlackMarketInfoVo, while buying answers a single BlackMarketVo.
 */
#pragma once

#include "protocol/services/common.h"

namespace protocol {

struct BlackMarketVo {
    static constexpr auto className = "BlackMarketVo";
    int id = 0;       // row to buy
    // Selects the table goodsId points into: with goodsId 12, type 0 means HeroData 12 and type 3
    // means ItemData 12.
    int type = 0;     // 0 hero, else item
    int goodsId = 0;  // HeroData or ItemData id
    int exchangeNumber = 0;
    int exchangeType = 0;  // BlackMarketVo_EXCHANGE_BY_
    int cost = 0;
    bool exchange = false;
};
BOOST_DESCRIBE_STRUCT(BlackMarketVo, (), (id, type, goodsId, exchangeNumber, exchangeType, cost, exchange))

struct BlackMarketInfoVo {
    static constexpr auto className = "BlackMarketInfoVo";
    // A remaining duration, not a clock time, so it goes stale as time passes after the answer.
    std::int64_t nextRefreshTimes = 0;  // ms to the next renewal
    int freeRefreshNumber = 0;          // free refreshes left
    std::vector<BlackMarketVo> blackMarketVos;
};
BOOST_DESCRIBE_STRUCT(BlackMarketInfoVo, (), (nextRefreshTimes, freeRefreshNumber, blackMarketVos))

struct DecomposeService {
    // playerHeroIds "1,2,"
    static constexpr Action<DropItemsVo(std::string playerHeroIds)> decomposeHerosRequest{"decompose.decomposeHeros"};
    // ownIds "1,2,"
    static constexpr Action<DropItemsVo(std::string ownIds)> decomposeItemsRequest{"decompose.decomposeItems"};
    // ownIds "1,2,"
    static constexpr Action<DropItemsVo(std::string ownIds)> decomposePetsRequest{"decompose.decomposePets"};
    // One id, although it is text like the lists above.
    static constexpr Action<DropItemsVo(std::string playerHeroId)> rebirthHeroRequest{"decompose.rebirthHero"};
    static constexpr Action<BlackMarketInfoVo()> getBlackMarketRequest{"decompose.getBlackMarket"};
    // zero: always 0
    static constexpr Action<BlackMarketInfoVo(int zero)> blackMarketRefreshRequest{"decompose.blackMarketRefresh"};
    // rowId is BlackMarketVo.id, not goodsId.
    static constexpr Action<BlackMarketVo(int rowId)> blackMarketExchangeRequest{"decompose.blackMarketExchange"};
};

}  // namespace protocol
