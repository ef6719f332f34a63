#include "stage/sound/finish.h"

#include <algorithm>
#include <cmath>

namespace stage {

void Finish::operator()(float* samples, std::size_t pairs)
{
    constexpr float ceiling = 0.97f, recovery = 1 / (0.2f * 44100);
    pairs_ += pairs;
    if (pairs > 0 && cut_.exchange(false)) {
        for (int side = 0; side < 2; ++side) jump_[side] = last_[side] / gain_ - samples[side];
        left_ = fade;
    }
    for (std::size_t i = 0; i < pairs; ++i) {
        float* pair = samples + 2 * i;
        if (left_ > 0) {
            const float share = float(left_--) / fade;
            for (int side = 0; side < 2; ++side) pair[side] += jump_[side] * share;
        }
        const float peak = std::max(std::abs(pair[0]), std::abs(pair[1]));
        gain_ = std::min(gain_ + (1 - gain_) * recovery, peak > ceiling ? ceiling / peak : 1.0f);
        if (gain_ > 0.9999f) gain_ = 1;
        for (int side = 0; side < 2; ++side) last_[side] = pair[side] *= gain_;
    }
}

}  // namespace stage
