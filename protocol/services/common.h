#pragma once

#include "protocol/action.h"

namespace protocol {

// What many hand on and few look into: only these include the service that describes it.
struct FightVo;
struct GridPackVo;
struct HeroPackVo;
struct PackItemVo;
struct PlayerHeroVo;
struct PlayerInfo;
struct ShowPlayerVo;
using FightPtr = Shared<FightVo>;
using PackItemPtr = Shared<PackItemVo>;
using PlayerHeroPtr = Shared<PlayerHeroVo>;
extern template struct Convert<FightPtr>;
extern template struct Convert<PackItemPtr>;
extern template struct Convert<PlayerHeroPtr>;

struct DropItemVo {
    static constexpr auto className = "DropItemVo";
    int itemDataId = 0;  // ItemData id
    int count = 0;
};
BOOST_DESCRIBE_STRUCT(DropItemVo, (), (itemDataId, count))

struct DropItemsVo {
    static constexpr auto className = "DropItemsVo";
    std::vector<DropItemVo> dropItems;  // what the player received
};
BOOST_DESCRIBE_STRUCT(DropItemsVo, (), (dropItems))

struct EffectVo {
    static constexpr auto className = "EffectVo";
    int effectDataId = 0;  // EffectTypeData id
    double value = 0;      // below 1 it is a fraction, shown in percent
};
BOOST_DESCRIBE_STRUCT(EffectVo, (), (effectDataId, value))

struct PackSizeVo {
    static constexpr auto className = "PackSizeVo";
    int size = 0;         // slots after the expansion
    int expandTimes = 0;  // expansions bought so far
};
BOOST_DESCRIBE_STRUCT(PackSizeVo, (), (size, expandTimes))

}  // namespace protocol
