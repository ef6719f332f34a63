#include "server/rules.h"

#include <algorithm>
#include <ctime>
#include <sstream>

namespace server {

std::vector<protocol::Id> idsIn(const std::string& text)
{
    std::vector<protocol::Id> ids;
    std::istringstream list(text);
    for (std::string id; std::getline(list, id, ',');)
        if (!id.empty() && std::ranges::count(ids, protocol::Id(id)) == 0) ids.emplace_back(id);
    return ids;
}

static std::tm localTime(std::int64_t milliseconds)
{
    std::time_t seconds = milliseconds / 1000;
    std::tm time{};
    localtime_r(&seconds, &time);
    return time;
}

std::int64_t localDay(std::int64_t milliseconds) { return (milliseconds / 1000 + localTime(milliseconds).tm_gmtoff) / (24 * 60 * 60); }

int localHour(std::int64_t milliseconds) { return localTime(milliseconds).tm_hour; }

}  // namespace server
