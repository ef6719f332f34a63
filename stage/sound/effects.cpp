#include "stage/sound/effects.h"

#include <algorithm>

namespace stage {

bool Effects::play(std::shared_ptr<const Recording> recording, std::size_t from)
{
    constexpr std::size_t atOnce = 32;
    const std::lock_guard lock(door_);
    if (voices_.size() == atOnce) return false;
    voices_.push_back({std::move(recording), 2 * from});
    return true;
}

void Effects::hold(bool hold)
{
    const std::lock_guard lock(door_);
    for (Voice& voice : voices_) voice.held = hold;
}

void Effects::operator()(float* samples, std::size_t pairs)
{
    const std::lock_guard lock(door_);
    for (Voice& voice : voices_) {
        if (voice.held) continue;
        const std::size_t count = std::min(2 * pairs, voice.recording->size() - voice.next);
        const std::int16_t* from = voice.recording->data() + voice.next;
        for (std::size_t i = 0; i < count; ++i) samples[i] += float(from[i]) / fullScale;
        voice.next += count;
    }
    std::erase_if(voices_, [](const Voice& voice) { return voice.next == voice.recording->size(); });
}

}  // namespace stage
