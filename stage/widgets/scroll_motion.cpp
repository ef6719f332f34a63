#include "stage/widgets/scroll_motion.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace stage {
namespace {

constexpr double stretch = 0.4;   // how much of the finger's way counts beyond an end
constexpr double friction = 2.2;  // a swing loses this share of its speed a second, again and again
constexpr double stiffness = 14;  // of the way back from beyond an end
constexpr double slow = 15;       // points a second at which a swing is over
constexpr double fastest = 4000;
constexpr double smoothing = 0.7;  // weight of the newest frame in a finger's speed

}  // namespace

double ScrollMotion::limited(double at) const { return std::clamp(at, 0.0, range_); }

bool ScrollMotion::atEnd() const { return at_ < 0.5 || at_ > range_ - 0.5; }

void ScrollMotion::setRange(double range)
{
    range = std::max(0.0, range);
    if (range == range_) return;
    range_ = range;
    if (state_ == State::Resting) at_ = limited(at_);
    if (state_ == State::Going || state_ == State::Settling) to_ = limited(to_);
}

void ScrollMotion::stopAt(double at)
{
    at_ = at;
    speed_ = 0;
    state_ = State::Resting;
}

void ScrollMotion::put(double at)
{
    byFinger_ = false;
    stopAt(at);
}

void ScrollMotion::go(double to, double seconds)
{
    byFinger_ = false;
    if (seconds <= 0) return stopAt(to);
    state_ = State::Going;
    from_ = at_, to_ = to, elapsed_ = 0, duration_ = seconds, speed_ = 0;
}

void ScrollMotion::settle(double to)
{
    state_ = State::Settling;
    to_ = to;
}

void ScrollMotion::roll(double by)
{
    byFinger_ = true;
    settle(limited((state_ == State::Settling ? to_ : at_) + by));
}

void ScrollMotion::grab()
{
    state_ = State::Held;
    byFinger_ = true, released_ = false;
    const double beyond = at_ - limited(at_);
    finger_ = limited(at_) + beyond / stretch;
    travel_ = speed_ = 0;
}

void ScrollMotion::drag(double by)
{
    if (state_ != State::Held || range_ <= 0) return;
    finger_ += by;
    const double inside = limited(finger_);
    if (!bounce) finger_ = inside;
    const double before = std::exchange(at_, inside + (finger_ - inside) * stretch);
    travel_ += at_ - before;
}

void ScrollMotion::release() { released_ = true; }

void ScrollMotion::step(double seconds)
{
    if (seconds <= 0) return;
    if (state_ == State::Held) {
        // Between the last move and letting go there is often a frame without any.
        if (travel_ != 0 || !released_) speed_ = std::clamp(speed_ * (1 - smoothing) + travel_ / seconds * smoothing, -fastest, fastest);
        travel_ = 0;
        if (released_) state_ = State::Swinging;
        return;
    }
    if (state_ == State::Going) {
        elapsed_ += seconds;
        const double share = std::min(1.0, elapsed_ / duration_);
        at_ = from_ + (to_ - from_) * share;
        if (elapsed_ > duration_ - 0.0005) stopAt(to_);
    }
    if (state_ == State::Swinging) swing(seconds);
    else if (state_ == State::Settling) approach(seconds);
}

void ScrollMotion::swing(double seconds)
{
    if (at_ == limited(at_)) {
        const double kept = std::exp(-friction * seconds);
        at_ += speed_ * (1 - kept) / friction;
        speed_ *= kept;
        if (at_ == limited(at_)) {
            if (std::abs(speed_) < slow) stopAt(at_);
            return;
        }
    }
    if (bounce) settle(limited(at_));
    else stopAt(limited(at_));
}

/// A damped spring without overswing, worked out exactly, so that long frames change nothing.
void ScrollMotion::approach(double seconds)
{
    const double away = at_ - to_, push = speed_ + stiffness * away, kept = std::exp(-stiffness * seconds);
    at_ = to_ + (away + push * seconds) * kept;
    speed_ = (speed_ - stiffness * push * seconds) * kept;
    if (std::abs(at_ - to_) < 0.3 && std::abs(speed_) < slow) stopAt(to_);
}

}  // namespace stage
