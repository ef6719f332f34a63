#include "manager/GameConstManager.h"
#include "game/data/CoreTables.h"

#include <charconv>
#include <vector>

#include "protocol/game_model_const.h"
#include "utils/CommonUtils.h"

namespace {

/// The entries of a packed setting that have so many numbers.
std::vector<std::vector<int>> entries(const std::string& text, char betweenEntries, char betweenNumbers, std::size_t count)
{
    std::vector<std::vector<int>> all;
    for (const std::string& entry : CommonUtils::string_split(text, betweenEntries)) {
        std::vector<int> numbers;
        for (const std::string& part : CommonUtils::string_split(entry, betweenNumbers)) {
            int number = 0;
            const auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), number);
            if (error == std::errc() && end == part.data() + part.size()) numbers.push_back(number);
        }
        if (numbers.size() == count) all.push_back(std::move(numbers));
    }
    return all;
}

}  // namespace

GameConstManager::GameConstManager()
{
    using Const = protocol::GameModelConst;
    for (const GameConstData& setting : DataCache::getDataList<GameConstData>()) settings_[setting.key] = &setting;

    for (const auto& entry : entries(getString(Const::GameConstData_KEY_FORMATION_OPEN_LEVEL), '|', ';', 2)) lineupLevels_[entry[0]] = entry[1];
    for (const auto& entry : entries(getString(Const::GameConstData_KEY_WARSOUL_COUNT_OPEN_LEVEL), '|', ';', 2))
        starStoneLevels_[entry[0]] = entry[1];
    for (const auto& entry : entries(getString(Const::GameConstData_KEY_PACK_EXTEND_META), ';', '|', 3)) packMetas_[entry[0]] = {entry[1], entry[2]};
    for (const auto& entry : entries(getString(Const::KEY_PACK_EXTEND_LIMITS), ';', '|', 2)) packLimits_[entry[0]] = entry[1];
}

const GameConstData& GameConstManager::find(std::string_view key) const
{
    static const GameConstData none;
    const auto found = settings_.find(key);
    return found == settings_.end() ? none : *found->second;
}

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

std::optional<GameConstManager::PackMeta> GameConstManager::getPackMeta(int packType) const
{
    const auto found = packMetas_.find(packType);
    return found == packMetas_.end() ? std::optional<PackMeta>() : found->second;
}
