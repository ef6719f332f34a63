// The first screen that a player lives in: a frame of it costs less than 8 ms on one core, drawn in memory; and it takes touches 1.5 s after
// the login's answer, its pictures being on the disk.
#include <algorithm>
#include <benchmark/benchmark.h>
#include <chrono>

#include "stage/widgets/widgets.h"
#include "test_app.h"

namespace {

void frame(benchmark::State& state, const char* player, bool scrolling)
{
    TestApp app;
    app.login("城里人", player);
    app.wait("MainView3");
    app.step(1);
    auto& street = dynamic_cast<stage::ScrollView&>(app.wait("street"));
    double percent = 0;
    for (auto _ : state) {
        if (scrolling) street.jumpTo(percent = percent > 99 ? 0 : percent + 0.5);
        app.app().frame();
        app.app().drawScene();
    }
}
BENCHMARK_CAPTURE(frame, standing, "rich", false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(frame, scrolling, "rich", true)->Unit(benchmark::kMillisecond);

/// In the player's time: a frame takes a thirtieth of a second, or as long as its work, which the next one is told.
void entering(benchmark::State& state)
{
    using Seconds = std::chrono::duration<double>;
    for (auto _ : state) {
        TestApp app;
        app.login("城里人", "rich");
        double passed = 0, last = 1.0 / 30;
        while (!app.look("MainView3")) {
            const auto begun = std::chrono::steady_clock::now();
            app.frame(std::min(last, 0.25));
            app.app().drawScene();
            last = std::max(1.0 / 30, Seconds(std::chrono::steady_clock::now() - begun).count());
            passed += last;
        }
        state.SetIterationTime(passed);
    }
}
BENCHMARK(entering)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
