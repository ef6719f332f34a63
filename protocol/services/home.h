#pragma once

#include "protocol/services/common.h"

namespace protocol {

struct PlantVo {
    static constexpr auto className = "PlantVo";
    int id = 0;             // HomeSelectData id
    bool matching = false;  // matches an unlit target
};
BOOST_DESCRIBE_STRUCT(PlantVo, (), (id, matching))

struct IllumePlantVo {
    static constexpr auto className = "IllumePlantVo";
    int id = 0;          // HomeSelectData id
    bool light = false;  // lit
};
BOOST_DESCRIBE_STRUCT(IllumePlantVo, (), (id, light))

struct HomeVo {
    static constexpr auto className = "HomeVo";
    int harmony = 0;                          // intimacy today, shown out of 141
    int selects = 0;                          // plantings left
    int freeRefreshTimes = 0;                 // plant refreshes left
    int freeRefreshAwardTimes = 0;            // reward refreshes left
    int rewardHarmony4 = 0;                   // bonus of a full group; 0 = not announced
    std::vector<PlantVo> plants;              // on offer
    std::vector<IllumePlantVo> illumePlants;  // targets
    int getAwardNumber = 0;                   // chest places reached
    int getAwardTimes = 0;                    // chest places claimed
    std::vector<int> awardList;               // HomeAwardData ids by place
};
BOOST_DESCRIBE_STRUCT(HomeVo, (),
    (harmony, selects, freeRefreshTimes, freeRefreshAwardTimes, rewardHarmony4, plants, illumePlants, getAwardNumber, getAwardTimes, awardList))

struct HomeLightVo {
    static constexpr auto className = "HomeLightVo";
    std::vector<PlantVo> plants;  // new offer
    int index = 0;                // target lit, from 0; -1 = none
    Optional<int> awardNumber;    // chest places reached, when changed
    bool allLight = false;        // group complete
    Optional<std::vector<DropItemVo>> lightAward;
};
BOOST_DESCRIBE_STRUCT(HomeLightVo, (), (plants, index, awardNumber, allLight, lightAward))

struct HomeService {
    static constexpr Action<HomeVo()> getHomeRequest{"home.getHome"};
    static constexpr Action<std::vector<PlantVo>()> refreshPlantRequest{"home.refreshPlant"};
    static constexpr Action<HomeLightVo(int plantId)> lightRequest{"home.light"};
    // answers HomeAwardData ids
    static constexpr Action<std::vector<int>()> refreshAwardRequest{"home.refreshAward"};
    static constexpr Action<void()> prizeRequest{"home.prize"};
};

}  // namespace protocol
