/*
 * Holds ids of a hero, equipment or pet, 0 where none is given.
 */
#pragma once
#include <boost/describe.hpp>

struct DebrisColumns {
    int heroDataId = 0;
    int equipDataId = 0;
    int petDataId = 0;
    int needCount = 0;
};
BOOST_DESCRIBE_STRUCT(DebrisColumns, (), (heroDataId, equipDataId, petDataId, needCount))
