// The guide costs little: a frame of the city in which the finger points takes at most 1.3 times the same one without it. After the tap that
// passes a step the finger is at the next target within 2 frames when its window is there; after a tap the story's next line stands there in
// the next frame.
#include <benchmark/benchmark.h>
#include <chrono>

#include "manager/PlayerManager.h"
#include "modules/talkScene/talkView.h"
#include "protocol/services/player.h"
#include "publicUi/newguider/GuideMaskLayer.h"
#include "publicUi/newguider/GuiderManager.h"
#include "test_app.h"

namespace {

void enter(TestApp& app)
{
    app.login("新手", "new");
    app.wait("MainView3");
    app.step(1);
}

void beginGuide(TestApp& app)
{
    PlayerManager::getInstance().getPlayerInfo()->level = 2;
    GuiderManager::getInstance().checkActive();
    app.step(0.5);
}

void tap(TestApp& app, stage::Vec2 at)
{
    app.app().touches().begin(*app.app().scene(), 1, at);
    app.app().touches().end(1, at);
}

/// By turns, so that both meet the same machine.
void pointing(benchmark::State& state)
{
    using Seconds = std::chrono::duration<double>;
    TestApp plain;
    enter(plain);
    double without = 0, with = 0;
    const auto frames = [&](double& sum) {
        const auto begun = std::chrono::steady_clock::now();
        for (int i = 0; i < 50; ++i) plain.app().frame(), plain.app().drawScene();
        sum += Seconds(std::chrono::steady_clock::now() - begun).count();
    };
    for (auto _ : state) {
        GuiderManager::forceRest();
        frames(without);
        PlayerManager::getInstance().getPlayerInfo()->guideId.clear();
        GuiderManager::forceRest();
        beginGuide(plain);
        frames(with);
    }
    state.counters["ratio"] = with / without;
}
BENCHMARK(pointing)->Unit(benchmark::kMillisecond)->Iterations(10);

void nextTarget(benchmark::State& state)
{
    TestApp app;
    enter(app);
    beginGuide(app);
    int frames = 0;
    for (auto _ : state) {
        const GuideStepData* before = GuideController::getCurrentStep();
        tap(app, GuideMaskLayer::getInstance().pointedAt()->centre());
        for (frames = 0; GuideController::getCurrentStep() == before || !GuideMaskLayer::getInstance().pointedAt(); ++frames) app.frame();
    }
    state.counters["frames"] = frames;
}
BENCHMARK(nextTarget)->Unit(benchmark::kMillisecond)->Iterations(1);

void nextLine(benchmark::State& state)
{
    TestApp app;
    enter(app);
    talkView::play(102101);
    app.step(0.5);
    int most = 0;
    for (auto _ : state)
        for (int line = 2; line <= 6; ++line) {
            const std::string before = app.textOf("talkView");
            tap(app, {5, 5});
            int frames = 0;
            while (app.textOf("talkView") == before) app.frame(), ++frames;
            most = std::max(most, frames);
        }
    state.counters["frames"] = most;
}
BENCHMARK(nextLine)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
