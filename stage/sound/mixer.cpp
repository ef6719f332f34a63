#include "stage/sound/mixer.h"

#include <SDL.h>
#include <limits>

#include "stage/files/disk.h"
#include "stage/log.h"

namespace stage {
namespace {

constexpr int frequency = 44100, channels = 2, samplesAtOnce = 1024;
constexpr int effectsAtOnce = 32;
constexpr Uint64 oneSound = 60;  // milliseconds within which the ear hears one

/// Closes the memory itself: the library forgets to when it does not know the format.
std::shared_ptr<Mix_Chunk> decode(const std::string& bytes)
{
    SDL_RWops* memory = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    if (!memory) return nullptr;
    const std::shared_ptr<Mix_Chunk> effect(Mix_LoadWAV_RW(memory, 0), [](Mix_Chunk* chunk) { Mix_FreeChunk(chunk); });
    SDL_RWclose(memory);
    SDL_TLSCleanup();  // the library's last error on this thread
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
    Mix_Init(MIX_INIT_OGG);  // not safe on two threads at once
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
    effects_.clear(), latest_ = {};
    Mix_SetPostMix(nullptr, nullptr);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Mixer::playMusic(const std::string& place)
{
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

/// One after the other: the game needs the other cores.
Mixer::Effect& Mixer::effect(const std::string& place)
{
    Effect& effect = effects_[place];
    if (effect.chunk.valid()) return effect;
    const auto work = [bytes = readFile(place).value_or(""), before = latest_] {
        if (before.valid()) before.wait();
        return decode(bytes);
    };
    effect.chunk = latest_ = std::async(std::launch::async, work).share();
    return effect;
}

void Mixer::playEffect(const std::string& place)
{
    Effect& effect = this->effect(place);
    const Uint64 now = SDL_GetTicks64();
    if (now < effect.freeAt) return;  // three who fall together fall once
    effect.freeAt = now + oneSound;
    if (Mix_Chunk* chunk = effect.chunk.get().get()) {
        Mix_PlayChannel(-1, chunk, 0);  // no place free: not heard
        return;
    }
    log("sound: effect that cannot be played: " + place);
    effect.freeAt = std::numeric_limits<Uint64>::max();
}

void Mixer::holdEffects(bool hold) { hold ? Mix_Pause(-1) : Mix_Resume(-1); }

}  // namespace stage
