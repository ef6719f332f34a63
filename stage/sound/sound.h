// One music that repeats, and many short effects. Without a sound card everything answers the same, in silence.
#pragma once
#include <memory>
#include <set>
#include <string>
#include <string_view>

namespace stage {

class Files;
class Mixer;

class Sound {
public:
    /// Looks for a sound card only where `audible` asks for one.
    Sound(Files& files, bool audible);
    ~Sound();
    Sound(const Sound&) = delete;
    Sound& operator=(const Sound&) = delete;

    /// From the beginning, also when it plays already. A missing file ends the old music and plays none.
    void playMusic(std::string_view path);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    bool isMusicPlaying() const { return playing_; }  // also while it is paused

    /// Reads an effect beforehand, for where the game must not wait for the disk.
    void loadEffect(std::string_view path);
    /// Once. Left out when the file is missing or too many effects play already.
    void playEffect(std::string_view path);
    void pauseEffects();  // those that play now; later ones are heard
    void resumeEffects();

    /// Silent while the app is in the background; what was paused before stays paused after.
    void sleep(bool asleep);

private:
    std::string find(std::string_view path);
    void holdMusic();
    void holdEffects();

    Files& files_;
    std::unique_ptr<Mixer> mixer_;   // none without a sound card
    std::set<std::string> missing_;  // each is logged once
    bool playing_ = false, musicPaused_ = false, effectsPaused_ = false, asleep_ = false;
};

}  // namespace stage
