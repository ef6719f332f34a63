#pragma once
#include <boost/describe.hpp>
#include <string>

struct FightScenarioData {
    int id = 0;
    int sectionDataId = 0;
    int step = 0;
    int stepType = 0;  // 1 a line, 2 a fight of the section, 3 a scripted fight
    std::string stepTarget;
    std::string actorAvater;  // "0": the player
    std::string actorName;
    std::string content;
    int last = 0;
    int playPhase = 0;
};
BOOST_DESCRIBE_STRUCT(FightScenarioData, (), (id, sectionDataId, step, stepType, stepTarget, actorAvater, actorName, content, last, playPhase))

struct QuestScenarioData {
    static constexpr int STEP_TYPE_DIALOG = 1;
    static constexpr int STEP_TYPE_SECTION_FIGHT = 2;

    int id = 0;
    int sameId = 0;  // the id of the scene's first row
    int step = 0;
    int stepCount = 0;
    int stepType = 0;
    std::string stepTarget;
    std::string actorAvater;  // "0": the player
    std::string actorName;
    std::string content;
    int last = 0;
    int nextId = 0;
};
BOOST_DESCRIBE_STRUCT(QuestScenarioData, (), (id, sameId, step, stepCount, stepType, stepTarget, actorAvater, actorName, content, last, nextId))
