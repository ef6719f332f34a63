#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

/// The arena's prestige shop.
struct AthleticsExchangeData {
    int id = 0;
    int itemId = 0;
    int amount = 0;
    int needPrestige = 0;
    int needLevel = 0;
    int dayLimitTimes = 0;  // 0: allLimitTimes holds instead
    int allLimitTimes = 0;
};
BOOST_DESCRIBE_STRUCT(AthleticsExchangeData, (), (id, itemId, amount, needPrestige, needLevel, dayLimitTimes, allLimitTimes))

/// What a place in the arena is paid every evening. Only the server asks.
struct AthleticsRewardData {
    int id = 0;
    int minRank = 0;
    int maxRank = 0;
    int silver = 0;
    int prestige = 0;
};
BOOST_DESCRIBE_STRUCT(AthleticsRewardData, (), (id, minRank, maxRank, silver, prestige))

/// What may be in the chests after a victory in the arena or a raid. Only the server asks.
struct DuelChestData {
    int id = 0;
    int itemId = 0;
    int count = 0;
    int arenaWeight = 0;
    int raidWeight = 0;
    int level = 0;  // of the player who finds it
};
BOOST_DESCRIBE_STRUCT(DuelChestData, (), (id, itemId, count, arenaWeight, raidWeight, level))

struct ContestExchangeData {
    int id = 0;
    int itemId = 0;
    std::string itemName;
    int costId = 0;
    int costNum = 0;
    int maxExchangeTimes = 0;
    std::string describe;
};
BOOST_DESCRIBE_STRUCT(ContestExchangeData, (), (id, itemId, itemName, costId, costNum, maxExchangeTimes, describe))

struct ContestRefreshData {
    int id = 0;
    int minOwnRank = 0;
    int maxOwnRank = 0;
    int minGoalRank = 0;
    int maxGoalRank = 0;
};
BOOST_DESCRIBE_STRUCT(ContestRefreshData, (), (id, minOwnRank, maxOwnRank, minGoalRank, maxGoalRank))

struct ContestRewardData {
    int id = 0;
    int minRank = 0;
    int maxRank = 0;
    std::array<int, 3> awardItemIds{};
    std::array<int, 3> awardItemCounts{};
};
BOOST_DESCRIBE_STRUCT(ContestRewardData, (), (id, minRank, maxRank, awardItemIds, awardItemCounts))

/// A city of the territory map.
struct SiteData {
    int id = 0;
    std::string siteName;
    std::string icon;
    int openLevel = 0;  // the sum of all city levels that opens it
    int sectionId = 0;
    int type = 0;
    int feature = 0;
    int featureEffectId = 0;
    int coefficient = 0;  // of that attribute for each city level
    std::array<int, 2> occupyAwardID{};
    std::array<int, 2> occupyAwardNumber{};
    int firstSpecialtiesID = 0;
    int firstSpecialtiesNumber = 0;
};
BOOST_DESCRIBE_STRUCT(SiteData, (),
    (id, siteName, icon, openLevel, sectionId, type, feature, featureEffectId, coefficient, occupyAwardID, occupyAwardNumber, firstSpecialtiesID,
        firstSpecialtiesNumber))

/// What cities produce.
struct SiteAwardData {
    int id = 0;
    int siteType = 0;
    int itemId = 0;
    int awardType = 0;  // 1 large, 2 medium, 3 small
    std::string awardName;
    int ariseLevel = 0;
    int weight = 0;
    std::string itemNumber;  // "least|greatest"
    std::string range;
    int coefficient = 0;
};
BOOST_DESCRIBE_STRUCT(SiteAwardData, (), (id, siteType, itemId, awardType, awardName, ariseLevel, weight, itemNumber, range, coefficient))
