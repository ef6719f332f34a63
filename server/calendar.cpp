/*
 * Turns moments in milliseconds into local days, dates and hours, and finds the next moment of a
 * timetable. All of it follows the time zone of the process. Hours reads a text such as "Mon Fri
 * 8:30 20:00" once into a mask of weekdays and sorted minutes of the day, which next then searches
 * day by day.
 */
#include "server/calendar.h"

#include <algorithm>
#include <charconv>
#include <ctime>
#include <iterator>
#include <stdexcept>

namespace server {
namespace {

// In the order of tm_wday, as the index is compared with it and serves as the bit in weekdays_.
constexpr std::string_view weekdays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};

int minutesIn(std::string_view word)
{
    // What can't be read stays -1 and is refused below: "8:30" gives 510, while "8" without
    // minutes throws.
    int hour = -1, minute = -1;
    const char* end = word.data() + word.size();
    const char* colon = std::from_chars(word.data(), end, hour).ptr;
    if (colon != end && *colon == ':') std::from_chars(colon + 1, end, minute);
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59) throw std::invalid_argument("neither a weekday nor an hour: " + std::string(word));
    return hour * 60 + minute;
}

}  // namespace

std::tm localTime(std::int64_t milliseconds)
{
    const std::time_t seconds = milliseconds / 1000;
    std::tm time{};
    localtime_r(&seconds, &time);
    return time;
}

// The offset is added before the division, so that the day changes at local midnight: 23:30 UTC is
// already the next day at one hour east.
std::int64_t localDay(std::int64_t milliseconds) { return (milliseconds / 1000 + localTime(milliseconds).tm_gmtoff) / (24 * 60 * 60); }

int weekdayOf(std::int64_t localDay) { return int((localDay + 4) % 7); }  // the first day of all was a Thursday

int localHour(std::int64_t milliseconds) { return localTime(milliseconds).tm_hour; }

std::string localDate(std::int64_t milliseconds)
{
    const std::tm time = localTime(milliseconds);
    char text[16];
    return {text, std::strftime(text, sizeof text, "%F", &time)};
}

int weekdayNamed(std::string_view word)
{
    const auto found = std::ranges::find(weekdays, word);
    return found == std::end(weekdays) ? -1 : int(found - std::begin(weekdays));
}

Hours::Hours(std::string_view text)
{
    while (!text.empty()) {
        const std::string_view word = text.substr(0, text.find(' '));
        // Also drops the space, except after the last word, where there is none. A second space in
        // a row would give an empty word, which minutesIn refuses.
        text.remove_prefix(std::min(text.size(), word.size() + 1));
        if (int day = weekdayNamed(word); day >= 0) weekdays_ |= 1u << day;
        else minutes_.push_back(minutesIn(word));
    }
    if (minutes_.empty()) throw std::invalid_argument("no hour is named");
    // Hours without a weekday hold on all seven.
    if (!weekdays_) weekdays_ = 0b1111111;
    std::ranges::sort(minutes_);
}

std::int64_t Hours::next(std::int64_t after) const
{
    const std::tm today = localTime(after);
    // Ends because the constructor makes sure of at least one hour and one weekday.
    for (int days = 0;; ++days)
        for (int minute : minutes_) {
            std::tm time{};
            time.tm_year = today.tm_year;
            time.tm_mon = today.tm_mon;
            // May pass the end of the month; mktime carries it over, and January 32 becomes
            // February 1.
            time.tm_mday = today.tm_mday + days;
            time.tm_hour = minute / 60;
            time.tm_min = minute % 60;
            time.tm_isdst = -1;
            const std::int64_t moment = std::mktime(&time) * std::int64_t{1000};
            // Tested after mktime, which fills in tm_wday. The moment must be later than the given
            // one: with "Fri 8:00 20:00", Friday 20:00 sharp leads to 8:00 a week later.
            if (moment > after && weekdays_ >> time.tm_wday & 1) return moment;
        }
}

}  // namespace server
