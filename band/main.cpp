// band <folder of scores> <folder for sounds> [ids]: plays every score into <id>.ogg and prints what came out.
// band --alike <folder of scores>: the effects that are hard to tell apart.
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include "band/figures.h"
#include "band/hall.h"
#include "band/level.h"
#include "band/ogg.h"

namespace fs = std::filesystem;

namespace {

void record(const fs::path& text, const fs::path& folder)
{
    const std::string id = text.stem();
    const band::Score score = band::readScore(text);
    double drum = 0;
    const band::Stereo sound = band::perform(score, std::stoi(id), score.loops ? &drum : nullptr);
    const fs::path file = folder / (id + ".ogg");
    const fs::path half = file.string() + ".part";
    band::writeOgg(half, sound, std::stoi(id));
    fs::rename(half, file);
    std::printf("%s %6.2f s  %5.1f LUFS  peak %5.1f dB  lost on a phone %3.1f dB  %4d KB  %s\n", id.c_str(), sound.left.size() / double(band::rate),
        score.loops ? loudnessOfAll(sound) : loudnessOfLoudest(sound), peak(sound), phoneLoss(sound), int(fs::file_size(file) / 1000),
        score.title.c_str());
    if (!score.loops) return;
    const double bright = band::brightness(sound), ornaments = band::ornamented(score);
    std::printf("%s bright %5.1f dB  drowned strokes %2.0f%%  long notes with ornaments %2.0f%%\n", id.c_str(), bright, drum * 100, ornaments * 100);
    if (bright < -20 || bright > -14 || drum > 0.2 || ornaments < 0.5)
        throw std::runtime_error("dull, crowded or plain: see the figures in the README of the sounds");
}

/// Effects that an ear could take for one another: closer than half the usual distance.
int tellApart(const std::vector<fs::path>& scores)
{
    std::vector<std::pair<std::string, band::Shape>> shapes;
    for (const fs::path& text : scores)
        if (const band::Score score = band::readScore(text); !score.loops)
            shapes.emplace_back(text.stem(), band::shapeOf(band::perform(score, std::stoi(text.stem()))));
    std::vector<std::tuple<double, std::string, std::string>> pairs;
    for (std::size_t i = 0; i < shapes.size(); ++i)
        for (std::size_t k = 0; k < i; ++k) pairs.emplace_back(band::apart(shapes[i].second, shapes[k].second), shapes[k].first, shapes[i].first);
    std::sort(pairs.begin(), pairs.end());
    const double least = std::get<0>(pairs.at(pairs.size() / 2)) / 2;
    int close = 0;
    for (const auto& [apart, one, other] : pairs)
        if (apart < least) ++close, std::printf("%s and %s sound alike: %.2f, wanted %.2f\n", one.c_str(), other.c_str(), apart, least);
    std::printf("%d of %zu pairs of effects sound alike\n", close, pairs.size());
    return close > 0;
}

}  // namespace

int main(int count, char** words)
{
    if (count < 3) return std::puts("band <folder of scores> <folder for sounds> [ids]\nband --alike <folder of scores>"), 2;
    const bool comparing = std::string(words[1]) == "--alike";
    std::vector<fs::path> scores;
    for (const auto& entry : fs::directory_iterator(words[comparing ? 2 : 1])) {
        const bool asked = count == 3 || std::find(words + 3, words + count, entry.path().stem().string()) != words + count;
        if (entry.path().extension() == ".txt" && asked) scores.push_back(entry.path());
    }
    std::sort(scores.rbegin(), scores.rend());  // music has the highest numbers and takes longest
    if (comparing) return tellApart(scores);
    fs::create_directories(words[2]);

    std::atomic<std::size_t> next = 0;
    std::atomic<bool> failed = false;
    auto work = [&] {
        for (std::size_t i; (i = next++) < scores.size();) try {
                record(scores[i], words[2]);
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
