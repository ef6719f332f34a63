#include "stage/sound/mixer.h"

#include <SDL.h>
#include <algorithm>

#include "stage/log.h"

namespace stage {
namespace {

constexpr int frequency = 44100, channels = 2, samplesAtOnce = 1024;
constexpr std::uint64_t oneSound = 60;  // milliseconds within which the ear hears one

/// Closes the file itself: the library forgets to when it does not know the format.
Mix_Chunk* decode(const std::string& place)
{
    SDL_RWops* file = SDL_RWFromFile(place.c_str(), "rb");
    if (!file) return nullptr;
    Mix_Chunk* effect = Mix_LoadWAV_RW(file, 0);
    SDL_RWclose(file);
    return effect;
}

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
    Mix_AllocateChannels(effectsAtOnce);
    std::unique_ptr<Mixer> mixer(new Mixer);
    Mix_SetPostMix([](void* finish, Uint8* bytes,
                       int size) { (*static_cast<Finish*>(finish))(reinterpret_cast<float*>(bytes), size / sizeof(float) / channels); },
        &mixer->finish_);
    return mixer;
}

Mixer::~Mixer()
{
    Mix_HaltChannel(-1);
    stopMusic();
    effects_.clear();
    Mix_SetPostMix(nullptr, nullptr);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Mixer::playMusic(const std::string& place)
{
    if (Mix_Playing(-1) == 0) effects_.clear();  // another place has other sounds
    music_.reset(Mix_LoadMUS(place.c_str()));
    if (music_ && Mix_PlayMusic(music_.get(), -1) == 0) return true;
    log("sound: music that cannot be played: " + place);
    return false;
}

void Mixer::stopMusic()
{
    if (Mix_PlayingMusic() && !Mix_PausedMusic()) finish_.cut();
    Mix_HaltMusic();
    music_.reset();
}

void Mixer::holdMusic(bool hold) { hold ? Mix_PauseMusic() : Mix_ResumeMusic(); }

void Mixer::playEffect(const std::vector<std::string>& recordings, double from)
{
    Effect& effect = effects_[recordings.front()];
    if (finish_.heard() < effect.freeAt) return;  // three who fall together fall once
    effect.freeAt = finish_.heard() + oneSound;
    const std::string& place = recordings[effect.next++ % recordings.size()];
    auto found = effect.decoded.find(place);
    if (found == effect.decoded.end()) {
        found = effect.decoded.try_emplace(place, decode(place), Mix_FreeChunk).first;
        if (!found->second) log("sound: effect that cannot be played: " + place);
    }
    const Mix_Chunk* whole = found->second.get();
    int channel = 0;
    while (channel < effectsAtOnce && Mix_Playing(channel)) ++channel;
    if (!whole || channel == effectsAtOnce) return;  // no place free: not heard

    constexpr Uint32 moment = sizeof(float) * channels;
    const Uint32 skipped = std::min(whole->alen, Uint32(from * frequency) * moment);
    Mix_Chunk& rest = playing_[std::size_t(channel)] = *whole;
    rest.abuf += skipped, rest.alen -= skipped;
    if (skipped > 0) finish_.cut();
    Mix_PlayChannel(channel, &rest, 0);
}

void Mixer::holdEffects(bool hold) { hold ? Mix_Pause(-1) : Mix_Resume(-1); }

}  // namespace stage
