// All rows of all tables, for those few that go through them all.
#pragma once
#include "game/data/ActivityTables.h"
#include "game/data/AdventureTables.h"
#include "game/data/ArenaTables.h"
#include "game/data/ChallengeTables.h"
#include "game/data/CityTables.h"
#include "game/data/CoreTables.h"
#include "game/data/GuideTables.h"
#include "game/data/GuildTables.h"
#include "game/data/HeroTables.h"
#include "game/data/ItemData.h"
#include "game/data/LeisureTables.h"
#include "game/data/ScenarioTables.h"
#include "game/data/ShopTables.h"
#include "game/data/SocialTables.h"
#include "game/data/TableNames.h"

// Stays empty for a type in neither list. Kinds such as HeroData are aliases of ItemData and so
// give "ItemData".
template <class Row> inline constexpr const char* tableName = "";
// A row named in both lists would be specialised twice, which doesn't compile.
#define TABLE_NAME(Row) template <> inline constexpr const char* tableName<Row> = #Row;
GAME_TABLES(TABLE_NAME)
SERVER_TABLES(TABLE_NAME)
#undef TABLE_NAME
