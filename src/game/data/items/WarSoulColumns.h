#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

struct WarSoulColumns {
    int effectType = 0;
    std::string warSoulType;
    int initAttrValue = 0;    // of the attribute at level 0
    double levelAddAttr = 0;  // for each further one
    int addLevelExp = 0;
    int provideExp = 0;
    std::array<int, 5> belongWarSoul{};
};
BOOST_DESCRIBE_STRUCT(WarSoulColumns, (), (effectType, warSoulType, initAttrValue, levelAddAttr, addLevelExp, provideExp, belongWarSoul))
