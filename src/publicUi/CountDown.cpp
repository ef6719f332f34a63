#include "publicUi/CountDown.h"

#include "utils/DateUtils.h"

void CountDown::start(std::int64_t milliseconds, std::function<void()> ended)
{
    stop();
    end_ = stage::App::get().clock().milliseconds() + milliseconds;
    ended_ = nullptr;
    tick();
    if (left() == 0) return;
    ended_ = std::move(ended);
    timer_ = stage::App::get().scheduler().every(
        1, [this] { tick(); }, text_.lifetime());
}

void CountDown::stop()
{
    if (stage::App* app = stage::App::current(); app && timer_) app->scheduler().remove(std::exchange(timer_, 0));
}

std::int64_t CountDown::left() const { return std::max<std::int64_t>(0, end_ - stage::App::get().clock().milliseconds()); }

void CountDown::tick()
{
    text_.setText(before_ + DateUtils::getTimeString(double(left()), true) + after_);
    if (left() > 0) return;
    stop();
    if (const auto ended = std::exchange(ended_, nullptr)) ended();  // which may end this, or start it again
}
