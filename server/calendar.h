#pragma once

#include <cstdint>
#include <ctime>
#include <string>
#include <string_view>
#include <vector>

namespace server {

/// In milliseconds, as all moments are.
namespace spans {
constexpr std::int64_t second = 1000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;
}

std::tm localTime(std::int64_t milliseconds);
/// The day of the calendar, counted in local time.
std::int64_t localDay(std::int64_t milliseconds);
int weekdayOf(std::int64_t localDay);  // Sunday is 0
int localHour(std::int64_t milliseconds);
std::string localDate(std::int64_t milliseconds);  // such as 2027-02-28

/// Moments that come back, in local time: "22:00", "0:00 12:00" or "Sat Sun 20:30".
class Hours {
public:
    Hours(const char* text) : Hours(std::string_view(text)) {}
    Hours(std::string_view text);

    /// The first of them after that moment, both in ms since 1970.
    std::int64_t next(std::int64_t after) const;

private:
    std::vector<int> minutes_;  // of the day, in order
    unsigned weekdays_ = 0;     // a bit each, Sunday first
};

/// The weekday, Sunday 0, that a word such as "Mon" names; -1 for other words.
int weekdayNamed(std::string_view word);

}  // namespace server
