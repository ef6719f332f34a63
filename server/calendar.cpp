#include "server/calendar.h"

#include <algorithm>
#include <charconv>
#include <ctime>
#include <iterator>
#include <stdexcept>

namespace server {
namespace {

constexpr std::string_view weekdays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};

int minutesIn(std::string_view word)
{
    int hour = -1, minute = -1;
    const char* end = word.data() + word.size();
    const char* colon = std::from_chars(word.data(), end, hour).ptr;
    if (colon != end && *colon == ':') std::from_chars(colon + 1, end, minute);
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59) throw std::invalid_argument("neither a weekday nor an hour: " + std::string(word));
    return hour * 60 + minute;
}

}  // namespace

int weekdayNamed(std::string_view word)
{
    auto found = std::find(std::begin(weekdays), std::end(weekdays), word);
    return found == std::end(weekdays) ? -1 : static_cast<int>(found - std::begin(weekdays));
}

Hours::Hours(std::string_view text)
{
    while (!text.empty()) {
        std::string_view word = text.substr(0, text.find(' '));
        text.remove_prefix(std::min(text.size(), word.size() + 1));
        if (int day = weekdayNamed(word); day >= 0) weekdays_ |= 1u << day;
        else minutes_.push_back(minutesIn(word));
    }
    if (minutes_.empty()) throw std::invalid_argument("no hour is named");
    if (!weekdays_) weekdays_ = 0b1111111;
    std::sort(minutes_.begin(), minutes_.end());
}

std::int64_t Hours::next(std::int64_t after) const
{
    std::time_t seconds = after / 1000;
    std::tm today{};
    localtime_r(&seconds, &today);
    for (int days = 0;; ++days)
        for (int minute : minutes_) {
            std::tm time{};
            time.tm_year = today.tm_year;
            time.tm_mon = today.tm_mon;
            time.tm_mday = today.tm_mday + days;
            time.tm_hour = minute / 60;
            time.tm_min = minute % 60;
            time.tm_isdst = -1;
            std::int64_t moment = std::mktime(&time) * std::int64_t{1000};
            if (moment > after && weekdays_ >> time.tm_wday & 1) return moment;
        }
}

}  // namespace server
