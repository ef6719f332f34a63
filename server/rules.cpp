#include "server/rules.h"

#include <algorithm>
#include <sstream>

#include "game/data/CoreTables.h"
#include "server/refusal.h"

namespace server {

std::vector<protocol::Id> idsIn(const std::string& text, std::size_t most)
{
    std::vector<protocol::Id> ids;
    std::istringstream list(text);
    for (std::string id; std::getline(list, id, ',');) {
        if (id.empty() || std::ranges::count(ids, protocol::Id(id)) > 0) continue;
        require(ids.size() < most, notPossible);
        ids.emplace_back(id);
    }
    return ids;
}

std::vector<protocol::EntryId> entriesIn(const std::string& text, std::size_t most)
{
    std::vector<protocol::EntryId> entries;
    for (const protocol::Id& id : idsIn(text, most)) entries.push_back(protocol::EntryId{std::atoi(id.text().c_str())});
    return entries;
}

bool isOpen(int feature, int level)
{
    const auto row = DataCache::getModuleOpenData(feature);
    return row && level >= row->openLevel;
}

}  // namespace server
