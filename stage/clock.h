// The one clock: it follows real time in play, and a test steps it by hand.
#pragma once
#include <chrono>
#include <cstdint>

namespace stage {

struct DateTime {
    int year, month, day, hour, minute, second;
};

class Clock {
public:
    /// Without real time the clock stands still between steps and starts at `start`, in milliseconds since 1970.
    explicit Clock(bool real, std::int64_t start = 1'767'225'600'000);

    std::int64_t milliseconds() const;
    std::int64_t seconds() const { return milliseconds() / 1000; }
    void step(double seconds);  // of a clock stepped by hand

    static DateTime local(std::int64_t seconds);

private:
    bool real_;
    double stepped_ = 0;
    std::int64_t start_;
};

/// For measuring how much time has passed: it goes on while the machine sleeps, which the standard's steady clock does not on every system.
struct SteadyClock {
    using duration = std::chrono::nanoseconds;
    using rep = duration::rep;
    using period = duration::period;
    using time_point = std::chrono::time_point<SteadyClock>;
    static constexpr bool is_steady = true;
    static time_point now();
};

/// "ios", "android", "windows", "mac" or "unknown".
const char* platformName();
double processorSeconds();
long memoryKilobytes();

}  // namespace stage
