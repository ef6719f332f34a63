#include "stage/sound/sound.h"

#include <algorithm>

#include "stage/files/files.h"
#include "stage/log.h"
#include "stage/sound/mixer.h"

namespace stage {

Sound::Sound(Files& files, bool audible) : files_(files), mixer_(audible ? Mixer::open() : nullptr) {}

Sound::~Sound() = default;

/// One file ships for all platforms, under either ending.
std::string Sound::placeOf(const std::string& path)
{
    for (const std::string& each : {path, withEnding(path, ".ogg"), withEnding(path, ".mp3")})
        if (std::string place = files_.find(each); !place.empty()) return place;
    return {};
}

std::string Sound::find(std::string_view path)
{
    std::string place = placeOf(std::string(path));
    if (place.empty() && !path.empty() && missing_.emplace(path).second) log("missing sound: " + std::string(path));
    return place;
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

/// Those that are there, or none.
const std::vector<std::string>& Sound::recordings(std::string_view path)
{
    std::vector<std::string>& all = recordings_[std::string(path)];
    if (all.empty()) {
        const auto other = [path](std::size_t number) {
            std::string name(path);
            return name.insert(std::min(name.rfind('.'), name.size()), "-" + std::to_string(number));
        };
        for (std::string place = find(path); !place.empty(); place = placeOf(other(all.size() + 1))) all.push_back(place);
    }
    return all;
}

void Sound::loadEffect(std::string_view path)
{
    if (const auto& all = recordings(path); mixer_ && !all.empty()) mixer_->loadEffect(all);
}

void Sound::playEffect(std::string_view path, double from)
{
    if (const auto& all = recordings(path); mixer_ && !all.empty()) mixer_->playEffect(all, from);
}

void Sound::playFanfare(std::string_view path)
{
    if (const auto& all = recordings(path); mixer_ && !all.empty()) mixer_->stepBack(mixer_->playEffect(all, 0));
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
