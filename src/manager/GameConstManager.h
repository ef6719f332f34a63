// The game's settings by their keys, and those that hold several numbers taken apart.
#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "game/data/CoreTables.h"
#include "game/data/DataCache.h"
#include "libs/Singleton.h"

class GameConstManager : public Singleton<GameConstManager> {
public:
    GameConstManager();

    // 0, zeros or "" when there is no such setting.
    int getNumber(std::string_view key) const { return find(key).value; }
    const std::array<int, 5>& getNumbers(std::string_view key) const { return find(key).values; }
    const std::string& getString(std::string_view key) const { return find(key).strValue; }

    /// The player's level from which a place can be taken: 1 to 6 in the line-up, 11 to 16 for backups.
    std::optional<int> getLineupOpenLevel(int place) const { return at(lineupLevels_, place); }
    /// The highest place that is open at a level.
    int getLevelOpenLineup(int level) const;
    std::optional<int> getStarStoneOpenLevel(int slot) const { return at(starStoneLevels_, slot); }

    /// What one expansion of a pack adds, and by how much each costs more than the one before.
    struct PackMeta {
        int slots = 0, gold = 0;
    };
    std::optional<PackMeta> getPackMeta(int packType) const;
    /// The size up to which it can be expanded.
    int getPackExtendLimit(int packType) const { return at(packLimits_, packType).value_or(150); }

private:
    using Numbers = std::map<int, int>;
    const GameConstData& find(std::string_view key) const;
    static std::optional<int> at(const Numbers& numbers, int key);

    std::map<std::string_view, const GameConstData*> settings_;
    Numbers lineupLevels_, starStoneLevels_, packLimits_;
    std::map<int, PackMeta> packMetas_;
};
