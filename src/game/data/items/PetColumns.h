/*
 * Holds a pet's columns, mostly lists that a table writes as one comma-separated cell. The array
 * sizes are limits: readCell refuses a sixth level entry.
 */
#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

struct PetColumns {
    std::string avatar;
    std::array<int, 3> minorAttrIds{};
    std::array<double, 3> minorAttrValues{};
    std::array<int, 5> levelAttrIds{};
    std::array<double, 5> levelAttrValues{};
    std::array<int, 5> levelAttrLevels{};
    int exp = 0;
    bool disableStrengthen = false;
    bool snatch = false;  // stays on the raid list without fragments
};
BOOST_DESCRIBE_STRUCT(
    PetColumns, (), (avatar, minorAttrIds, minorAttrValues, levelAttrIds, levelAttrValues, levelAttrLevels, exp, disableStrengthen, snatch))
