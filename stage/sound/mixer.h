// The sound card.
#pragma once
#include <SDL_mixer.h>
#include <array>
#include <future>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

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
    void loadEffect(const std::vector<std::string>& recordings) { effect(recordings); }
    /// The next of its recordings, from so many seconds after its beginning.
    void playEffect(const std::vector<std::string>& recordings, double from);
    void holdEffects(bool hold);

private:
    Mixer() = default;

    static constexpr int effectsAtOnce = 32;
    /// Decoded once, beside the game: a battle asks for the same few dozens of times.
    using Chunk = std::shared_future<std::shared_ptr<Mix_Chunk>>;
    struct Effect {
        std::vector<Chunk> recordings;
        std::size_t next = 0;
        std::uint64_t freeAt = 0;
    };
    Effect& effect(const std::vector<std::string>& recordings);

    std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> music_{nullptr, Mix_FreeMusic};
    std::unordered_map<std::string, Effect> effects_;  // by their first recordings
    Chunk latest_;
    std::array<Mix_Chunk, effectsAtOnce> playing_{};  // what is left of them, by channel
    Finish finish_;
};

}  // namespace stage
