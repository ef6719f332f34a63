// A chapter's map of twelve sections: to open it costs at most 1.3 times the loading of its picture, and a frame while it scrolls at most
// 1.25 times the drawing of that picture alone. Both ratios are measured within one run.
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
    double alone = 0, map = 0;
    for (auto _ : state) {
        city.clear();
        alone += secondsOf([&] { benchmark::DoNotOptimize(city.app.app().pictures().get(picture)); });
        city.clear();
        map += secondsOf([&] {
            PVEManager::openScenery(chapter);
            while (!city.app.look("SceneryView")) city.app.frame();
        });
    }
    state.counters["ratio"] = map / alone;
}
BENCHMARK(opening)->Unit(benchmark::kMillisecond)->Iterations(10);

void scrolling(benchmark::State& state)
{
    City city;
    PVEManager::openScenery(chapter);
    auto& map = dynamic_cast<stage::ScrollView&>(city.app.wait("ScrollView_judian"));
    const auto alone = std::make_shared<stage::Sprite>(picture);
    alone->setAnchor({0, 0});
    const auto draw = [&](stage::Node& node) {
        return secondsOf([&] {
            stage::Canvas& canvas = city.app.app().canvas();
            canvas.begin(city.app.app().designSize());
            stage::drawTree(canvas, node);
            canvas.end();
        });
    };
    draw(*alone), draw(map);  // each makes its copies
    double drawing = 0, whole = 0, percent = 0;
    for (auto _ : state) {
        percent = percent > 99 ? 0 : percent + 0.5;
        alone->setPosition(-map.range() * percent / 100, 0);
        drawing += draw(*alone);
        map.jumpTo(percent);
        whole += draw(map);
    }
    state.counters["ratio"] = whole / drawing;
}
BENCHMARK(scrolling)->Unit(benchmark::kMillisecond)->Iterations(1000);

}  // namespace
