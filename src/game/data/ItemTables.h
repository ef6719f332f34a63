#pragma once
#include <array>
#include <boost/describe.hpp>
#include <string>

#include "game/data/TableNames.h"

/// What every kind of item can have. The last four belong to some kinds only and are empty for the others.
struct ItemColumns {
    int id = 0;  // one id space for all kinds; 1 to 6 are the currencies
    std::string name;
    std::string icon;
    std::string intro;
    int category = 0;  // the pack it lies in, 0 for heroes
    int rarity = 0;
    int quality = 0;
    int type = 0;              // props, equipment, treasures; also the carry slot
    bool illustrated = false;  // listed in the handbook
    std::array<int, 3> mainAttrIds{};
    std::array<double, 3> mainAttrValues{};
};
BOOST_DESCRIBE_STRUCT(ItemColumns, (), (id, name, icon, intro, category, rarity, quality, type, illustrated, mainAttrIds, mainAttrValues))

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

struct HeroColumns {
    std::string resAvatar;
    std::string nickname;
    std::string starName;
    std::string starIntro;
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
    std::string phrasesSound;
    std::array<std::string, 5> skillSounds;  // by action type of the skill
};
BOOST_DESCRIBE_STRUCT(HeroColumns, (),
    (resAvatar, nickname, starName, starIntro, occupation, player, skillDataIds, karmaDataIds, advanceNatures, initAttack, initLife, initPhDefense,
        initMaDefense, initSpeed, force, intelligence, health, maxExp, baseExp, phrasesSound, skillSounds))

struct DebrisColumns {
    int heroDataId = 0;
    int equipDataId = 0;
    int petDataId = 0;
    int needCount = 0;
};
BOOST_DESCRIBE_STRUCT(DebrisColumns, (), (heroDataId, equipDataId, petDataId, needCount))

struct EquipColumns {
    int suitDataId = 0;
    std::array<double, 3> mainAttrLevelAdditions{};
};
BOOST_DESCRIBE_STRUCT(EquipColumns, (), (suitDataId, mainAttrLevelAdditions))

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

/// Any item. Readers ask for an id without knowing its kind, so a row answers for the columns of all kinds.
struct ItemData : ItemColumns, PropsColumns, HeroColumns, DebrisColumns, EquipColumns, PetColumns, WarSoulColumns {
    std::string _class;  // the kind: the name of one of the eight below
};
BOOST_DESCRIBE_STRUCT(ItemData, (ItemColumns, PropsColumns, HeroColumns, DebrisColumns, EquipColumns, PetColumns, WarSoulColumns), ())

struct ItemObtainData {
    int id = 0;  // the item
    std::array<int, 5> sectionDataIds{};
    std::array<int, 5> dropTypes{};
};
BOOST_DESCRIBE_STRUCT(ItemObtainData, (), (id, sectionDataIds, dropTypes))
