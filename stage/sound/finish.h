// Finish: what goes to the sound card after everything has been added up. Nothing passes full scale, and nothing clicks that begins in its middle.
#pragma once
#include <atomic>
#include <cstddef>
#include <cstdint>

namespace stage {

class Finish {
public:
    /// Any thread: something begins or ends in the middle of its wave.
    void cut() { cut_ = true; }
    /// The audio thread: pairs of samples, left and right.
    void operator()(float* samples, std::size_t pairs);
    /// Any thread: milliseconds that have been heard so far.
    std::uint64_t heard() const { return pairs_ * 10 / 441; }

private:
    static constexpr std::size_t fade = 1323;  // 30 ms
    std::atomic<bool> cut_ = false;
    std::atomic<std::uint64_t> pairs_ = 0;
    float last_[2] = {}, jump_[2] = {};
    std::size_t left_ = 0;  // of the fade
    float gain_ = 1;
};

}  // namespace stage
