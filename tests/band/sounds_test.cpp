#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <sstream>

#include "band/figures.h"
#include "band/hall.h"
#include "band/ogg.h"
#include "game/rules/Sounds.h"
#include "stage/files/files.h"
#include "stage/sound/finish.h"
#include "stage/sound/sound.h"
#include "tests/devices/temporary_folder.h"
#include "tests/devices/wait.h"

using namespace band;

namespace {

Score scoreOf(const std::string& text)
{
    std::istringstream in(text);
    return readScore(in);
}

}  // namespace

TEST(Sounds, HoldTheirFiguresAndAreToldApart)
{
    std::vector<std::pair<std::string, Shape>> effects;
    std::vector<std::pair<std::string, Composition>> fights;
    for (const auto& text : std::filesystem::directory_iterator(SOURCE_DIR "/res/sound/scores")) {
        const Score score = readScore(text.path());
        if (score.begins.contains("peak")) fights.emplace_back(text.path().stem(), study(score));
        std::vector<Shape> takes;
        for (const std::string& name : recordingsOf(text.path().stem(), score)) {
            SCOPED_TRACE(name);
            const Stereo sound = readOgg(ASSETS_DIR "/res/sound/" + name + ".ogg");
            EXPECT_EQ(objections(score, measure(score, sound, &takes)), "");
            EXPECT_TRUE(!score.loops || sound.left.size() == std::size_t(score.seconds * rate));
        }
        if (!takes.empty()) effects.emplace_back(text.path().stem(), takes.front());
    }
    EXPECT_GT(effects.size(), 30u);
    EXPECT_THAT(alike(effects), testing::IsEmpty());
    EXPECT_GT(fights.size(), 6u);
    EXPECT_THAT(ofOneMould(fights), testing::IsEmpty());
    EXPECT_GE(std::ranges::count_if(fights, [](const auto& fight) { return fight.second.turns(); }), 2) << "great moments in another key";
}

TEST(Sounds, WhatAnEarWouldObjectToIsNamed)
{
    const std::string swing = "takes 3\ntempo 360\nloudness -16\n[swing]\nair p | 5 - . . |\n[blow]\n", music = "loops\ntempo 120\n[theme]\n";
    const struct {
        const char* name;
        std::string text, objection;
    } cases[] = {
        {"a blow that lands when the client thinks", swing + "wood f | X . . . |\nthud mf | X . . . |\n", ""},
        {"a blow without a body", swing + "wood f | X . . . |\n", "the blow's body"},
        {"a blow that swells", swing + "air ff | 3' - - - |\nthud mp | X . . . |\n", "the blow is loudest after"},
        {"a blow that the music covers", "tempo 360\nloudness -21\n[swing]\nair p | 5 - . . |\n[blow]\nwood f | X . . . |\nthud mf | X . . . |\n",
            "the blow's loudness"},
        {"a blow that comes too late", "tempo 300\n[swing]\nair p | 5 - . . |\n[blow]\nwood f | X . . . |\n", "the blow lands after"},
        {"a blow that nobody hears", "tempo 360\n[swing]\nwood f | . . . .X |\n[blow]\nwood f | . . . . |\n", "the blow stands out"},
        {"long notes, all of them plain", music + "flute f | 5 - 3 - |\n", "long notes with ornaments"},
        {"a second voice that only follows", music + "flute f | 5 3 2 1 |\nruan f | 5, 3, 2 1 |\n", "the ruan has the tune's own notes in 1.00"},
        {"a lute with one idea", music + "pipa f | 5565 3323 2212 1121 |\n", "the pipa's two patterns have 1.00"},
        {"a fight without a trembling lute", music + "pipa f | 5 3 2 1 |\n[peak]\npipa f | 5 3 2 1 |\n", "the pipa trembles in"},
        {"a song for the city that is over too soon", music + "flute f | 5 3 2 1 |\n", "it comes back after 2"},
        {"an introduction without end", "loops\ntempo 20\n[rush]\nluo f | X x x X |\n[theme]\nflute f | %5 - - - |\n", "the theme begins after"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const Score score = scoreOf(each.text);
        const std::string found = objections(score, measure(score, perform(score, 1)));
        if (each.objection.empty()) EXPECT_EQ(found, "");
        else EXPECT_THAT(found, testing::HasSubstr(each.objection));
    }
}

TEST(Sounds, InstrumentsAreNoOrganStops)
{
    for (const char* instrument : {"guqin", "pipa", "ruan", "yangqin"}) {
        SCOPED_TRACE(instrument);
        const Wood wood = woodOf(instrument);
        EXPECT_GT(wood.rise, 0.0035);
        EXPECT_LT(wood.rise, 0.01);
        EXPECT_GT(wood.colour, 5);
        EXPECT_NEAR(wood.sharp, 20, 15);
    }
    for (const char* instrument : {"flute", "dizi", "suona", "guan", "erhu"}) EXPECT_NEAR(heightOf(instrument), 4.5, 1.5) << instrument;
    EXPECT_NEAR(depthOf("drum"), 73, 4);
    for (const auto& [gong, ring] : {std::pair("gong", 3.0), std::pair("daluo", 1.2), std::pair("bo", 0.6)}) {
        EXPECT_GT(glitterOf(gong), -24) << gong;
        EXPECT_GT(ringOf(gong), ring) << gong;
    }
}

TEST(Sounds, ADrownedDrumIsCounted)
{
    for (const auto& [gong, least, most] : {std::tuple("ff | ~X - ~X - |", 0.9, 1.0), std::tuple("pp | . . . o |", 0.0, 0.3)}) {
        Playing playing;
        perform(scoreOf(std::string("loops\n[all]\ntabor pp | . o . o |\nbo ") + gong + "\ndaluo " + gong + "\ndrum " + gong + "\n"), 1, &playing);
        EXPECT_GE(playing.drowned, least);
        EXPECT_LE(playing.drowned, most);
    }
}

TEST(Sounds, AGreatSkillThatFellsThreeDoesNotReachFullScale)
{
    const Stereo music = readOgg(ASSETS_DIR "/res/sound/19006.ogg");
    std::vector<float> mixed;
    const std::size_t best = std::size_t(readScore(SOURCE_DIR "/res/sound/scores/19006.txt").begins.at("peak") * rate);
    for (std::size_t i = best; i < best + 2 * rate; ++i) mixed.insert(mixed.end(), {music.left[i], music.right[i]});
    for (const std::string name : {"18014", "16010", "17102", "17109", "17114"}) {
        const Stereo sound = readOgg(ASSETS_DIR "/res/sound/" + name + ".ogg");
        const std::size_t from = name.starts_with("17") ? std::size_t(rules::blowAt * rate) : 0;  // all land at once
        for (std::size_t i = 0; i + from < sound.left.size() && 2 * i < mixed.size(); ++i)
            mixed[2 * i] += sound.left[i + from], mixed[2 * i + 1] += sound.right[i + from];
    }
    EXPECT_GT(std::ranges::max(mixed), 1) << "or there is nothing to hold back";
    stage::Finish()(mixed.data(), mixed.size() / 2);
    EXPECT_LT(std::ranges::max(mixed), 0.98f);
    EXPECT_GT(std::ranges::min(mixed), -0.98f);
}

TEST(Sounds, MusicGoesOnAtItsEndAsItBegan)
{
    TemporaryFolder folder;
    const Score score = scoreOf("loops\ntempo 240\n[all]\npipa f | 5 3 2 1 |\n");
    std::filesystem::create_directories(folder / "res/sound");
    writeOgg(folder / "res/sound/loop.ogg", perform(score, 1), 1);
    const std::string heard = folder / "heard";
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "5", 1);
    const std::size_t size = std::size_t(score.seconds * rate);
    stage::Files files{{folder.path}, folder / "own"};
    {
        stage::Sound sound(files, true);
        sound.playMusic("sound/loop.ogg");
        EXPECT_TRUE(waitUntil([] {}, [&] { return std::filesystem::file_size(heard) > (size * 4 + rate) * 2 * sizeof(float); }));
    }
    for (const char* name : {"SDL_AUDIODRIVER", "SDL_DISKAUDIOFILE", "SDL_DISKAUDIODELAY"}) unsetenv(name);
    std::vector<float> samples(size * 4 * 2);
    std::ifstream(heard, std::ios::binary).read(reinterpret_cast<char*>(samples.data()), std::streamsize(samples.size() * sizeof(float)));
    float furthest = 0, loudest = 0;
    for (std::size_t i = size * 4; i < size * 6; ++i) {
        furthest = std::max(furthest, std::abs(samples[i] - samples[i + size * 2]));
        loudest = std::max(loudest, samples[i]);
    }
    EXPECT_GT(loudest, 0.1f);
    EXPECT_LT(furthest, 0.0001f) << "each pass lies on the very samples of the one before";
}
