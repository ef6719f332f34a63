/*
 * Checks sound by what reaches the card: SDL's disk driver writes its output to a file, and the
 * tests read the newest samples back. Each recording holds one constant value, so the sum found in
 * the file tells which sounds run and how loud. Time is counted in bytes of that file, since the
 * driver need not keep pace with the wall clock. The environment must name the driver before a
 * Sound is built. Finish is tried alone, on buffers in memory.
 */
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <fstream>
#include <gmock/gmock.h>
#include <vector>

#include "stage/clock.h"
#include "stage/files/files.h"
#include "stage/sound/finish.h"
#include "stage/sound/sound.h"
#include "tests/devices/temporary_folder.h"
#include "tests/devices/wait.h"

using namespace stage;

namespace {

/// A stretch of equal samples: what is heard at a moment is then the sum of what plays.
std::string steady(std::int16_t value, double seconds)
{
    // A frame is four bytes, two channels of 16 bits. Half a second is 22050 frames or 88200
    // bytes; the factor of four comes after the rounding, so only whole frames are written.
    const std::uint32_t size = std::uint32_t(seconds * 44100) * 4;
    std::string bytes;
    const auto add = [&](auto number) { bytes.append(reinterpret_cast<const char*>(&number), sizeof number); };
    bytes += "RIFF";
    add(size + 36);
    bytes += "WAVEfmt ";
    // The format block, little-endian: its length of 16, then plain samples (1) and two channels
    // packed into one number, the rate, the bytes per second, and 4 bytes a frame packed with 16
    // bits a sample.
    for (const std::uint32_t number : {16u, 0x20001u, 44100u, 44100u * 4, 0x100004u}) add(number);
    bytes += "data";
    add(size);
    for (std::uint32_t i = 0; i < size / 2; ++i) add(value);
    return bytes;
}

/// The sound card is a file.
struct SoundTest : testing::Test {
    SoundTest()
    {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", (folder / "heard").c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "5", 1);
        for (const auto& [name, value] : {std::pair("low", 100), std::pair("high", 1000)})
            writeFile(folder / "res/sound/" + name + ".wav", steady(std::int16_t(value), 0.5));
        writeFile(folder / "res/sound/long.wav", steady(10, 60));
        writeFile(folder / "res/sound/second.wav", steady(10, 1));
        writeFile(folder / "res/sound/broken.wav", "no sound");
    }
    ~SoundTest() override
    {
        for (const char* name : {"SDL_AUDIODRIVER", "SDL_DISKAUDIOFILE", "SDL_DISKAUDIODELAY"}) unsetenv(name);
    }
    std::size_t heardBytes() const { return std::filesystem::file_size(folder / "heard"); }

    /// Waits by the card's own clock, which is seldom that of the wall.
    bool goesOn(double seconds) const
    {
        // The card's file has two floats to a frame, 8 bytes; a tenth of a second is 4410 frames
        // or 35280 bytes.
        const std::size_t end = heardBytes() + std::size_t(seconds * 44100) * 8;
        return waitUntil([] {}, [&] { return heardBytes() >= end; });
    }

    /// Whether from now on this value alone is heard for a tenth of a second.
    bool hears(int value)
    {
        std::vector<float> last(4410 * 2);
        // The start is taken once, at the call: no window is judged until 35280 newer bytes exist,
        // so nothing heard earlier can count.
        const std::size_t size = last.size() * sizeof(float), start = heardBytes();
        return waitUntil([] {},
            [&] {
                if (heardBytes() < start + size) return false;
                std::ifstream heard(folder / "heard", std::ios::binary);
                // Rounding down to 8 bytes begins the window on a whole frame; from the middle of
                // a float the samples would be nonsense.
                heard.seekg(std::streamoff((heardBytes() - size) / 8 * 8));
                heard.read(reinterpret_cast<char*>(last.data()), std::streamsize(size));
                return std::ranges::all_of(last, [value](float sample) { return std::lround(sample * 32768) == value; });
            });
    }

    // Declared before files, which takes its paths from it, and so removed after files is gone.
    TemporaryFolder folder;
    Files files{{folder.path}, folder / "own"};
};

}  // namespace

TEST_F(SoundTest, MusicRepeatsAndPauses)
{
    Sound sound(files, true);
    sound.playMusic("sound/high.wav");
    EXPECT_TRUE(hears(1000));
    sound.pauseMusic();
    EXPECT_TRUE(hears(0));
    EXPECT_TRUE(sound.isMusicPlaying());
    sound.sleep(true);
    sound.sleep(false);
    EXPECT_TRUE(hears(0)) << "the player had paused it";
    sound.resumeMusic();
    EXPECT_TRUE(hears(1000));
    sound.playMusic("sound/low.wav");
    EXPECT_TRUE(hears(100));
    EXPECT_TRUE(goesOn(1));
    EXPECT_TRUE(hears(100)) << "it lasts half a second only";
}

TEST_F(SoundTest, MusicChangesOverAndStepsBackForAFanfare)
{
    Sound sound(files, true);
    sound.playMusic("sound/high.wav");
    EXPECT_TRUE(hears(1000));
    const std::size_t begun = heardBytes() / 8 * 8;
    sound.playMusic("sound/low.wav");
    EXPECT_TRUE(hears(100));
    std::vector<float> change((heardBytes() - begun) / sizeof(float));
    std::ifstream heard(folder / "heard", std::ios::binary);
    heard.seekg(std::streamoff(begun));
    heard.read(reinterpret_cast<char*>(change.data()), std::streamsize(change.size() * sizeof(float)));
    std::ptrdiff_t between = 0;
    // Samples two apart belong to the same channel. Only left samples are counted, so the sum is
    // in frames: 0.6 seconds are 26460 of them, and a fall of 900 spread over these is about 0.03
    // a frame.
    for (std::size_t i = 2; i < change.size(); i += 2) {
        EXPECT_LT(std::abs(change[i] - change[i - 2]) * 32768, 1) << "no step";
        between += std::lround(change[i] * 32768) != 1000 && std::lround(change[i] * 32768) != 100;
    }
    EXPECT_NEAR(double(between) / 44100, 0.6, 0.05);

    sound.playFanfare("sound/second.wav");
    // A drop of 12 dB leaves about a quarter: 100 becomes 25, and the fanfare adds its 10.
    EXPECT_TRUE(hears(25 + 10)) << "12 dB less, and the fanfare";
    EXPECT_TRUE(hears(100));
}

TEST_F(SoundTest, EffectsSoundTogetherUpToALimit)
{
    Sound sound(files, true);
    sound.playMusic("sound/low.wav");
    for (int i = 0; i < 40; ++i) {
        for (int at = 0; at < 3; ++at) sound.playEffect("sound/long.wav");  // the same at the same moment is heard once
        ASSERT_TRUE(goesOn(0.1));
    }
    // Forty effects began at different moments, and none of them has ended, as each lasts a
    // minute. Without a limit the sum would be 500; 32 places give 420.
    EXPECT_TRUE(hears(100 + 32 * 10));
    sound.pauseEffects();
    EXPECT_TRUE(hears(100));
    sound.sleep(true);
    EXPECT_TRUE(hears(0));
    sound.sleep(false);
    EXPECT_TRUE(hears(100));
    sound.resumeEffects();
    EXPECT_TRUE(hears(100 + 32 * 10));
}

TEST_F(SoundTest, RecordingsOfAnEffectAreHeardInTurnAndFromWhereItIsAsked)
{
    writeFile(folder / "res/sound/long-2.wav", steady(200, 60));
    Sound sound(files, true);
    const auto play = [&](double from) {
        sound.playEffect("sound/long.wav", from);
        EXPECT_TRUE(goesOn(0.1));
    };
    play(0);
    EXPECT_TRUE(hears(10));
    play(0);
    EXPECT_TRUE(hears(10 + 200));
    play(0);
    EXPECT_TRUE(hears(10 + 200 + 10));
    // It is the turn of the recording worth 200. It adds to the sum for its last tenth of a second
    // only, then 220 is left as before.
    play(59.9);
    EXPECT_TRUE(hears(10 + 200 + 10)) << "there was a tenth of a second left";
}

TEST_F(SoundTest, OfTheLastPlacesNoSoundStaysInMemory)
{
    Sound sound(files, true);
    const long before = memoryKilobytes();
    for (int place = 0; place < 16; ++place) {
        sound.playEffect("sound/long.wav", 60);
        sound.playMusic("sound/low.wav");
    }
    // Sixty seconds are 10584000 bytes, so sixteen kept copies would come to about 165000
    // kilobytes.
    EXPECT_LT(memoryKilobytes(), before + 100'000) << "each has ten megabytes";
}

TEST(Finish, NothingPassesFullScaleAndACutHasNoStep)
{
    Finish finish;
    std::vector<float> loud;
    for (int i = 0; i < 4410; ++i) loud.insert(loud.end(), 2, 2.2f * std::sin(float(i) * 0.05f));
    finish(loud.data(), loud.size() / 2);
    EXPECT_LT(std::ranges::max(loud), 0.98f);

    std::vector<float> music(200, 0.5f), silence(4000);
    finish(music.data(), 100);
    finish.cut();
    finish(silence.data(), 2000);
    for (std::size_t i = 2; i < silence.size(); i += 2) EXPECT_LT(std::abs(silence[i] - silence[i - 2]), 0.01f);
    // Finish works in place, so the silence is compared with what it left in music and not with
    // the 0.5 that went in.
    EXPECT_NEAR(silence[0], music.back(), 0.01f);
    EXPECT_EQ(silence.back(), 0);
}

TEST_F(SoundTest, AnswersTheSameWithoutACard)
{
    writeFile(folder / "res/sound/1.ogg", steady(1, 0.1));
    for (const bool audible : {false, true}) {
        setenv("SDL_AUDIODRIVER", "no such driver", 1);
        Sound sound(files, audible);
        EXPECT_FALSE(sound.isMusicPlaying());
        sound.playMusic("sound/1.mp3");
        EXPECT_TRUE(sound.isMusicPlaying()) << "the one file that ships has another ending";
        sound.pauseMusic();
        EXPECT_TRUE(sound.isMusicPlaying());
        sound.playMusic("");
        EXPECT_FALSE(sound.isMusicPlaying());
        sound.playEffect("sound/nowhere.ogg");
    }
    setenv("SDL_AUDIODRIVER", "disk", 1);
    Sound sound(files, true);
    sound.playMusic("sound/high.wav");
    // A file that cannot be played still ends the music before it, so high.wav must not go on.
    sound.playMusic("sound/broken.wav");
    EXPECT_FALSE(sound.isMusicPlaying());
    sound.playEffect("sound/broken.wav");
    EXPECT_TRUE(hears(0));
}
