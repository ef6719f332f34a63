// One music that repeats, and many short effects. Without a sound card everything answers the same, in silence.
#pragma once
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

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

    /// From the beginning, also when it plays already; the old music fades while the new one comes.
    /// A missing file ends the old music and plays none.
    void playMusic(std::string_view path);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    bool isMusicPlaying() const { return playing_; }  // also while it is paused

    /// Reads an effect beforehand, for where the game must not wait for the disk.
    void loadEffect(std::string_view path);
    /// Once, from so many seconds after its beginning. "a-2.ogg" and "a-3.ogg" beside "a.ogg" are other recordings of it, which are heard in turn.
    /// Left out when the file is missing or too many effects play already.
    void playEffect(std::string_view path, double from = 0);
    /// Once, and the music steps back for as long as it sounds.
    void playFanfare(std::string_view path);
    void pauseEffects();  // those that play now; later ones are heard
    void resumeEffects();

    /// Silent while the app is in the background; what was paused before stays paused after.
    void sleep(bool asleep);

private:
    std::string placeOf(const std::string& path);
    std::string find(std::string_view path);
    const std::vector<std::string>& recordings(std::string_view path);
    void holdMusic();
    void holdEffects();

    Files& files_;
    std::unique_ptr<Mixer> mixer_;   // none without a sound card
    std::set<std::string> missing_;  // each is logged once
    std::map<std::string, std::vector<std::string>, std::less<>> recordings_;
    bool playing_ = false, musicPaused_ = false, effectsPaused_ = false, asleep_ = false;
};

}  // namespace stage
