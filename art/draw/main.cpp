// draw <res folder> <output folder>        every picture of the game, where it changed
// draw --sheets <folder> <res> [<files>]   contact sheets, one for each family, or of the files whose names hold these words
// draw --alike <res>                       heroes and things whose outlines are hard to tell apart
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <span>

#include "art/draw/alike.h"
#include "art/draw/draw.h"
#include "art/draw/sheets.h"
#include "art/shape.h"

int main(int argc, char** argv)
try {
    const std::vector<std::string> words(argv + 1, argv + argc);
    if (words.size() >= 3 && words.size() <= 4 && words[0] == "--sheets") {
        art::loadShapes(words[2] + "/art/shapes.txt");
        std::vector<art::Picture> plan = art::planPictures(words[2]).pictures;
        std::filesystem::create_directories(words[1]);
        if (words.size() == 4) std::erase_if(plan, [&](const art::Picture& picture) { return picture.file.find(words[3]) == std::string::npos; });
        art::drawSheets(plan, words[1]);
        if (words.size() == 3) art::drawScenes(plan, words[1]);
        return 0;
    }
    if (words.size() == 2 && words[0] == "--alike") {
        art::loadShapes(words[1] + "/art/shapes.txt");
        const art::Plan plan = art::planPictures(words[1]);
        for (const art::Collected kind : {art::Collected::heroes, art::Collected::things}) {
            const std::vector<art::Likeness> pairs = art::likenesses(plan.pictures, kind);
            for (const auto& [one, other, apart] : std::span(pairs).first(std::min<std::size_t>(20, pairs.size())))
                std::printf("%s %s %.3f\n", one.c_str(), other.c_str(), apart);
            if (!pairs.empty()) std::printf("median of %zu pairs: %.3f\n", pairs.size(), pairs[pairs.size() / 2].apart);
        }
        return 0;
    }
    if (words.size() != 2) {
        std::fprintf(stderr, "draw <res folder> <output folder>\ndraw --sheets <folder> <res folder> [<files>]\ndraw --alike <res folder>\n");
        return 2;
    }
    const auto start = std::chrono::steady_clock::now();
    art::loadShapes(words[0] + "/art/shapes.txt");
    const art::Drawn sum = art::drawAll(art::planPictures(words[0]), words[1]);
    const std::chrono::duration<double> spent = std::chrono::steady_clock::now() - start;
    if (sum.drawn || sum.removed || sum.failed)
        std::printf("pictures: %d drawn, %d kept, %d removed, %d failed in %.1f s\n", sum.drawn, sum.kept, sum.removed, sum.failed, spent.count());
    return sum.failed ? 1 : 0;
} catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
}
