// The sound card.
#pragma once
#include <SDL_mixer.h>
#include <future>
#include <memory>
#include <string>
#include <unordered_map>

#include "stage/sound/finish.h"

namespace stage {

class Mixer {
public:
    /// Nothing without a sound card.
    static std::unique_ptr<Mixer> open();
    ~Mixer();
    Mixer(const Mixer&) = delete;
    Mixer& operator=(const Mixer&) = delete;

    bool playMusic(const std::string& place);
    void stopMusic();
    void holdMusic(bool hold);
    void loadEffect(const std::string& place) { effect(place); }
    void playEffect(const std::string& place);
    void holdEffects(bool hold);

private:
    Mixer() = default;

    std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> music_{nullptr, Mix_FreeMusic};
    /// Decoded once, beside the game: a battle asks for the same few dozens of times.
    using Chunk = std::shared_future<std::shared_ptr<Mix_Chunk>>;
    struct Effect {
        Chunk chunk;
        Uint64 freeAt = 0;
    };
    Effect& effect(const std::string& place);

    std::unordered_map<std::string, Effect> effects_;
    Chunk latest_;
    Finish finish_;
};

}  // namespace stage
