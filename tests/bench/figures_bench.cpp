// 60 playing figures of 12 bones may take 0.5 ms of a frame, and 800 that rest in their pools nothing that can be measured.
#include <benchmark/benchmark.h>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "stage/app.h"
#include "stage/puppets/figure.h"
#include "stage/puppets/figures.h"

using namespace stage;

namespace {

std::shared_ptr<const Puppet> fighter()
{
    Json json = Json::parse(R"({"size": [150, 158], "origin": [75, 0], "bones": [], "movements": [{"name": "run", "length": 24, "loop": true}]})");
    for (int bone = 0; bone < 12; ++bone) {
        const std::string name = "bone" + std::to_string(bone);
        // Each bone hangs on the one before it, and bone0 has the parent -1: a single chain of
        // twelve, the deepest that so many bones can form.
        json["bones"].push_back({{"name", name}, {"parent", bone - 1}});
        // Five keys for each bone, the last of them at the movement's full length of 24.
        for (const int frame : {0, 6, 12, 18, 24}) json["movements"][0]["keys"][name].push_back({frame, frame, bone, frame * 3});
    }
    return std::make_shared<Puppet>(readPuppet(json));
}

void figures(benchmark::State& state)
{
    AppSettings settings;
    settings.window = false;
    settings.home = std::filesystem::temp_directory_path();
    App app(settings);
    const auto scene = std::make_shared<Node>();
    app.start(scene);
    const auto puppet = fighter();
    // The first range(0) figures go on playing, the others are stopped at once: with 60 and 800,
    // numbers 0 to 59 play and 60 to 859 rest. All share one puppet.
    for (int i = 0; i < state.range(0) + state.range(1); ++i) {
        const auto figure = scene->addChild(std::make_shared<Figure>(puppet));
        figure->play("run");
        if (i >= state.range(0)) figure->stop();
    }
    // Only the step of the figures is timed, by a thirtieth of a second; nothing is drawn.
    for (auto _ : state) app.figures().step(1.0 / 30);
}
// The cost of resting figures shows alone in the second pair, and in the third against the first.
BENCHMARK(figures)->ArgNames({"playing", "resting"})->Args({60, 0})->Args({0, 800})->Args({60, 800})->Unit(benchmark::kMicrosecond);

}  // namespace
