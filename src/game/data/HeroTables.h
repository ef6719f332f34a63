/*
 * Row types for the growth of heroes and their gear, for what decomposing gives and for where
 * items are won. They hold data only; the describe list after each struct names its members so
 * that generic code can walk them. Rows refer to one another by plain int ids, so the types
 * themselves can't tell whether a target exists.
 */
#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

struct HeroAdvanceData {
    // Advance level 3, rarity 4 and the player's own hero give 3 * 1000 + 4 * 10 + 1 = 3041.
    // Rarity must stay below 100, or it would run into the digits of the advance level.
    int id = 0;  // advance level reached * 1000 + rarity * 10 + (1 for the player's own hero)
    int advanceLevel = 0;
    int rarity = 0;
    bool player = false;
    int levelLimit = 0;
    // The describe list turns the member's name into text, so renaming it also changes the name
    // that generic code sees.
    int sliver = 0;  // silver
    // The braces set the slots to 0 even where a row is declared without an initialiser; a bare
    // std::array of int would stay indeterminate.
    std::array<int, 3> itemDataIds{};
    std::array<int, 3> itemDataCounts{};
    bool needSameHero = false;
};
BOOST_DESCRIBE_STRUCT(HeroAdvanceData, (), (id, advanceLevel, rarity, player, levelLimit, sliver, itemDataIds, itemDataCounts, needSameHero))

struct AdvanceEffortData {
    int id = 0;
    std::string name;
    std::string desc;
    int groupId = 0;
    int type = 0;
    std::array<double, 2> values{};
};
BOOST_DESCRIBE_STRUCT(AdvanceEffortData, (), (id, name, desc, groupId, type, values))

struct KarmaData {
    int id = 0;
    std::string name;
    std::string desc;
    std::string richIntro;  // each item id between "<" and ">"
    std::array<int, 5> targetIds{};
    std::array<int, 2> effortTypes{};
    std::array<double, 2> effortValues{};
};
BOOST_DESCRIBE_STRUCT(KarmaData, (), (id, name, desc, richIntro, targetIds, effortTypes, effortValues))

struct SkillData {
    int id = 0;
    std::string name;
    std::string description;
    std::string icon;
    int actionType = 0;
    int attackType = 0;
    int targetType = 0;
    int targetNum = 0;
    int times = 0;
    double minDamage = 0;
    double maxDamage = 0;
    int useRage = 0;
    int rageUpValue = 0;
    int rageUpTargetType = 0;
    int rageUpTargetNum = 0;
    int rageDownChance = 0;
    int rageDownValue = 0;
    int bufferType = 0;
    int bufferChance = 0;
    int bufferRounds = 0;
    int bufferValue = 0;
    std::string resSound;
};
BOOST_DESCRIBE_STRUCT(SkillData, (),
    (id, name, description, icon, actionType, attackType, targetType, targetNum, times, minDamage, maxDamage, useRage, rageUpValue, rageUpTargetType,
        rageUpTargetNum, rageDownChance, rageDownValue, bufferType, bufferChance, bufferRounds, bufferValue, resSound))

struct WarSoulProduceData {
    int id = 0;
    int silver = 0;
    std::array<double, 5> producePros{};
    std::array<double, 5> changePros{};
};
BOOST_DESCRIBE_STRUCT(WarSoulProduceData, (), (id, silver, producePros, changePros))

struct EquipSuitData {
    int id = 0;
    std::string name;
    std::string intro;
    int rarity = 0;
    std::array<int, 4> equipDataIds{};  // weapon, helmet, cloth, accessory
    std::array<int, 3> partCounts{};
    // "1;50|3;20" holds two effects: 50 for attribute 1 and 20 for attribute 3.
    std::array<std::string, 3> strEffects;  // each "attribute;value|attribute;value"
};
BOOST_DESCRIBE_STRUCT(EquipSuitData, (), (id, name, intro, rarity, equipDataIds, partCounts, strEffects))

struct PetTameData {
    int id = 0;
    int type = 0;
    int rarity = 0;
    int tameLevel = 0;
    int needCount = 0;
    int needSilver = 0;
    int attrId = 0;
    int attrValue = 0;
};
BOOST_DESCRIBE_STRUCT(PetTameData, (), (id, type, rarity, tameLevel, needCount, needSilver, attrId, attrValue))

struct DecomposeData {
    // Equipment of rarity 4 and any quality is 4 * 1000 + 2 * 100 + 0 = 4200. Qualification must
    // stay below 100, or ids of two types would collide.
    int id = 0;  // rarity * 1000 + type * 100 + qualification
    int rarity = 0;
    int type = 0;           // 1 heroes, 2 equipment, 3 treasures
    int qualification = 0;  // the quality, 0 for any
    std::array<int, 1> itemId{};
    std::array<int, 1> itemCounts{};
};
BOOST_DESCRIBE_STRUCT(DecomposeData, (), (id, rarity, type, qualification, itemId, itemCounts))

/// Where an item can be won.
struct ItemObtainData {
    int id = 0;  // the item
    // DataCache finds one row for an id, so the places listed for an item have to fit into these
    // five slots.
    std::array<int, 5> sectionDataIds{};
    std::array<int, 5> dropTypes{};
};
BOOST_DESCRIBE_STRUCT(ItemObtainData, (), (id, sectionDataIds, dropTypes))
