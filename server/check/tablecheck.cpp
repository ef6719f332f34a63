// Says what is wrong in the tables: all of them, or those that the arguments name. With all of them, also what the chests give back.
#include <algorithm>
#include <fmt/format.h>
#include <fstream>
#include <iostream>
#include <iterator>

#include "server/check/check.h"

int main(int count, char** names)
{
    int faults = 0;
    for (const std::string& fault : checkTables([](const std::string& table) -> std::optional<std::string> {
             std::ifstream file(SOURCE_DIR "/res/tables/" + table + ".tsv");
             if (!file) return std::nullopt;
             return std::string(std::istreambuf_iterator<char>(file), {});
         }))
        if (count == 1 || std::any_of(names + 1, names + count, [&](const std::string& name) { return fault.starts_with(name + ":"); }))
            std::cout << fault << '\n', ++faults;
    if (count == 1)
        for (const ChestReturn& chest : buyChests())
            std::cout << fmt::format("{} {}: {:.0f} gold, gives back {:.1f} gold's worth\n", chest.chestId, chest.name, chest.cost, chest.back);
    return faults ? 1 : 0;
}
