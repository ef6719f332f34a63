#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

/// A star point of the constellation, in the order of lighting.
struct ConstellationData {
    int id = 0;
    std::string name;
    int needSilver = 0;
    int needStar = 0;
    std::array<int, 2> effectyDataIds{};
    std::array<int, 2> effectValues{};
    int nextEnableCount = 0;  // points to the next reward
    int eableMaleSkillDataId = 0;
    int eableFemaleSkillDataId = 0;
    int eableRarity = 0;
};
BOOST_DESCRIBE_STRUCT(ConstellationData, (),
    (id, name, needSilver, needStar, effectyDataIds, effectValues, nextEnableCount, eableMaleSkillDataId, eableFemaleSkillDataId, eableRarity))

struct FeastAchievementData {
    int id = 0;
    std::string name;
    int totleLevel = 0;  // summed over all heroes
};
BOOST_DESCRIBE_STRUCT(FeastAchievementData, (), (id, name, totleLevel))

/// Rows of one occupation and rarity stand together, favour levels 1 to 50.
struct FeastAdditionData {
    int id = 0;
    int occupation = 0;
    int rarity = 0;
    int level = 0;
    int type = 0;  // the attribute
    int value = 0;
};
BOOST_DESCRIBE_STRUCT(FeastAdditionData, (), (id, occupation, rarity, level, type, value))

struct FeastOddsData {
    int id = 0;
    int level = 0;
    double basicOdds = 0;
    std::array<double, 2> addOdds{};
};
BOOST_DESCRIBE_STRUCT(FeastOddsData, (), (id, level, basicOdds, addOdds))

struct FeastUpgradeData {
    int id = 0;
    int level = 0;
    std::array<int, 2> experience{};  // rarity 5, all others
};
BOOST_DESCRIBE_STRUCT(FeastUpgradeData, (), (id, level, experience))

struct HomeAwardData {
    int id = 0;
    int itemId = 0;
    int amount = 0;
    int harmony = 0;  // the intimacy that reaches it
    int pos = 0;
    int weight = 0;
    bool initial = false;
};
BOOST_DESCRIBE_STRUCT(HomeAwardData, (), (id, itemId, amount, harmony, pos, weight, initial))

struct HomeLightAwardData {
    int id = 0;
    int minLevel = 0;
    int maxLevel = 0;
    int itemId = 0;
    int count = 0;
    std::string describe;
    int weight = 0;
};
BOOST_DESCRIBE_STRUCT(HomeLightAwardData, (), (id, minLevel, maxLevel, itemId, count, describe, weight))

/// Plants.
struct HomeSelectData {
    int id = 0;
    std::string icon;
    std::string name;
    int packWeight = 0;
    int slotWeight = 0;
};
BOOST_DESCRIBE_STRUCT(HomeSelectData, (), (id, icon, name, packWeight, slotWeight))

/// News for the players, the oldest first. Only the server asks.
struct NoticeData {
    int id = 0;
    std::string title;
    std::string content;
};
BOOST_DESCRIBE_STRUCT(NoticeData, (), (id, title, content))

/// A code that is exchanged for things, once for each role. Only the server asks.
struct GiftCodeData {
    int id = 0;
    std::string code;     // in capitals
    std::string items;    // as in gift bags: "1001;5,1002;10"
    std::string lastDay;  // such as 2027-02-28; empty for always
};
BOOST_DESCRIBE_STRUCT(GiftCodeData, (), (id, code, items, lastDay))
