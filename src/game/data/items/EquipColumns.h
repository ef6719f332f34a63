/*
 * Holds equipment columns; a cell "1.5,2" leaves the third addition 0.
 */
#pragma once
#include <array>
#include <boost/describe.hpp>

struct EquipColumns {
    int suitDataId = 0;
    std::array<double, 3> mainAttrLevelAdditions{};
};
BOOST_DESCRIBE_STRUCT(EquipColumns, (), (suitDataId, mainAttrLevelAdditions))
