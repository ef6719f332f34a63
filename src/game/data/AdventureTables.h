#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

struct ChapterData {
    int id = 0;  // normal chapters from 1, elite chapters from 100, without gaps
    int type = 0;
    std::string name;
    int preId = 0;
    int nextId = 0;
    int levelLimit = 0;
    int starTotal = 0;
    std::array<int, 3> treasureItemIds{};
    std::string resIcon;
    std::string resMap;
    std::string resSound;
};
BOOST_DESCRIBE_STRUCT(ChapterData, (), (id, type, name, preId, nextId, levelLimit, starTotal, treasureItemIds, resIcon, resMap, resSound))

/// A place to fight: every fight names one for its battle map and music.
struct SectionData {
    int id = 0;
    int chapterDataId = 0;
    std::string name;
    int type = 0;
    int difficulty = 0;  // story: how many difficulties; activity dungeons: the grade
    int level = 0;
    int dailyTimes = 0;
    int needStamina = 0;
    int rewardSilver = 0;
    int rewardSpirit = 0;
    std::array<int, 13> rewardItemIds{};
    std::array<int, 13> rewardItemMaxCounts{};
    std::array<int, 13> rewardItemRates{};
    std::string icon;
    int x = 0;
    int y = 0;
    int nextId = 0;
    int preId = 0;
    int needPassId = 0;
    std::string resFightMap;
    std::string resSound;
    int wave = 0;
    int monsterDataId = 0;
    int fightScenarioDataId = 0;
    int acceptQuestScenarioDataId = 0;
    int endQuestScenarioDataId = 0;
};
BOOST_DESCRIBE_STRUCT(SectionData, (),
    (id, chapterDataId, name, type, difficulty, level, dailyTimes, needStamina, rewardSilver, rewardSpirit, rewardItemIds, rewardItemMaxCounts,
        rewardItemRates, icon, x, y, nextId, preId, needPassId, resFightMap, resSound, wave, monsterDataId, fightScenarioDataId,
        acceptQuestScenarioDataId, endQuestScenarioDataId))

struct IntervalData {
    int id = 0;  // an activity-dungeon section
    std::array<int, 3> rewardItemIds{};
    std::array<int, 3> weights{};
};
BOOST_DESCRIBE_STRUCT(IntervalData, (), (id, rewardItemIds, weights))

/// Who stands in a section. Only the server asks.
struct MonsterData {
    int id = 0;                     // the section
    int level = 0;                  // of the fighters
    int exp = 0;                    // that a victory gives
    std::array<int, 3> attack{};    // for each difficulty, in percent of what such a hero has at this level
    std::array<int, 3> life{};      // the same
    std::array<int, 18> heroIds{};  // by wave and seat, 0 for none
};
BOOST_DESCRIBE_STRUCT(MonsterData, (), (id, level, exp, attack, life, heroIds))
