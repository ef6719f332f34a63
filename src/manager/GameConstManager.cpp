#include "manager/GameConstManager.h"

#include "game/data/CoreTables.h"
#include "game/rules/Rules.h"
#include "protocol/game_model_const.h"

using Const = protocol::GameModelConst;

GameConstManager::GameConstManager()
    : lineupLevels_(rules::openLevels(Const::GameConstData_KEY_FORMATION_OPEN_LEVEL)),
      starStoneLevels_(rules::openLevels(Const::GameConstData_KEY_WARSOUL_COUNT_OPEN_LEVEL))
{
}

int GameConstManager::getNumber(std::string_view key) const { return rules::constant(key).value; }
const std::array<int, 5>& GameConstManager::getNumbers(std::string_view key) const { return rules::constant(key).values; }
const std::string& GameConstManager::getString(std::string_view key) const { return rules::constant(key).strValue; }

std::optional<int> GameConstManager::at(const Numbers& numbers, int key)
{
    const auto found = numbers.find(key);
    return found == numbers.end() ? std::optional<int>() : found->second;
}

int GameConstManager::getLevelOpenLineup(int level) const
{
    int highest = 1;
    for (const auto& [place, openLevel] : lineupLevels_)
        if (openLevel <= level) highest = std::max(highest, place);
    return highest;
}
