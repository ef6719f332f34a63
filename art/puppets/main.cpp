// puppets <res folder> <output folder>                 every skeletal animation of the game, where it changed
// puppets --strip <png> <frames between> <figure>..    finished figures frame by frame; "name:movement" shows one movement
#include <chrono>
#include <cstdio>
#include <exception>

#include "art/kept.h"
#include "art/puppets/cast.h"
#include "art/puppets/strip.h"
#include "art/shape.h"
#include "art/version.h"

namespace {

int drawCast(const std::string& res, const std::string& folder)
{
    const auto start = std::chrono::steady_clock::now();
    art::loadShapes(res + "/art/shapes.txt");
    art::loadShapes(res + "/art/puppets/shapes.txt");
    const std::vector<puppets::Figure> cast = puppets::readCast(res);
    art::Kept kept(folder, "puppets", art::version);
    std::vector<const puppets::Figure*> todo;
    for (const puppets::Figure& figure : cast)
        if (!kept.holds(figure.path + ".png", figure.recipe) || !kept.holds(figure.path + ".puppet", figure.recipe)) todo.push_back(&figure);

    int failed = 0;
#pragma omp parallel for schedule(dynamic)
    for (std::size_t i = 0; i < todo.size(); ++i) {
        const puppets::Figure& figure = *todo[i];
        try {
            const art::ShapesUsed used;
            write(figure.make(), folder + "/" + figure.path);
#pragma omp critical
            for (const char* ending : {".png", ".puppet"}) kept.made(figure.path + ending, figure.recipe, used.names());
        } catch (const std::exception& e) {
#pragma omp critical
            std::fprintf(stderr, "%s: %s\n", figure.path.c_str(), e.what()), ++failed;
        }
    }
    const int removed = kept.finish();
    const std::chrono::duration<double> spent = std::chrono::steady_clock::now() - start;
    if (!todo.empty() || removed)
        std::printf("puppets: %zu of %zu drawn, %d files removed, %d failed in %.1f s\n", todo.size(), cast.size(), removed, failed, spent.count());
    return failed ? 1 : 0;
}

}  // namespace

int main(int argc, char** argv)
try {
    const std::vector<std::string> words(argv + 1, argv + argc);
    if (words.size() > 3 && words[0] == "--strip") return puppets::drawStrip({words.begin() + 3, words.end()}, std::stoi(words[2]), words[1]), 0;
    if (words.size() == 2) return drawCast(words[0], words[1]);
    std::fprintf(stderr, "puppets <res folder> <output folder>\npuppets --strip <png> <frames between> <figure>..\n");
    return 2;
} catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
}
