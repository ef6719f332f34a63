#pragma once

#include "protocol/services/common.h"

namespace protocol {

struct WarSoulInfoVo {
    static constexpr auto className = "WarSoulInfoVo";
    int currBead = 0;          // WarSoulInfoVo_WAR_SOUL_TYPE_, the next hunt's bead
    int huntSoulTimes = 0;     // today; 0 = next is free
    int summonTimes = 0;       // today; 0 = next at half price
    int occupyTokenCount = 0;  // tokens held (item 1018)
};
BOOST_DESCRIBE_STRUCT(WarSoulInfoVo, (), (currBead, huntSoulTimes, summonTimes, occupyTokenCount))

struct WarSoulGainVo {
    static constexpr auto className = "WarSoulGainVo";
    std::string name;  // stone gained
    int rarity = 0;    // 1 to 5
};
BOOST_DESCRIBE_STRUCT(WarSoulGainVo, (), (name, rarity))

struct WarSoulHuntVo {
    static constexpr auto className = "WarSoulHuntVo";
    int currBead = 0;  // as in WarSoulInfoVo, after the action
    int huntSoulTimes = 0;
    int summonTimes = 0;
    int occupyTokenCount = 0;
    std::vector<WarSoulGainVo> warSouls;  // stones gained
};
BOOST_DESCRIBE_STRUCT(WarSoulHuntVo, (), (currBead, huntSoulTimes, summonTimes, occupyTokenCount, warSouls))

struct WarSoulUpgradeVo {
    static constexpr auto className = "WarSoulUpgradeVo";
    int oldLevel = 0;         // before
    int nowLevel = 0;         // after
    std::int64_t oldExp = 0;  // before
    std::int64_t nowExp = 0;  // after
};
BOOST_DESCRIBE_STRUCT(WarSoulUpgradeVo, (), (oldLevel, nowLevel, oldExp, nowExp))

struct WarSoulService {
    static constexpr Action<WarSoulInfoVo()> getWarSoulInfoRequest{"warSoul.getWarSoulInfo"};
    // times: 1 or 10
    static constexpr Action<WarSoulHuntVo(int times)> huntSoulRequest{"warSoul.huntSoul"};
    static constexpr Action<WarSoulHuntVo()> summonRequest{"warSoul.summon"};
    // entryIds "1,2,"
    static constexpr Action<WarSoulUpgradeVo(Id ownId, std::string entryIds)> upgradeRequest{"warSoul.upgrade"};

    // No screen asks these.
    static constexpr Action<Value()> testRequest{"warSoul.test"};
    static constexpr Action<void(Id ownId, std::string materials)> preUpgradeRequest{"warSoul.preUpgrade"};
};

}  // namespace protocol
