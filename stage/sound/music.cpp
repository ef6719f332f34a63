#include "stage/sound/music.h"

#include <algorithm>
#include <cmath>

namespace stage {
namespace {

constexpr float rate = 44100, change = 0.6f, away = 0.25f;  // seconds; 12 dB

void approach(float& value, float aim, float seconds)
{
    const float step = 1 / (seconds * rate);
    value = value < aim ? std::min(aim, value + step) : std::max(aim, value - step);
}

}  // namespace

void Music::play(std::unique_ptr<Tune> tune)
{
    stop();
    const std::lock_guard lock(door_);
    voices_.push_back({std::move(tune), voices_.empty() ? 1.0f : 0.0f});
}

void Music::stop()
{
    const std::lock_guard lock(door_);
    if (held_) voices_.clear();  // nobody hears them
    for (Voice& voice : voices_) voice.leaves = true;
}

void Music::hold(bool hold)
{
    const std::lock_guard lock(door_);
    held_ = hold;
}

void Music::stepBack(double seconds)
{
    const std::lock_guard lock(door_);
    back_ = std::max(back_, std::size_t(seconds * rate));
}

void Music::operator()(float* samples, std::size_t pairs)
{
    const std::lock_guard lock(door_);
    std::fill_n(samples, 2 * pairs, 0.0f);
    if (held_ && open_ == 0) return;
    one_.resize(2 * pairs);
    for (Voice& voice : voices_) {
        voice.tune->read(one_.data(), pairs);
        for (std::size_t i = 0; i < pairs; ++i) {
            const float aim = voice.leaves ? 0 : 1;
            if (voice.share != aim) approach(voice.share, aim, change);
            const float loud = voice.share == 1 ? 1 : std::sin(voice.share * float(M_PI / 2));  // together as loud as one
            for (std::size_t side = 2 * i; side < 2 * i + 2; ++side) samples[side] += loud * one_[side];
        }
    }
    std::erase_if(voices_, [](const Voice& voice) { return voice.leaves && voice.share == 0; });
    for (std::size_t i = 0; i < pairs; ++i) {
        approach(distance_, back_ > 0 ? away : 1, back_ > 0 ? 0.1f : 1);
        approach(open_, held_ ? 0 : 1, 0.03f);
        if (back_ > 0) --back_;
        for (std::size_t side = 2 * i; side < 2 * i + 2; ++side) samples[side] *= distance_ * open_;
    }
}

}  // namespace stage
