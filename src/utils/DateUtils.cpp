#include "utils/DateUtils.h"

#include <fmt/format.h>

#include "stage/log.h"

std::string DateUtils::toTwoWei(std::int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); }

std::string DateUtils::getTimeString(double milliseconds, bool withHours)
{
    if (milliseconds <= 0) return withHours ? "00:00:00" : "00:00";
    const auto seconds = std::int64_t(milliseconds / 1000);
    if (withHours) return getLastTimeStringBySecond(double(seconds));
    return toTwoWei(seconds / 60) + ":" + toTwoWei(seconds % 60);
}

std::string DateUtils::getTimeStringBySecond(double seconds)
{
    const auto whole = std::int64_t(seconds);
    return fmt::format("{}小时{}分钟{}秒", whole / 3600, whole / 60 % 60, whole % 60);
}

std::string DateUtils::getLastTimeStringBySecond(double seconds)
{
    const auto whole = std::int64_t(seconds);
    return toTwoWei(whole / 3600) + ":" + toTwoWei(whole / 60 % 60) + ":" + toTwoWei(whole % 60);
}

std::string DateUtils::getFormatedTimeByDate(const std::optional<stage::DateTime>& date, Mode mode)
{
    if (!date) return "-:-:-";
    const std::string day = fmt::format("{}-{:02}-{:02}", date->year, date->month, date->day);
    const std::string chineseDay = fmt::format("{}年{:02}月{:02}日 ", date->year, date->month, date->day);
    const std::string minutes = fmt::format("{:02}:{:02}", date->hour, date->minute), time = fmt::format("{}:{:02}", minutes, date->second);
    switch (mode) {
    case Mode::DateTime: return day + " " + time;
    case Mode::ChineseDateTime: return chineseDay + time;
    case Mode::Time: return time;
    case Mode::Date: return day;
    case Mode::DateMinutes: return day + " " + minutes;
    case Mode::Minutes: return minutes;
    case Mode::ChineseDate: return chineseDay;
    }
    return "unknown time format mode";
}

double DateUtils::resetCurTimeClock()
{
    curTime = stage::processorSeconds();
    stage::log(fmt::format("===>curTime:{}", *curTime));
    return *curTime;
}

double DateUtils::getCurTimeClockDur(const std::string& tag)
{
    const double now = stage::processorSeconds(), passed = now - curTime.value_or(now);
    stage::log(fmt::format("===>curTimeTag {} timeDuration:{}", tag, passed));
    curTime = now;
    return passed;
}
