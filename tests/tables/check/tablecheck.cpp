// Says what is wrong in the tables: all of them, or those that the arguments name.
#include "tests/tables/check/check.h"

#include <algorithm>
#include <fstream>
#include <iostream>
#include <iterator>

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
    return faults ? 1 : 0;
}
