// What moves in a place costs at most a tenth of a frame of the resting city ("moves"): each is measured with its figures, and without them.
// "whole" is all that it draws, in the same measure.
#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>
#include <vector>

#include "scenes/View.h"
#include "stage/puppets/figure.h"
#include "tests/bench/city.h"
#include "tests/windows/samples.h"

namespace {

/// Of this thread alone: other programs do not count.
double seconds()
{
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

double frame(TestApp& app)
{
    const double begun = seconds();
    app.app().frame();
    app.app().drawScene();
    return seconds() - begun;
}

/// Of many frames, as the machine has other work, too.
double usual(std::vector<double> frames)
{
    const auto middle = frames.begin() + std::ptrdiff_t(frames.size() / 2);
    std::ranges::nth_element(frames, middle);
    return *middle;
}

void collect(stage::Node& node, std::vector<stage::Figure*>& figures)
{
    if (!node.visible()) return;
    if (auto* figure = dynamic_cast<stage::Figure*>(&node)) figures.push_back(figure);
    for (const auto& child : node.children()) collect(*child, figures);
}

void place(benchmark::State& state, const char* window, const char* values)
{
    constexpr int count = 200;
    City city;
    std::vector<double> resting, moving, still;
    for (int i = 0; i < count; ++i) resting.push_back(frame(city.app));
    openSample(window, values);
    city.app.step(2);
    View* view = SceneManager::getUIByName(window);
    if (!view) return state.SkipWithError("it has closed");
    std::vector<stage::Figure*> figures;
    collect(*view, figures);
    for (auto _ : state)
        for (int turn = 0; turn < 24; ++turn) {  // the machine is faster at times
            for (stage::Figure* figure : figures) figure->setVisible(turn % 2);
            for (int i = 0; i < 24; ++i) (turn % 2 ? moving : still).push_back(frame(city.app));
        }
    state.counters["whole"] = usual(moving) / usual(resting);
    state.counters["moves"] = (usual(moving) - usual(still)) / usual(resting);
}
#define PLACE(name, window, values) BENCHMARK_CAPTURE(place, name, window, values)->Unit(benchmark::kMillisecond)->Iterations(1)
PLACE(tower, "TrialTower", "");
PLACE(boss, "QiuView", "");
PLACE(guild, "GuildView", "");
PLACE(donation, "GuildSaloonView", "");
PLACE(temple, "GuildTemplepView", "");
PLACE(inn, "GuildShopView", "");
PLACE(feast, "FeastView", "");
PLACE(furnace, "DecomposeView", "");
PLACE(garden, "HomeView", "");
PLACE(stars, "StarGuyView", "man");
PLACE(hunt, "StarStoneView", "horoscope");
PLACE(arena, "SportsView", "last");
PLACE(armoury, "SportsView", "shop");
PLACE(raids, "SnatchView", "six");
PLACE(targets, "SnatchListView", "six heroes");
PLACE(level, "HeroFightUpgradeView", "long");
PLACE(defeat, "NormalFightLoseResultView", "section");

}  // namespace
