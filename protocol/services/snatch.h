#pragma once

#include "protocol/services/common.h"
#include "protocol/written.h"

namespace protocol {

struct SnatchDebrisVo {
    static constexpr auto className = "SnatchDebrisVo";
    int itemId = 0;  // PetDebrisData id
    int count = 0;   // owned
};
BOOST_DESCRIBE_STRUCT(SnatchDebrisVo, (), (itemId, count))

struct SnatchPetVo {
    static constexpr auto className = "SnatchPetVo";
    int petDataId = 0;                        // PetData id
    int descNumber = 0;                       // sort key, smallest first
    std::vector<SnatchDebrisVo> debrisItems;  // its fragments
};
BOOST_DESCRIBE_STRUCT(SnatchPetVo, (), (petDataId, descNumber, debrisItems))

struct SnatchPetsVo {
    static constexpr auto className = "SnatchPetsVo";
    std::vector<SnatchPetVo> pets;  // treasures being collected
    std::int64_t noFightCd = 0;     // ms of truce left
};
BOOST_DESCRIBE_STRUCT(SnatchPetsVo, (), (pets, noFightCd))

struct SnatchPlayerVo {
    static constexpr auto className = "SnatchPlayerVo";
    Id id;
    bool robot = false;            // not a player
    int rateType = 0;              // SnatchPlayerVo_RATE_TYPE_
    int level = 0;                 // target's level
    WrittenName name;              // target's name
    std::vector<int> heroDataIds;  // up to 6 HeroData ids
    int vipLevel = 0;
    std::int64_t power = 0;
};
BOOST_DESCRIBE_STRUCT(SnatchPlayerVo, (), (id, robot, rateType, level, name, heroDataIds, vipLevel, power))

struct SnatchResultVo {
    static constexpr auto className = "SnatchResultVo";
    Optional<FightPtr> fight;           // absent for a robot, unless firstSnatch
    bool firstSnatch = false;           // first raid: fight a robot too
    int petDebrisDataId = 0;            // fragment won; 0 = none
    std::vector<DropItemVo> dropItems;  // 3 chests
    int dropIndex = 0;                  // chest won, from 0
    std::int64_t silver = 0;
    std::int64_t exp = 0;
    int energy = 0;              // spent
    int playerLevel = 0;         // after
    std::int64_t playerExp = 0;  // after
};
BOOST_DESCRIBE_STRUCT(SnatchResultVo, (), (fight, firstSnatch, petDebrisDataId, dropItems, dropIndex, silver, exp, energy, playerLevel, playerExp))

struct SnatchMultiResultVo {
    static constexpr auto className = "SnatchMultiResultVo";
    std::vector<std::vector<int>> rewards;  // [silver, exp, energy] per raid
    int petDebrisDataId = 0;                // fragment won; 0 = none
    std::vector<DropItemVo> dropItems;      // all of them
};
BOOST_DESCRIBE_STRUCT(SnatchMultiResultVo, (), (rewards, petDebrisDataId, dropItems))

struct SnatchService {
    static constexpr Action<SnatchPetsVo()> getSnatchPetsRequest{"snatch.getSnatchPets"};
    static constexpr Action<std::vector<SnatchPlayerVo>(int fragmentId)> refreshTargetsRequest{"snatch.refreshTargets"};
    static constexpr Action<SnatchResultVo(Id targetId, int fragmentId)> snatchRequest{"snatch.snatch"};
    static constexpr Action<SnatchMultiResultVo(Id targetId, int fragmentId)> snatchMultiTimesRequest{"snatch.snatchMultiTimes"};
    // payment: SnatchPlayerVo_NO_FIGHT_CONSUME_TYPE_; answers ms of truce left
    static constexpr Action<std::int64_t(int payment)> noFightRequest{"snatch.noFight"};

    // No screen asks these.
    static constexpr Action<Value()> getNoFightCdRequest{"snatch.getNoFightCd"};
};

}  // namespace protocol
