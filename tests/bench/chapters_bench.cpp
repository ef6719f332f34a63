// A chapter's map of twelve sections: to open it costs at most 1.3 times the loading of its picture, and a frame while it scrolls at most
// 1.25 times the drawing of that picture alone. Both ratios are measured within one run.
#include <algorithm>
#include <benchmark/benchmark.h>

#include "modules/pve/PVEManager.h"
#include "scenes/SceneManager.h"
#include "stage/draw/pictures.h"
#include "stage/draw/sprite.h"
#include "stage/widgets/widgets.h"
#include "tests/bench/city.h"

namespace {

constexpr int chapter = 8;
constexpr auto picture = "images/chapter/sbg/8.png";

void opening(benchmark::State& state)
{
    City city;
    double alone = 1e9, map = 1e9;  // the least disturbed of each
    for (auto _ : state) {
        city.clear();
        alone = std::min(alone, secondsOf([&] { benchmark::DoNotOptimize(city.app.app().pictures().get(picture)->pixels()); }));
        city.clear();
        const auto open = [&] {
            PVEManager::openScenery(chapter);
            while (!city.app.look("SceneryView")) city.app.frame();
        };
        map = std::min(map, secondsOf(open));
    }
    state.counters["ratio"] = map / alone;
}
BENCHMARK(opening)->Unit(benchmark::kMillisecond)->Iterations(20);

void scrolling(benchmark::State& state)
{
    City city;
    PVEManager::openScenery(chapter);
    auto& map = dynamic_cast<stage::ScrollView&>(city.app.wait("ScrollView_judian"));
    const auto alone = std::make_shared<stage::Sprite>(picture);
    alone->setAnchor({0, 0});
    // Frame by frame from one end to the other, as it is seen: what changes with every frame is drawn in another way.
    const auto sweep = [&](stage::Node& node, const std::function<void(double percent)>& scroll) {
        stage::Canvas& canvas = city.app.app().canvas();
        double seconds = 0;
        for (double percent = 0; percent <= 100; percent += 0.5) {
            scroll(percent);
            seconds += secondsOf([&] {
                canvas.begin(city.app.app().designSize());
                stage::drawTree(canvas, node);
                canvas.end();
            });
        }
        return seconds;
    };
    const auto drawAlone = [&] { return sweep(*alone, [&](double percent) { alone->setPosition(-map.range() * percent / 100, 0); }); };
    const auto drawMap = [&] { return sweep(map, [&](double percent) { map.jumpTo(percent); }); };
    drawAlone(), drawMap();  // each makes its copies
    double drawing = 0, whole = 0;
    for (auto _ : state) drawing += drawAlone(), whole += drawMap();
    state.counters["ratio"] = whole / drawing;
}
BENCHMARK(scrolling)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
