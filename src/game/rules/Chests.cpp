/*
 * Flattens all logicParams of a chest into one list of entries.
 */
#include "game/rules/Chests.h"

#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "game/rules/Rules.h"

namespace rules {

std::vector<ChestEntry> chestEntries(const ItemData& chest)
{
    std::vector<ChestEntry> entries;
    // Groups of fewer than two numbers are skipped; "1001;5" gets weight 1.
    for (const std::string& text : chest.props().logicParams)
        for (const auto& entry : numbersIn(text, ',', ';'))
            if (entry.size() >= 2) entries.push_back({{entry[0], entry[1]}, entry.size() > 2 ? entry[2] : 1});
    return entries;
}

}  // namespace rules
