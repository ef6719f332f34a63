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
#include "stage/sound/music.h"

namespace stage {

class Mixer {
public:
    /// Nothing without a sound card.
    static std::unique_ptr<Mixer> open();
    ~Mixer();
    Mixer(const Mixer&) = delete;
    Mixer& operator=(const Mixer&) = delete;

    bool playMusic(const std::string& place);
    void stopMusic() { music_.stop(); }
    void holdMusic(bool hold) { music_.hold(hold); }
    void loadEffect(const std::vector<std::string>& recordings) { effect(recordings); }
    /// The next of its recordings, from so many seconds after its beginning. Seconds that it will be heard.
    double playEffect(const std::vector<std::string>& recordings, double from);
    void stepBack(double seconds) { music_.stepBack(seconds); }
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

    Music music_;
    std::unordered_map<std::string, Effect> effects_;  // by their first recordings
    Chunk latest_;
    std::array<Mix_Chunk, effectsAtOnce> playing_{};  // what is left of them, by channel
    Finish finish_;
};

}  // namespace stage
