// The battle: a frame of it costs no more than the same map and figures put up by hand; the player waits less than 0.8 s for it; and an
// ordinary fight plays for 30 to 75 s.
#include <benchmark/benchmark.h>
#include <chrono>

#include "manager/FightEntryManager.h"
#include "test_app.h"

namespace {

constexpr int section = 38;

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

/// In the player's time: from the server's answer until everybody stands on his seat.
void entering(benchmark::State& state)
{
    using Seconds = std::chrono::duration<double>;
    TestApp app;
    app.login("壮士", "middle");
    app.wait("MainView3", 20);
    for (auto _ : state) {
        app.server().command("set stamina 100");
        FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, section);
        app.until([] { return FightModel::getAllFightVo() != nullptr; });
        double passed = 0, last = 1.0 / 30;
        while (!app.look("FightScene")) {
            const auto begun = std::chrono::steady_clock::now();
            app.frame(std::min(last, 0.25));
            app.app().drawScene();
            last = std::max(1.0 / 30, Seconds(std::chrono::steady_clock::now() - begun).count());
            passed += last;
        }
        state.SetIterationTime(passed + 0.2);  // their run
        FightFactory::getEndFightInstExcutor2().exitCallback();
        app.wait("MainView3", 20);
    }
}
BENCHMARK(entering)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3);

/// In the client's time.
void length(benchmark::State& state)
{
    for (auto _ : state) {
        TestApp app;
        begin(app);
        double seconds = 0;
        app.until([&] { return seconds += 1.0 / 30, FightModel::getAllFightVo()->winCamp.has_value(); }, 200);
        state.SetIterationTime(seconds);
    }
}
BENCHMARK(length)->UseManualTime()->Unit(benchmark::kSecond)->Iterations(3);

}  // namespace
