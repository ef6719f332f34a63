#include "server/rules.h"

#include <algorithm>
#include <ctime>
#include <sstream>

#include "game/data/CoreTables.h"

namespace server {
namespace {

std::tm localTime(std::int64_t milliseconds)
{
    std::time_t seconds = milliseconds / 1000;
    std::tm time{};
    localtime_r(&seconds, &time);
    return time;
}

}  // namespace

std::vector<protocol::Id> idsIn(const std::string& text)
{
    std::vector<protocol::Id> ids;
    std::istringstream list(text);
    for (std::string id; std::getline(list, id, ',');)
        if (!id.empty() && std::ranges::count(ids, protocol::Id(id)) == 0) ids.emplace_back(id);
    return ids;
}

std::vector<protocol::EntryId> entriesIn(const std::string& text)
{
    std::vector<protocol::EntryId> entries;
    for (const protocol::Id& id : idsIn(text)) entries.push_back(protocol::EntryId{std::atoi(id.text().c_str())});
    return entries;
}

std::int64_t localDay(std::int64_t milliseconds) { return (milliseconds / 1000 + localTime(milliseconds).tm_gmtoff) / (24 * 60 * 60); }

int localHour(std::int64_t milliseconds) { return localTime(milliseconds).tm_hour; }

std::string localDate(std::int64_t milliseconds)
{
    const std::tm time = localTime(milliseconds);
    char text[16];
    return {text, std::strftime(text, sizeof text, "%F", &time)};
}

bool isOpen(int feature, int level)
{
    const auto row = DataCache::getModuleOpenData(feature);
    return row && level >= row->openLevel;
}

}  // namespace server
