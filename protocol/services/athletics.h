#pragma once

#include "protocol/services/common.h"
#include "protocol/written.h"

namespace protocol {

struct RelativePrizeVo {
    static constexpr auto className = "RelativePrizeVo";
    std::int64_t silver = 0;    // prize of the rank
    std::int64_t prestige = 0;  // prize of the rank
};
BOOST_DESCRIBE_STRUCT(RelativePrizeVo, (), (silver, prestige))

struct AthleticsRivalVo {
    static constexpr auto className = "AthleticsRivalVo";
    Id id;
    int rank = 0;  // from 1
    int level = 0;
    WrittenName name;
    std::vector<int> heroDataIds;  // up to 6 HeroData ids
    int vipLevel = 0;
    bool robot = false;  // its line-up cannot be shown
    RelativePrizeVo relativePrizeVo;
};
BOOST_DESCRIBE_STRUCT(AthleticsRivalVo, (), (id, rank, level, name, heroDataIds, vipLevel, robot, relativePrizeVo))

struct AthleticsExchangeRecordVo {
    static constexpr auto className = "AthleticsExchangeRecordVo";
    int recordId = 0;  // AthleticsExchangeData id
    int times = 0;     // exchanges that count
};
BOOST_DESCRIBE_STRUCT(AthleticsExchangeRecordVo, (), (recordId, times))

struct AthleticsInfoVo {
    static constexpr auto className = "AthleticsInfoVo";
    std::vector<AthleticsRivalVo> athleticsRivals;           // the own entry among them
    std::vector<AthleticsRivalVo> frontTenRanking;           // first ten
    std::int64_t countDown = 0;                              // ms to the settlement
    std::vector<AthleticsExchangeRecordVo> exchangeRecords;  // prestige shop
};
BOOST_DESCRIBE_STRUCT(AthleticsInfoVo, (), (athleticsRivals, frontTenRanking, countDown, exchangeRecords))

struct AthleticsPrizeItemVo {
    static constexpr auto className = "AthleticsPrizeItemVo";
    int itemId = 0;  // ItemData id
    int amount = 0;
    bool zhong = false;  // the chest won
};
BOOST_DESCRIBE_STRUCT(AthleticsPrizeItemVo, (), (itemId, amount, zhong))

struct AthleticsPrizeVo {
    static constexpr auto className = "AthleticsPrizeVo";
    FightPtr fight;
    std::vector<AthleticsPrizeItemVo> prizes;  // 3 chests
    std::int64_t silver = 0;
    std::int64_t exp = 0;
    std::int64_t prestige = 0;
    std::int64_t power = 0;
    std::int64_t rivalPower = 0;
    WrittenName rivalName;
    int playerLevel = 0;         // after
    std::int64_t playerExp = 0;  // after
};
BOOST_DESCRIBE_STRUCT(AthleticsPrizeVo, (), (fight, prizes, silver, exp, prestige, power, rivalPower, rivalName, playerLevel, playerExp))

struct AthleticsMultiResultVo {
    static constexpr auto className = "AthleticsMultiResultVo";
    int times = 0;                      // challenges made
    std::int64_t silver = 0;            // per challenge
    std::int64_t exp = 0;               // per challenge
    int energy = 0;                     // spent per challenge
    std::int64_t prestige = 0;          // per challenge
    std::vector<DropItemVo> dropItems;  // all of them
};
BOOST_DESCRIBE_STRUCT(AthleticsMultiResultVo, (), (times, silver, exp, energy, prestige, dropItems))

struct AthleticsService {
    static constexpr Action<AthleticsInfoVo()> athleticsInfoRequest{"athletics.athleticsInfo"};
    static constexpr Action<AthleticsPrizeVo(int rank)> challengeRequest{"athletics.challenge"};
    // times: 5
    static constexpr Action<AthleticsMultiResultVo(int rank, int times)> multiChallengeRequest{"athletics.multiChallenge"};
    static constexpr Action<std::vector<AthleticsExchangeRecordVo>(int rowId, int count)> exchangeRequest{"athletics.exchange"};

    // No screen asks these.
    static constexpr Action<Value()> rankingListRequest{"athletics.rankingList"};
};

}  // namespace protocol
