#include "stage/sound/mixer.h"

#include <SDL.h>
#include <algorithm>
#include <limits>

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
    Mix_AllocateChannels(effectsAtOnce);
    std::unique_ptr<Mixer> mixer(new Mixer);
    Mix_SetPostMix([](void* finish, Uint8* bytes,
                       int size) { (*static_cast<Finish*>(finish))(reinterpret_cast<float*>(bytes), size / sizeof(float) / channels); },
        &mixer->finish_);
    Mix_HookMusic(
        [](void* music, Uint8* bytes, int size) { (*static_cast<Music*>(music))(reinterpret_cast<float*>(bytes), size / sizeof(float) / channels); },
        &mixer->music_);
    return mixer;
}

Mixer::~Mixer()
{
    Mix_HaltChannel(-1);
    Mix_HookMusic(nullptr, nullptr);
    effects_.clear(), latest_ = {};
    Mix_SetPostMix(nullptr, nullptr);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Mixer::playMusic(const std::string& place)
{
    if (Mix_Playing(-1) == 0) effects_.clear();  // another place has other sounds
    if (auto tune = Tune::open(place)) return music_.play(std::move(tune)), true;
    log("sound: music that cannot be played: " + place);
    return false;
}

/// One after the other: the game needs the other cores.
Mixer::Effect& Mixer::effect(const std::vector<std::string>& recordings)
{
    Effect& effect = effects_[recordings.front()];
    if (!effect.recordings.empty()) return effect;
    for (const std::string& place : recordings) {
        const auto work = [bytes = readFile(place).value_or(""), before = latest_] {
            if (before.valid()) before.wait();
            return decode(bytes);
        };
        effect.recordings.push_back(latest_ = std::async(std::launch::async, work).share());
    }
    return effect;
}

double Mixer::playEffect(const std::vector<std::string>& recordings, double from)
{
    Effect& effect = this->effect(recordings);
    if (finish_.heard() < effect.freeAt) return 0;  // three who fall together fall once
    effect.freeAt = finish_.heard() + oneSound;
    const std::size_t next = effect.next++ % recordings.size();
    const Mix_Chunk* whole = effect.recordings[next].get().get();
    if (!whole) {
        log("sound: effect that cannot be played: " + recordings[next]);
        effect.freeAt = std::numeric_limits<std::uint64_t>::max();
        return 0;
    }
    int channel = 0;
    while (channel < effectsAtOnce && Mix_Playing(channel)) ++channel;
    if (channel == effectsAtOnce) return 0;  // no place free: not heard

    constexpr Uint32 moment = sizeof(float) * channels;
    const Uint32 skipped = std::min(whole->alen, Uint32(from * frequency) * moment);
    Mix_Chunk& rest = playing_[std::size_t(channel)] = *whole;
    rest.abuf += skipped, rest.alen -= skipped;
    if (skipped > 0) finish_.cut();
    Mix_PlayChannel(channel, &rest, 0);
    return double(rest.alen / moment) / frequency;
}

void Mixer::holdEffects(bool hold) { hold ? Mix_Pause(-1) : Mix_Resume(-1); }

}  // namespace stage
