#include "stage/sound/mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <limits>
#include <utility>

#include "stage/files/disk.h"
#include "stage/log.h"

namespace stage {
namespace {

constexpr int frequency = 44100, channels = 2, samplesAtOnce = 1024;
constexpr std::uint64_t oneSound = 60;  // milliseconds within which the ear hears one

}  // namespace

std::unique_ptr<Mixer> Mixer::open()
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        log("sound: no card, going on in silence");
        return {};
    }
    if (Mix_OpenAudio(frequency, AUDIO_F32SYS, channels, samplesAtOnce) != 0) {  // can fail although the start went well
        log("sound: the card does not open, going on in silence");
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return {};
    }
    Mix_Init(MIX_INIT_OGG);  // not safe on two threads at once
    Mix_AllocateChannels(0);
    std::unique_ptr<Mixer> mixer(new Mixer);
    const auto mix = [](void* all, Uint8* bytes, int size) {
        static_cast<Mixer*>(all)->mix(reinterpret_cast<float*>(bytes), std::size_t(size) / sizeof(float) / channels);
    };
    Mix_HookMusic(mix, mixer.get());
    return mixer;
}

Mixer::~Mixer()
{
    Mix_HookMusic(nullptr, nullptr);
    loaded_.clear(), latest_ = {};  // the library is needed for those that are under way
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Mixer::mix(float* samples, std::size_t pairs)
{
    music_(samples, pairs);
    effects_(samples, pairs);
    finish_(samples, pairs);
}

bool Mixer::playMusic(const std::string& place)
{
    loaded_.clear();  // another place has other sounds
    if (auto tune = Tune::open(place)) return music_.play(std::move(tune)), true;
    log("sound: music that cannot be played: " + place);
    return false;
}

/// One after the other: the game needs the other cores.
Mixer::Effect& Mixer::effect(const std::vector<std::string>& recordings)
{
    Effect& effect = loaded_[recordings.front()];
    if (!effect.recordings.empty()) return effect;
    for (const std::string& place : recordings) {
        // What it has waited for is let go: otherwise each recording would hold all that came before it.
        auto work = [bytes = readFile(place).value_or(""), before = latest_]() mutable {
            if (const Coming last = std::exchange(before, {}); last.valid()) last.wait();
            return decode(std::exchange(bytes, {}));
        };
        effect.recordings.push_back(latest_ = std::async(work).share());  // copied: where no thread can be started, it waits until it is played
    }
    return effect;
}

double Mixer::playEffect(const std::vector<std::string>& recordings, double from)
{
    Effect& effect = this->effect(recordings);
    if (finish_.heard() < effect.freeAt) return 0;  // three who fall together fall once
    effect.freeAt = finish_.heard() + oneSound;
    const std::size_t next = effect.next++ % recordings.size();
    const auto& whole = effect.recordings[next].get();
    if (!whole) {
        log("sound: effect that cannot be played: " + recordings[next]);
        effect.freeAt = std::numeric_limits<std::uint64_t>::max();
        return 0;
    }
    const std::size_t pairs = whole->size() / channels, skipped = std::min(pairs, std::size_t(from * frequency));
    if (!effects_.play(whole, skipped)) return 0;
    if (skipped > 0) finish_.cut();
    return double(pairs - skipped) / frequency;
}

}  // namespace stage
