#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace server {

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
