#pragma once

#include "protocol/services/common.h"
#include "protocol/written.h"

namespace protocol {

struct HeroCarryVo {
    static constexpr auto className = "HeroCarryVo";
    Places<PackItemPtr> items;                 // 6 places by slot: 1 weapon, 2 helmet, 3 clothes, 4 accessory, 5 book, 6 mount
    std::vector<std::vector<int>> suitCounts;  // [suit id, item ids of its pieces worn]
};
BOOST_DESCRIBE_STRUCT(HeroCarryVo, (), (items, suitCounts))

struct HeroWarSoulVo {
    static constexpr auto className = "HeroWarSoulVo";
    Places<PackItemPtr> items;  // 8 star-stone slots
};
BOOST_DESCRIBE_STRUCT(HeroWarSoulVo, (), (items))

struct PlayerHeroVo {
    static constexpr auto className = "PlayerHeroVo";
    Id playerHeroId;       // this owned hero
    int heroId = 0;        // HeroData id
    WrittenName name;      // shown name
    int level = 0;         // hero level
    std::int64_t exp = 0;  // within the level
    int advanceLevel = 0;  // 0 to 7
    int lineup = 0;        // 0 none, 1 to 6 main slot, 11 to 16 backup
    int pos = 0;           // battle seat 1 to 6; 0 none
    int force = 0;
    int intelligence = 0;
    int health = 0;
    int life = 0;
    int attack = 0;
    int speed = 0;
    int physicalDefence = 0;
    int magicDefence = 0;
    std::vector<int> skillDataIds;    // skills it has; the lead hero up to 5
    std::vector<int> karmaIdList;     // active fate bonds
    HeroCarryVo carry;                // carried items
    Optional<HeroWarSoulVo> warSoul;  // star stones; absent = none
};
BOOST_DESCRIBE_STRUCT(PlayerHeroVo, (),
    (playerHeroId, heroId, name, level, exp, advanceLevel, lineup, pos, force, intelligence, health, life, attack, speed, physicalDefence,
        magicDefence, skillDataIds, karmaIdList, carry, warSoul))

struct HeroPackVo {
    static constexpr auto className = "HeroPackVo";
    std::vector<PlayerHeroPtr> heroVos;  // owned heroes, the lead hero among them
    int heroPackMaxSize = 0;
    int expandTimes = 0;
};
BOOST_DESCRIBE_STRUCT(HeroPackVo, (), (heroVos, heroPackMaxSize, expandTimes))

struct ShowPlayerVo {
    static constexpr auto className = "ShowPlayerVo";
    Id id;
    WrittenName name;
    int level = 0;
    int vipLevel = 0;
    std::int64_t power = 0;
    bool online = false;
    std::vector<PlayerHeroPtr> heros;  // with lineup, carry, warSoul
};
BOOST_DESCRIBE_STRUCT(ShowPlayerVo, (), (id, name, level, vipLevel, power, online, heros))

struct PreAdvanceHeroVo {
    static constexpr auto className = "PreAdvanceHeroVo";
    int heroId = 0;                           // HeroData id after the advance
    WrittenName name;                         // shown when present
    int life = 0;                             // after
    int attack = 0;                           // after
    int speed = 0;                            // after
    int physicalDefense = 0;                  // after; spelt with s
    int magicDefense = 0;                     // after; spelt with s
    std::vector<std::vector<int>> materials;  // [item, need, owned]
    int useHeroDataId = 0;                    // hero consumed too; 0 = none
    int useHeroLevel = 0;                     // its level
};
BOOST_DESCRIBE_STRUCT(
    PreAdvanceHeroVo, (), (heroId, name, life, attack, speed, physicalDefense, magicDefense, materials, useHeroDataId, useHeroLevel))

struct PreLevelUpVo {
    static constexpr auto className = "PreLevelUpVo";
    int level = 0;            // after
    std::int64_t exp = 0;     // after
    int life = 0;             // after
    int attack = 0;           // after
    int physicalDefence = 0;  // after; spelt with c
    int magicDefence = 0;     // after; spelt with c
    int speed = 0;            // after
};
BOOST_DESCRIBE_STRUCT(PreLevelUpVo, (), (level, exp, life, attack, physicalDefence, magicDefence, speed))

struct SellHeroVo {
    static constexpr auto className = "SellHeroVo";
    std::int64_t silver = 0;        // earned
    std::vector<Id> deleteHeroIds;  // playerHeroId values
};
BOOST_DESCRIBE_STRUCT(SellHeroVo, (), (silver, deleteHeroIds))

struct PlayerHeroNotify {
    static constexpr auto className = "PlayerHeroNotify";
    int opt = 0;                   // PlayerHeroNotify_OPT_TYPE_; any other value removes
    Id heroId;                     // playerHeroId, not a HeroData id
    Optional<PlayerHeroPtr> hero;  // absent when removed
};
BOOST_DESCRIBE_STRUCT(PlayerHeroNotify, (), (opt, heroId, hero))

struct PlayerHerosNotify {
    static constexpr auto className = "PlayerHerosNotify";
    std::vector<PlayerHeroNotify> heroNotifies;
};
BOOST_DESCRIBE_STRUCT(PlayerHerosNotify, (), (heroNotifies))

struct HeroPackNotify {
    static constexpr auto className = "HeroPackNotify";
    std::vector<PlayerHeroPtr> heroVos;  // all heroes
    int heroPackMaxSize = 0;
    int expandTimes = 0;
};
BOOST_DESCRIBE_STRUCT(HeroPackNotify, (), (heroVos, heroPackMaxSize, expandTimes))

struct CarryRedPointNotify {
    static constexpr auto className = "CarryRedPointNotify";
    std::vector<Id> suitableEquips;  // 6 places by carry slot: own id of a better item; "" = none
};
BOOST_DESCRIBE_STRUCT(CarryRedPointNotify, (), (suitableEquips))

struct AttrUpdateNotify {
    static constexpr auto className = "AttrUpdateNotify";
    std::vector<std::vector<double>> attrs;  // [EffectTypeData id, old, new]
};
BOOST_DESCRIBE_STRUCT(AttrUpdateNotify, (), (attrs))

struct HeroService {
    static constexpr Action<HeroPackVo()> getPlayerHerosRequest{"hero.getPlayerHeros"};
    static constexpr Action<PreAdvanceHeroVo(Id playerHeroId)> getPreAdvanceHeroRequest{"hero.getPreAdvanceHero"};
    static constexpr Action<PlayerHeroPtr(Id playerHeroId)> advanceHeroRequest{"hero.advanceHero"};
    // materials: one hero: its id as a number; several: a text "1,2"
    static constexpr Action<PreLevelUpVo(Id playerHeroId, Id materials)> preLevelUpRequest{"hero.preLevelUp"};
    // materials: as before
    static constexpr Action<void(Id playerHeroId, Id materials)> levelUpHeroRequest{"hero.levelUpHero"};
    static constexpr Action<PreLevelUpVo(Id playerHeroId)> preLevelUpBySpiritRequest{"hero.preLevelUpBySpirit"};
    // times: 1 or 5
    static constexpr Action<PlayerHeroPtr(Id playerHeroId, int times)> levelUpBySpiritRequest{"hero.levelUpBySpirit"};
    // playerHeroIds "1,2,"
    static constexpr Action<SellHeroVo(std::string playerHeroIds)> sellHeroRequest{"hero.sellHero"};
};

struct FormationService {
    // slot: 1 to 6 or 11 to 16
    static constexpr Action<void(int slot, Id playerHeroId)> lineupRequest{"formation.lineup"};
    static constexpr Action<void()> autoLineupRequest{"formation.autoLineup"};
    static constexpr Action<void(int slot)> carryCheckRequest{"formation.carryCheck"};
    // carrySlot: 1 to 6; ownId: "" takes it off
    static constexpr Action<void(int slot, int carrySlot, Id ownId)> equipRequest{"formation.equip"};
    static constexpr Action<void(int slot)> equipOneKeyRequest{"formation.equipOneKey"};
    static constexpr Action<void(int slot)> warSoulOneKeyRequest{"formation.warSoulOneKey"};
    // stoneSlot: 1 to 8
    static constexpr Action<void(int slot, int stoneSlot, Id ownId)> equipWarSoulRequest{"formation.equipWarSoul"};
    // seats: for seats 1 to 6 the playerHeroId or nothing, each followed by a comma
    static constexpr Action<void(std::string seats)> fightFormationRequest{"formation.fightFormation"};

    // No screen asks these.
    static constexpr Action<Value()> getFormationRequest{"formation.getFormation"};
    static constexpr Action<Value(Value)> testRequest{"formation.test"};
};

}  // namespace protocol
