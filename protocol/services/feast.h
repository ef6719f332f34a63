#pragma once

#include "protocol/action.h"

namespace protocol {

struct FeastHeroVo {
    static constexpr auto className = "FeastHeroVo";
    int heroId = 0;         // HeroData id
    int friendlyLevel = 0;  // 0 to 50
    int nowExperience = 0;  // within the level
    double odds = 0;
};
BOOST_DESCRIBE_STRUCT(FeastHeroVo, (), (heroId, friendlyLevel, nowExperience, odds))

struct FeastVo {
    static constexpr auto className = "FeastVo";
    std::vector<FeastHeroVo> feastHeroListVo;
    int totalFriendlyLevel = 0;  // of all heroes
    int choiceHeroId = 0;        // select this hero; 0 = none
};
BOOST_DESCRIBE_STRUCT(FeastVo, (), (feastHeroListVo, totalFriendlyLevel, choiceHeroId))

struct FeastUpgradeVo {
    static constexpr auto className = "FeastUpgradeVo";
    int heroId = 0;  // as in FeastHeroVo, after the feeding
    int friendlyLevel = 0;
    int nowExperience = 0;
    double odds = 0;
    int addExp = 0;    // gained
    int addLevel = 0;  // levels gained
    int crit = 0;      // critical feedings
};
BOOST_DESCRIBE_STRUCT(FeastUpgradeVo, (), (heroId, friendlyLevel, nowExperience, odds, addExp, addLevel, crit))

struct FeastService {
    static constexpr Action<FeastVo()> getFeastHeroListRequest{"feast.getFeastHeroList"};
    // entryId: the food
    static constexpr Action<FeastUpgradeVo(int heroDataId, EntryId entryId)> upgradeFeastHeroRequest{"feast.upgradeFeastHero"};
    static constexpr Action<FeastUpgradeVo(int heroDataId)> oneKeyGiveRequest{"feast.oneKeyGive"};
};

}  // namespace protocol
