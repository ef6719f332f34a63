/*
 * Plain rows of ids, names and positions for scenes and their figures; a member added here must
 * also join its describe list, or generic code won't see it.
 */
#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

struct NpcData {
    int id = 0;
    std::string name;
    std::string resPath;
    int x = 0;
    int y = 0;
    int nameX = 0;
    int nameY = 0;
    std::string funcName;
    int sceneDataId = 0;
};
BOOST_DESCRIBE_STRUCT(NpcData, (), (id, name, resPath, x, y, nameX, nameY, funcName, sceneDataId))

struct SceneData {
    int id = 0;
    std::string name;
    std::string resName;
    std::array<int, 5> npcIds{};
};
BOOST_DESCRIBE_STRUCT(SceneData, (), (id, name, resName, npcIds))
