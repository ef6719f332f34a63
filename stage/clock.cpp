#include "stage/clock.h"

#include <chrono>
#include <cmath>
#include <ctime>
#include <fstream>
#include <string>
#ifdef __APPLE__
#include <TargetConditionals.h>
#endif

namespace stage {
namespace {

std::int64_t millisecondsOf(auto clocksTime) { return std::chrono::duration_cast<std::chrono::milliseconds>(clocksTime.time_since_epoch()).count(); }

/// The machine's clock is looked at once only: a countdown must not halt because somebody sets it.
std::int64_t realStart() { return millisecondsOf(std::chrono::system_clock::now()) - millisecondsOf(SteadyClock::now()); }

}  // namespace

Clock::Clock(bool real, std::int64_t start) : real_(real), start_(real ? realStart() : start) {}

std::int64_t Clock::milliseconds() const { return start_ + (real_ ? millisecondsOf(SteadyClock::now()) : std::llround(stepped_ * 1000)); }

void Clock::step(double seconds) { stepped_ += seconds; }

DateTime Clock::local(std::int64_t seconds)
{
    const std::time_t time = seconds;
    std::tm parts{};
#ifdef _WIN32
    localtime_s(&parts, &time);
#else
    localtime_r(&time, &parts);
#endif
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec};
}

SteadyClock::time_point SteadyClock::now()
{
#ifdef CLOCK_BOOTTIME
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return time_point(std::chrono::seconds(now.tv_sec) + std::chrono::nanoseconds(now.tv_nsec));
#else
    return time_point(std::chrono::steady_clock::now().time_since_epoch());
#endif
}

const char* platformName()
{
#if defined(__ANDROID__)
    return "android";
#elif defined(_WIN32)
    return "windows";
#elif defined(__APPLE__)
    return TARGET_OS_IPHONE ? "ios" : "mac";
#else
    return "unknown";
#endif
}

double processorSeconds() { return double(std::clock()) / CLOCKS_PER_SEC; }

long memoryKilobytes()
{
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmRSS:")) return std::stol(line.substr(6));
    return 0;
}

}  // namespace stage
