#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

struct PropsColumns {
    bool useable = false;
    int logicId = 0;                         // what using it does
    std::array<std::string, 7> logicParams;  // for bags and chests "item id;count" each
    int price = 0;                           // 0: can't be sold
    int gold = 0;
    int silver = 0;
    bool virtual_ = false;  // the currencies
};
BOOST_DESCRIBE_STRUCT(PropsColumns, (), (useable, logicId, logicParams, price, gold, silver, virtual_))
