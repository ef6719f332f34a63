// Durations and dates as the texts that count-downs and lists show.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "stage/clock.h"

struct DateUtils {
    static std::string toTwoWei(std::int64_t number);
    /// "01:02:05", or "62:05" without hours. Zeros for a time that has run out.
    static std::string getTimeString(double milliseconds, bool withHours = false);
    static std::string getTimeStringBySecond(double seconds);      // "1小时2分钟5秒"
    static std::string getLastTimeStringBySecond(double seconds);  // "01:02:05"
    static std::string getLastTimeStringByMS(double milliseconds) { return getLastTimeStringBySecond(milliseconds / 1000); }

    enum class Mode { DateTime = 1, ChineseDateTime, Time, Date, DateMinutes, Minutes, ChineseDate };
    static std::string getFormatedTimeByDate(const std::optional<stage::DateTime>& date, Mode mode);

    // How long a screen takes to build, in processor time.
    static double resetCurTimeClock();
    static double getCurTimeClockDur(const std::string& tag);

private:
    static inline std::optional<double> curTime;
};
