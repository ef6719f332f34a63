// band <folder of scores> <folder for sounds> [ids]: plays every score into <id>.ogg and prints what came out.
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include "band/hall.h"
#include "band/level.h"
#include "band/ogg.h"

namespace fs = std::filesystem;

namespace {

void record(const fs::path& text, const fs::path& folder)
{
    const std::string id = text.stem();
    const band::Score score = band::readScore(text);
    const band::Stereo sound = band::perform(score, std::stoi(id));
    const fs::path file = folder / (id + ".ogg");
    const fs::path half = file.string() + ".part";
    band::writeOgg(half, sound, std::stoi(id));
    fs::rename(half, file);
    std::printf("%s %6.2f s  %5.1f LUFS  peak %5.1f dB  lost on a phone %3.1f dB  %4d KB  %s\n", id.c_str(), sound.left.size() / double(band::rate),
        score.loops ? loudnessOfAll(sound) : loudnessOfLoudest(sound), peak(sound), phoneLoss(sound), int(fs::file_size(file) / 1000),
        score.title.c_str());
}

}  // namespace

int main(int count, char** words)
{
    if (count < 3) return std::puts("band <folder of scores> <folder for sounds> [ids]"), 2;
    std::vector<fs::path> scores;
    for (const auto& entry : fs::directory_iterator(words[1])) {
        const bool asked = count == 3 || std::find(words + 3, words + count, entry.path().stem().string()) != words + count;
        if (entry.path().extension() == ".txt" && asked) scores.push_back(entry.path());
    }
    std::sort(scores.rbegin(), scores.rend());  // music has the highest numbers and takes longest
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
