// The one way to sound: looping music and short effects by their ids, and the player's two switches.
#pragma once
#include <string>

#include "libs/Singleton.h"

class SoundManager : public Singleton<SoundManager> {
public:
    SoundManager();
    static bool isStopMusic() { return getInstance().stopMusic_; }
    static bool isStopEff() { return getInstance().stopEff_; }
    /// Makes the sounds follow the stored switches, when the scene starts.
    static void applySwitches();

private:
    friend void stopMusic();
    friend void openMusic();
    friend void stopSound();
    friend void openSound();
    static void store(const char* key, bool stopped);

    bool stopMusic_, stopEff_;
};

/// What is asked for while its switch is off is dropped, not kept for later. An empty id ends the music.
void playMusic(const std::string& id);
void playSound(const std::string& id);
/// Beforehand, so that playing it reads no file.
void loadSound(const std::string& id);
/// The recording of a blow that lands in so many seconds: from where its swing is then, or a little later.
void playBlow(const std::string& id, double seconds);

void stopMusic();
void openMusic();  // goes on with what plays, or starts the city's music
void stopSound();
void openSound();
