// band <folder of scores> <folder for sounds> [ids]: plays every score into <id>.ogg and prints what came out.
// band --alike <folder of scores>: the effects that are hard to tell apart, and fights of one mould.
// band --instruments: how much wood the strings have, and how the winds change with their height.
// band --page <folder of scores> <folder of sounds> <folder for the page>: everything to listen to, in order.
// band --heard <recording> <id>.ogg: the figures of what a sound card got (tour --sound), and the same for ears.
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <fstream>
#include <stdexcept>
#include <thread>

#include "band/figures.h"
#include "band/hall.h"
#include "band/level.h"
#include "band/ogg.h"
#include "band/page.h"

namespace fs = std::filesystem;

namespace {

/// What came out, after the line with its name.
std::string describe(const std::string& name, const band::Score& score, const band::Figures& figures, const band::Playing& playing)
{
    std::string all;
    const auto more = [&]<typename... Values>(fmt::format_string<Values...> text, Values&&... values) {
        all += fmt::format("\n{:7} ", name) + fmt::format(text, std::forward<Values>(values)...);
    };
    if (figures.blow)
        more("blow {:.0f} dB over its swing, {:.1f} LUFS, body {:.1f} dB, loudest after {:.0f} ms", figures.blow, figures.hit, figures.body,
            figures.burst * 1000);
    if (!score.loops) return all;
    const auto [breath, arch] = band::breathOf(score);
    const band::Composition& made = figures.composition;
    more("form {}, theme after {:.1f} s on {}", made.form, figures.theme, fmt::join(made.theme.notes, " "));
    if (figures.best)
        more("best after {:.1f} s with {:.1f} LUFS on {} by {}", figures.best, figures.peakLoud, fmt::join(made.best.notes, " "),
            fmt::join(made.best.players, " and "));
    more("ruan with the tune {:.0f}%, pipa's two patterns {:.0f}%, its tremolo {:.0f}%, long notes with ornaments {:.0f}%", made.doubled * 100,
        made.patterns * 100, made.tremolo * 100, figures.ornaments * 100);
    more("left and right agree to {:.2f}, drowned strokes {:.0f}%, silent at the seam for {:.1f} s", figures.agree, playing.drowned * 100,
        figures.gap);
    more("sections {:.1f} LUFS", fmt::join(figures.sections, " "));
    more("players are late by {:.0f} ms and keep {:.2f} of it, phrases breathe by {:.1f}% and {:.1f} dB", playing.late * 1000, playing.lasts,
        breath * 100, arch);
    return all;
}

void record(const fs::path& text, const fs::path& folder)
{
    const std::string id = text.stem();
    const band::Score score = band::readScore(text);
    std::uint32_t seed = std::uint32_t(std::stoi(id));
    std::vector<band::Shape> takes;
    int take = 0;
    for (const std::string& name : band::recordingsOf(id, score)) {
        band::Playing playing;
        const fs::path file = folder / (name + ".ogg"), half = file.string() + ".part";
        band::writeOgg(half, band::perform(band::readScore(text, ++take), seed, score.loops ? &playing : nullptr), std::stoi(id));
        seed += 100'000;
        const band::Stereo sound = band::readOgg(half);
        const band::Figures figures = band::measure(score, sound, &takes);
        std::string line = fmt::format("{:7} {}: {:.2f} s, {} KB, {:.1f} LUFS, peak {:.1f} dB, bright {:.1f} dB, lost on a phone {:.1f} dB", name,
            score.title, double(sound.left.size()) / band::rate, fs::file_size(half) / 1000, figures.loudness, figures.peak, figures.bright,
            band::phoneLoss(sound));
        if (take > 1) line += fmt::format(", {:.1f} dB from another take", figures.apart);
        std::puts((line + describe(name, score, figures, playing)).c_str());
        std::string wrong = band::objections(score, figures);
        if (playing.drowned > band::mostDrowned) wrong += " strokes drown";
        if (score.loops && (playing.late < 0.005 || playing.late > 0.015 || playing.lasts < 0.7)) wrong += " players like a clock";
        if (!wrong.empty()) throw std::runtime_error(wrong + " (see the figures in the README of the sounds)");
        fs::rename(half, file);
    }
}

int tellApart(const std::vector<fs::path>& scores)
{
    std::vector<std::pair<std::string, band::Shape>> effects;
    std::vector<std::pair<std::string, band::Composition>> fights;
    for (const fs::path& text : scores) {
        const band::Score score = band::readScore(text);
        if (score.begins.contains("peak")) fights.emplace_back(text.stem(), band::study(score));
        if (!score.loops) effects.emplace_back(text.stem(), band::shapeOf(band::perform(score, std::uint32_t(std::stoi(text.stem())))));
    }
    std::vector<std::string> close = band::alike(effects);
    std::ranges::move(band::ofOneMould(fights), std::back_inserter(close));
    for (const std::string& pair : close) std::puts(pair.c_str());
    fmt::print("{} effects and {} fights, {} pairs of them alike\n", effects.size(), fights.size(), close.size());
    return !close.empty();
}

/// Two floats for each moment, as the sound card wants them.
int hear(const std::string& recording, const std::string& file)
{
    std::ifstream in(recording, std::ios::binary);
    band::Stereo sound;
    std::size_t full = 0;
    for (float pair[2]; in.read(reinterpret_cast<char*>(pair), sizeof pair);) {
        sound.left.push_back(pair[0]), sound.right.push_back(pair[1]);
        full += std::max(std::abs(pair[0]), std::abs(pair[1])) > 0.999f;
    }
    if (sound.left.empty()) return std::fprintf(stderr, "%s: nothing was heard\n", recording.c_str()), 1;
    const band::Figures figures = band::measure({.loops = true}, sound);
    fmt::print("{:.1f} minutes  {:.1f} LUFS  peak {:.1f} dB  bright {:.1f} dB  {} samples at full scale\n",
        double(sound.left.size()) / band::rate / 60, figures.loudness, figures.peak, figures.bright, full);
    band::writeOgg(file, sound, 1);
    return full > 0;
}

int play(const std::vector<fs::path>& scores, const fs::path& folder)
{
    fs::create_directories(folder);
    std::atomic<std::size_t> next = 0;
    std::atomic<bool> failed = false;
    auto work = [&] {
        for (std::size_t i; (i = next++) < scores.size();) try {
                record(scores[i], folder);
            } catch (const std::exception& error) {
                std::fprintf(stderr, "%s: %s\n", scores[i].c_str(), error.what());
                failed = true;
            }
    };
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) threads.emplace_back(work);
    for (std::thread& thread : threads) thread.join();
    return failed;
}

std::vector<fs::path> scoresIn(const fs::path& folder, const std::vector<std::string>& asked)
{
    std::vector<fs::path> scores;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".txt" && (asked.empty() || std::ranges::find(asked, entry.path().stem().string()) != asked.end()))
            scores.push_back(entry.path());
    std::ranges::sort(scores, std::greater());  // music has the highest numbers and takes longest
    return scores;
}

}  // namespace

int main(int count, char** words)
try {
    const std::vector<std::string> given(words + 1, words + count);
    if (given.size() == 2 && given[0] == "--alike") return tellApart(scoresIn(given[1], {}));
    if (given == std::vector<std::string>{"--instruments"}) {
        for (const char* instrument : {"guqin", "pipa", "ruan", "yangqin"}) {
            const band::Wood wood = band::woodOf(instrument);
            fmt::print("{:7} rises in {:.1f} ms, partials differ from note to note by {:.1f} dB, the twelfth is sharp by {:.0f} cents\n", instrument,
                wood.rise * 1000, wood.colour, wood.sharp);
        }
        for (const char* instrument : {"flute", "dizi", "suona", "guan", "erhu"})
            fmt::print("{:7} loses {:.1f} dB of its partials with each octave\n", instrument, band::heightOf(instrument));
        fmt::print("drum    sounds at {:.0f} Hz\n", band::depthOf("drum"));
        for (const char* gong : {"gong", "daluo", "bo"})
            fmt::print("{:7} has {:.1f} dB above 1.75 kHz, and rings for {:.1f} s\n", gong, band::glitterOf(gong), band::ringOf(gong));
        return 0;
    }
    if (given.size() == 4 && given[0] == "--page") return band::writePage(given[1], given[2], given[3]), 0;
    if (given.size() == 3 && given[0] == "--heard") return hear(given[1], given[2]);
    if (given.size() < 2 || given[0].starts_with("--")) return std::puts("see the head of band/main.cpp"), 2;
    return play(scoresIn(given[0], {given.begin() + 2, given.end()}), given[1]);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
