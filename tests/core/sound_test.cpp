/*
 * Turns music and effects off and on and checks both what plays and what is stored.
 */
#include "core_test.h"
#include "manager/SoundManager.h"
#include "stage/devices.h"
#include "stage/files/files.h"
#include "stage/log.h"

TEST_F(CoreTest, TheSwitchesForSoundHoldAndAreKept)
{
    stage::Sound& sound = *play.app().devices().sound;
    // Reads the file anew at each call, so a switch that was changed in memory alone would be
    // noticed.
    const auto kept = [&](const char* key) { return stage::Preferences(play.app().files().savedPlace("preferences.json")).getFlag(key); };
    playMusic("19003");
    EXPECT_TRUE(sound.isMusicPlaying());
    playMusic("");
    EXPECT_FALSE(sound.isMusicPlaying()) << "a section without music is fought in silence";

    stopMusic();
    EXPECT_TRUE(kept("isStopMusic"));
    playMusic("19003");
    EXPECT_FALSE(sound.isMusicPlaying());
    // The music asked for while it was off starts now, without another playMusic().
    openMusic();
    EXPECT_TRUE(sound.isMusicPlaying());
    EXPECT_FALSE(kept("isStopMusic"));

    int played = 0;
    // An effect is recognised by its log line. The sink refers to a local variable and is taken
    // off at the end.
    stage::setLogSink([&](std::string_view line) { played += line.ends_with("16001"); });
    stopSound();
    EXPECT_TRUE(kept("isStopEff"));
    playSound("16001");
    EXPECT_EQ(played, 0);
    openSound();
    playSound("16001");
    EXPECT_EQ(played, 1);
    stage::setLogSink({});
}
