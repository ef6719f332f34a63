#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "stage/app.h"
#include "stage/widgets/text.h"

/// A text that shows how long it is until then, "01:02:05". It goes by the clock, and so is right also after the phone has slept. Windows
/// hold it as a member.
class CountDown {
public:
    explicit CountDown(stage::Text& text, std::string before = {}, std::string after = {})
        : text_(text), before_(std::move(before)), after_(std::move(after))
    {
    }
    CountDown(const CountDown&) = delete;
    ~CountDown() { stop(); }

    /// Again: from anew. `ended` is called once the time has run out, but not when there was none left.
    void start(std::int64_t milliseconds, std::function<void()> ended = {});
    void stop();
    std::int64_t left() const;

private:
    void tick();

    stage::Text& text_;
    const std::string before_, after_;
    std::function<void()> ended_;
    std::int64_t end_ = 0;
    stage::Scheduler::Id timer_ = 0;
};
