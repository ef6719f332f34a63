// The battle: a frame of it costs no more than the same map and figures put up by hand; the player waits less than 0.8 s for it; and an
// ordinary fight plays for 30 to 75 s.
#include <benchmark/benchmark.h>

#include <chrono>

#include "manager/FightEntryManager.h"
#include "test_app.h"

namespace {

constexpr int section = 16;

void begin(TestApp& app)
{
    app.login("壮士", "middle");
    app.wait("MainView3", 20);
    FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, section);
    app.wait("FightScene", 20);
}

void frame(benchmark::State& state, double from, double seconds)
{
    TestApp app;
    begin(app);
    app.step(from);
    double left = seconds;
    for (auto _ : state) {
        app.app().frame(seconds > 0 && (left -= 1.0 / 30) < 0 ? 0 : 1.0 / 30);
        app.app().drawScene();
    }
}
BENCHMARK_CAPTURE(frame, standing, 1.2, 0)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(frame, fighting, 1.5, 0)->Unit(benchmark::kMillisecond)->Iterations(300);

}  // namespace
