#pragma once
#include <boost/describe.hpp>
#include <string>

struct GuildPropsData {
    int id = 0;
    int itemId = 0;
    int amount = 0;
    int contribute = 0;
    int times = 0;
    int openLevel = 0;  // of the inn
};
BOOST_DESCRIBE_STRUCT(GuildPropsData, (), (id, itemId, amount, contribute, times, openLevel))

struct GuildTreasureData {
    int id = 0;
    int itemId = 0;
    int amount = 0;
    int contribute = 0;
    int times = 0;
    int weight = 0;
};
BOOST_DESCRIBE_STRUCT(GuildTreasureData, (), (id, itemId, amount, contribute, times, weight))

/// What a kowtow gives; the id is the temple's level, from 0.
struct TempleRewardsData {
    int id = 0;
    int prestige = 0;
    int silver = 0;
    int stamina = 0;
};
BOOST_DESCRIBE_STRUCT(TempleRewardsData, (), (id, prestige, silver, stamina))

/// Construction points that each building needs to reach the level.
struct GuildUpgradeData {
    int id = 0;
    int saloon = 0;
    int shop = 0;
    int temple = 0;
    int adventure = 0;
};
BOOST_DESCRIBE_STRUCT(GuildUpgradeData, (), (id, saloon, shop, temple, adventure))

struct GuildTemplateData {
    int id = 0;
    std::string content;  // "${name}" takes a value
};
BOOST_DESCRIBE_STRUCT(GuildTemplateData, (), (id, content))

struct GuildAdventureData {
    int id = 0;
    std::string name;
    int openLevel = 0;
};
BOOST_DESCRIBE_STRUCT(GuildAdventureData, (), (id, name, openLevel))
