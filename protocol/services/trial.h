#pragma once

#include "protocol/services/common.h"
#include "protocol/written.h"

namespace protocol {

struct TrialInfoVo {
    static constexpr auto className = "TrialInfoVo";
    int currentFloor = 0;               // to be fought next
    int maxFloor = 0;                   // best ever
    int challengeTimes = 0;             // 0 to 20 left
    int surplusResetTimes = 0;          // resets left
    int sweepStatus = 0;                // 1 = running
    std::int64_t countDown = 0;         // ms to the sweep's end
    int hasNextFloor = 0;               // 1 = top passed, nothing left to fight
    std::int64_t recoverCountDown = 0;  // ms to the next challenge
};
BOOST_DESCRIBE_STRUCT(
    TrialInfoVo, (), (currentFloor, maxFloor, challengeTimes, surplusResetTimes, sweepStatus, countDown, hasNextFloor, recoverCountDown))

struct TrialRankVo {
    static constexpr auto className = "TrialRankVo";
    Id id;
    int playerHeroDataId = 0;  // HeroData id
    WrittenName name;
    WrittenName guildName;  // "" = none
    int maxFloor = 0;       // best floor
    int level = 0;
    int vipLevel = 0;
    int rank = 0;  // from 1
};
BOOST_DESCRIBE_STRUCT(TrialRankVo, (), (id, playerHeroDataId, name, guildName, maxFloor, level, vipLevel, rank))

struct TrialPrizeVo {
    static constexpr auto className = "TrialPrizeVo";
    bool fightResult = false;      // fight won
    bool conditionResult = false;  // floor condition met
    std::int64_t silver = 0;
    std::int64_t exp = 0;
    std::int64_t spirit = 0;
    int playerLevel = 0;         // after
    std::int64_t playerExp = 0;  // after
    std::vector<DropItemVo> dropItems;
    std::vector<DropItemVo> randomDropItems;  // bonus drop
};
BOOST_DESCRIBE_STRUCT(TrialPrizeVo, (), (fightResult, conditionResult, silver, exp, spirit, playerLevel, playerExp, dropItems, randomDropItems))

struct TrialService {
    static constexpr Action<TrialInfoVo()> getTrialInfoRequest{"trial.getTrialInfo"};
    static constexpr Action<FightVo(int floor)> challengeRequest{"trial.challenge"};
    static constexpr Action<TrialPrizeVo()> challengeResultRequest{"trial.challengeResult"};
    static constexpr Action<TrialInfoVo()> resetRequest{"trial.reset"};
    static constexpr Action<TrialInfoVo()> sweepRequest{"trial.sweep"};
    static constexpr Action<TrialInfoVo()> cancelSweepRequest{"trial.cancelSweep"};
    static constexpr Action<std::vector<TrialRankVo>()> trialRankRequest{"trial.trialRank"};

    // No screen asks these.
    static constexpr Action<Value()> testRequest{"trial.test"};
};

}  // namespace protocol
