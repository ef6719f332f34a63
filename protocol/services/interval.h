#pragma once

#include "protocol/services/common.h"

namespace protocol {

struct IntervalVo {
    static constexpr auto className = "IntervalVo";
    int outlineOpenStatus = 0;     // 生辰纲: 0 = closed now
    int outlineSurplusTimes = 0;   // attempts left
    int warlordsOpenStatus = 0;    // 投名状: 0 = closed now
    int warlordsSurplusTimes = 0;  // attempts left
};
BOOST_DESCRIBE_STRUCT(IntervalVo, (), (outlineOpenStatus, outlineSurplusTimes, warlordsOpenStatus, warlordsSurplusTimes))

struct IntervalMonstersVo {
    static constexpr auto className = "IntervalMonstersVo";
    std::vector<int> monsterIds;  // up to 6 ItemData ids; 0 = empty
};
BOOST_DESCRIBE_STRUCT(IntervalMonstersVo, (), (monsterIds))

struct IntervalRewardVo {
    static constexpr auto className = "IntervalRewardVo";
    int sectionDataId = 0;  // section fought
    std::int64_t silver = 0;
    std::int64_t exp = 0;
    std::int64_t spirit = 0;
    int playerLevel = 0;                      // after
    std::int64_t playerExp = 0;               // after
    std::vector<DropItemVo> dropItems;        // the extra item of a crit comes last
    std::vector<DropItemVo> randomDropItems;  // bonus drop
    int critStatus = 0;                       // IntervalRewardVo_IS_CRIT on a crit
};
BOOST_DESCRIBE_STRUCT(IntervalRewardVo, (), (sectionDataId, silver, exp, spirit, playerLevel, playerExp, dropItems, randomDropItems, critStatus))

struct IntervalService {
    static constexpr Action<IntervalVo()> getIntervalRequest{"interval.getInterval"};
    static constexpr Action<IntervalMonstersVo(int sectionDataId)> getMonsterIdsRequest{"interval.getMonsterIds"};
    static constexpr Action<FightVo(int sectionDataId)> fightRequest{"interval.fight"};
    static constexpr Action<IntervalRewardVo()> fightRewardRequest{"interval.fightReward"};

    // No screen asks these.
    static constexpr Action<Value(Value)> preBuyTimesRequest{"interval.preBuyTimes"};
    static constexpr Action<Value(Value)> buyTimesRequest{"interval.buyTimes"};
};

}  // namespace protocol
