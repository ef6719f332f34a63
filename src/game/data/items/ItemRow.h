#pragma once
#include "game/data/items/DebrisColumns.h"
#include "game/data/items/EquipColumns.h"
#include "game/data/items/HeroColumns.h"
#include "game/data/items/HeroLooks.h"
#include "game/data/items/PetColumns.h"
#include "game/data/items/PropsColumns.h"
#include "game/data/items/WarSoulColumns.h"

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

/// A row of the table ItemData with the columns of all kinds. Who only reads them asks ItemData.
struct ItemRow : ItemColumns, PropsColumns, HeroColumns, HeroLooks, DebrisColumns, EquipColumns, PetColumns, WarSoulColumns {
    std::string _class;  // the kind, by its name: a table writes it in brackets above the rows
};
BOOST_DESCRIBE_STRUCT(ItemRow, (ItemColumns, PropsColumns, HeroColumns, HeroLooks, DebrisColumns, EquipColumns, PetColumns, WarSoulColumns), (_class))
