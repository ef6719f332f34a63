// The sound card.
#pragma once
#include <future>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "stage/sound/effects.h"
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
    void holdEffects(bool hold) { effects_.hold(hold); }

private:
    Mixer() = default;

    /// Decoded once, beside the game: a battle asks for the same few dozens of times.
    using Coming = std::shared_future<std::shared_ptr<const Recording>>;
    struct Effect {
        std::vector<Coming> recordings;
        std::size_t next = 0;
        std::uint64_t freeAt = 0;
    };
    Effect& effect(const std::vector<std::string>& recordings);
    void mix(float* samples, std::size_t pairs);  // the audio thread

    Music music_;
    Effects effects_;
    std::unordered_map<std::string, Effect> loaded_;  // by their first recordings
    Coming latest_;
    Finish finish_;
};

}  // namespace stage
