// tour FILE [--shots DIR] [--size WxH] [--card] [--sound FILE]
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "tests/windows/samples.h"
#include "tour.h"

int main(int argc, char* argv[])
{
    Tour::Options options;
    options.open = openSample;
    std::string file;
    for (int i = 1; i < argc; ++i) {
        const std::string word = argv[i];
        if (word == "--shots" && i + 1 < argc) options.shots = argv[++i];
        else if (word == "--card") options.shape.card = true;
        else if (word == "--sound" && i + 1 < argc) options.sound = argv[++i];
        else if (word == "--size" && i + 1 < argc) std::sscanf(argv[++i], "%dx%d", &options.shape.width, &options.shape.height);
        else file = word;
    }
    std::ifstream script(file);
    if (!script) return std::fprintf(stderr, "tour FILE [--shots DIR] [--size WxH] [--card] [--sound FILE]\n"), 2;
    if (!options.shots.empty()) std::filesystem::create_directories(options.shots);
    try {
        std::ostringstream text;
        text << script.rdbuf();
        Tour(options).run(text.str());
        std::printf("%s: every line held\n", file.c_str());
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", file.c_str(), error.what());
        return 1;
    }
}
