#pragma once
#include <fstream>
#include <iterator>
#include <optional>
#include <string>

#include "game/data/DataCache.h"

/// The tables of the game, for whoever has no app to find them.
inline void readShippedTables()
{
    DataCache::setSource([](const std::string& name) -> std::optional<std::string> {
        std::ifstream file(SOURCE_DIR "/res/tables/" + name + ".tsv", std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(file), {});
    });
}
