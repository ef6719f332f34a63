#pragma once
#include <array>
#include <boost/describe.hpp>

struct HeroColumns {
    int occupation = 0;
    bool player = false;  // the player's own hero
    std::array<int, 5> skillDataIds{};
    std::array<int, 6> karmaDataIds{};
    std::array<int, 7> advanceNatures{};  // the talent of each advance level
    int initAttack = 0;
    int initLife = 0;
    int initPhDefense = 0;
    int initMaDefense = 0;
    int initSpeed = 0;
    int force = 0;
    int intelligence = 0;
    int health = 0;
    int maxExp = 0;   // above 0: a hero that only serves as experience
    int baseExp = 0;  // what such a hero gives at least
};
BOOST_DESCRIBE_STRUCT(HeroColumns, (),
    (occupation, player, skillDataIds, karmaDataIds, advanceNatures, initAttack, initLife, initPhDefense, initMaDefense, initSpeed, force,
        intelligence, health, maxExp, baseExp))
