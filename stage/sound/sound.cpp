#include "stage/sound/sound.h"

#include "stage/files/files.h"
#include "stage/log.h"
#include "stage/sound/mixer.h"

namespace stage {

Sound::Sound(Files& files, bool audible) : files_(files), mixer_(audible ? Mixer::open() : nullptr) {}

Sound::~Sound() = default;

std::string Sound::find(std::string_view path)
{
    if (std::string place = files_.find(path); !place.empty()) return place;
    // One file ships for all platforms, under either ending.
    for (const char* ending : {".ogg", ".mp3"})
        if (std::string place = files_.find(withEnding(std::string(path), ending)); !place.empty()) return place;
    if (!path.empty() && missing_.emplace(path).second) log("missing sound: " + std::string(path));
    return {};
}

void Sound::playMusic(std::string_view path)
{
    stopMusic();
    const std::string place = find(path);
    playing_ = !place.empty() && (!mixer_ || mixer_->playMusic(place));
    musicPaused_ = false;
    holdMusic();
}

void Sound::stopMusic()
{
    playing_ = false;
    if (mixer_) mixer_->stopMusic();
}

void Sound::pauseMusic()
{
    musicPaused_ = true;
    holdMusic();
}

void Sound::resumeMusic()
{
    musicPaused_ = false;
    holdMusic();
}

void Sound::loadEffect(std::string_view path)
{
    if (const std::string place = find(path); mixer_ && !place.empty()) mixer_->loadEffect(place);
}

void Sound::playEffect(std::string_view path)
{
    if (const std::string place = find(path); mixer_ && !place.empty()) mixer_->playEffect(place);
}

void Sound::pauseEffects()
{
    effectsPaused_ = true;
    holdEffects();
}

void Sound::resumeEffects()
{
    effectsPaused_ = false;
    holdEffects();
}

void Sound::sleep(bool asleep)
{
    asleep_ = asleep;
    holdMusic();
    holdEffects();
}

void Sound::holdMusic()
{
    if (mixer_) mixer_->holdMusic(musicPaused_ || asleep_);
}

void Sound::holdEffects()
{
    if (mixer_) mixer_->holdEffects(effectsPaused_ || asleep_);
}

}  // namespace stage
