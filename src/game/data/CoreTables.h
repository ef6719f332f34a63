#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

/// A game setting, looked up by its key: a number, a few numbers or a text of pairs.
struct GameConstData {
    int id = 0;
    std::string key;
    std::string name;
    int value = 0;
    std::array<int, 5> values{};
    std::string strValue;
};
BOOST_DESCRIBE_STRUCT(GameConstData, (), (id, key, name, value, values, strValue))

struct ModuleOpenData {
    int id = 0;
    std::string name;
    int openLevel = 0;
    std::string clientIdentity;  // the screen that holds the entry
};
BOOST_DESCRIBE_STRUCT(ModuleOpenData, (), (id, name, openLevel, clientIdentity))

struct TextData {
    int id = 0;        // the server's error number
    std::string text;  // "{}" takes a parameter of the error
};
BOOST_DESCRIBE_STRUCT(TextData, (), (id, text))

struct EffectTypeData {
    int id = 0;
    std::string name;
    std::string intro;
};
BOOST_DESCRIBE_STRUCT(EffectTypeData, (), (id, name, intro))

struct ExpData {
    int id = 0;          // the player's level
    int upgradeExp = 0;  // from this level to the next
    int totalExp = 0;
};
BOOST_DESCRIBE_STRUCT(ExpData, (), (id, upgradeExp, totalExp))
