// The game's settings by their keys. What both ends reckon with them stands in game/rules.
#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "libs/Singleton.h"

class GameConstManager : public Singleton<GameConstManager> {
public:
    GameConstManager();

    // 0, zeros or "" when there is no such setting.
    int getNumber(std::string_view key) const;
    const std::array<int, 5>& getNumbers(std::string_view key) const;
    const std::string& getString(std::string_view key) const;

    /// The player's level from which a place can be taken: 1 to 6 in the line-up, 11 to 16 for backups.
    std::optional<int> getLineupOpenLevel(int place) const { return at(lineupLevels_, place); }
    /// The highest place that is open at a level.
    int getLevelOpenLineup(int level) const;
    std::optional<int> getStarStoneOpenLevel(int slot) const { return at(starStoneLevels_, slot); }

private:
    using Numbers = std::map<int, int>;
    static std::optional<int> at(const Numbers& numbers, int key);

    Numbers lineupLevels_, starStoneLevels_;
};
