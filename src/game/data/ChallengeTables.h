#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

/// The chest after each stage of the expedition; the id is the stage.
struct ExpeditionBoxData {
    int id = 0;
    int boxId = 0;
    int expeditionCard = 0;
    int baseValue = 0;
    int levelAmend = 0;
    double diffiAmend = 0;
};
BOOST_DESCRIBE_STRUCT(ExpeditionBoxData, (), (id, boxId, expeditionCard, baseValue, levelAmend, diffiAmend))

struct ExpeditionRivalData {
    int id = 0;                       // a level
    std::array<int, 15> matchVals{};  // one for each stage
};
BOOST_DESCRIBE_STRUCT(ExpeditionRivalData, (), (id, matchVals))

/// Goods of the expedition's exchange station.
struct ExpeditionStageData {
    int id = 0;
    int gridId = 0;
    int itemId = 0;
    int amount = 0;
    int needCard = 0;
    int weight = 0;
    int beginLevel = 0;
    int endLevel = 0;
};
BOOST_DESCRIBE_STRUCT(ExpeditionStageData, (), (id, gridId, itemId, amount, needCard, weight, beginLevel, endLevel))

/// A floor of the trial tower.
struct FloorConditionData {
    int id = 0;
    std::array<int, 1> conditionType{};
    std::array<int, 1> conditionValue{};
    int monsterHeadId = 0;  // the guardian, a hero
    int silver = 0;
    int spirit = 0;
    int sectionDataId = 0;
};
BOOST_DESCRIBE_STRUCT(FloorConditionData, (), (id, conditionType, conditionValue, monsterHeadId, silver, spirit, sectionDataId))

struct TrialConditionData {
    int id = 0;
    std::string condition;  // "%d" takes the floor's value
};
BOOST_DESCRIBE_STRUCT(TrialConditionData, (), (id, condition))

/// What the first pass of a floor gives.
struct TrialRewardData {
    int id = 0;
    int firstPassReward = 0;  // on every fifth floor a chest
    int amount = 0;
    int rewardItemId = 0;
};
BOOST_DESCRIBE_STRUCT(TrialRewardData, (), (id, firstPassReward, amount, rewardItemId))

/// Rewards of the world boss by damage rank.
struct QiuRewardData {
    int id = 0;
    int minRank = 0;  // 0 and 0: the killing blow
    int maxRank = 0;
    std::array<int, 3> awardItemIds{};
    std::array<int, 3> awardItemCounts{};
};
BOOST_DESCRIBE_STRUCT(QiuRewardData, (), (id, minRank, maxRank, awardItemIds, awardItemCounts))
