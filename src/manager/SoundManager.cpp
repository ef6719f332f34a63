#include "manager/SoundManager.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "game/base/GameSystem.h"
#include "game/rules/Sounds.h"
#include "stage/app.h"
#include "stage/devices.h"
#include "stage/log.h"
#include "utils/DelayCall.h"

namespace {

constexpr auto mainTheme = "19001";
constexpr std::array<std::string_view, 3> fanfares{"16001", "16002", "16003"};  // victory, defeat, a new level

stage::Sound& sound() { return *stage::App::get().devices().sound; }
stage::Preferences& preferences() { return *stage::App::get().devices().preferences; }
std::string fileOf(const std::string& id) { return id.empty() ? "" : "sound/" + id + (GameSystem::isAndroid() ? ".ogg" : ".mp3"); }

}  // namespace

SoundManager::SoundManager() : stopMusic_(preferences().getFlag("isStopMusic")), stopEff_(preferences().getFlag("isStopEff")) {}

void SoundManager::applySwitches()
{
    if (isStopMusic()) stopMusic();
    if (isStopEff()) stopSound();
}

void SoundManager::store(const char* key, bool stopped)
{
    preferences().setFlag(key, stopped);
    preferences().flush();
}

void playMusic(const std::string& id)
{
    if (SoundManager::isStopMusic()) return;
    stage::log("soundmanager playmusic playmusic name = " + id);
    sound().playMusic(fileOf(id));
}

void playSound(const std::string& id) { playBlow(id, rules::blowAt); }

void playBlow(const std::string& id, double seconds)
{
    if (SoundManager::isStopEff()) return;
    if (seconds > rules::blowAt) return void(DelayCall::delay([id] { playSound(id); }, seconds - rules::blowAt));
    stage::log("soundmanager playSound playSound playSound name = " + id);
    if (std::ranges::find(fanfares, id) != fanfares.end()) return sound().playFanfare(fileOf(id));
    sound().playEffect(fileOf(id), std::max(0.0, rules::blowAt - seconds));
}

void loadSound(const std::string& id)
{
    if (!SoundManager::isStopEff()) sound().loadEffect(fileOf(id));
}

void stopMusic()
{
    SoundManager::getInstance().stopMusic_ = true;
    SoundManager::store("isStopMusic", true);
    sound().pauseMusic();
}

void openMusic()
{
    SoundManager::getInstance().stopMusic_ = false;
    if (sound().isMusicPlaying()) sound().resumeMusic();
    else playMusic(mainTheme);
    SoundManager::store("isStopMusic", false);
}

void stopSound()
{
    SoundManager::getInstance().stopEff_ = true;
    sound().pauseEffects();
    SoundManager::store("isStopEff", true);
}

void openSound()
{
    sound().resumeEffects();
    SoundManager::getInstance().stopEff_ = false;
    SoundManager::store("isStopEff", false);
}
