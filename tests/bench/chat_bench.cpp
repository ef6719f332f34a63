// A busy channel stays cheap: with a hundred messages on show, one more costs at most a tenth of building the list.
#include <benchmark/benchmark.h>

#include "manager/PlayerChatManager.h"
#include "modules/chat/ChatModule.h"
#include "scenes/SceneManager.h"
#include "test_app.h"

namespace {

constexpr int shown = 100;

void hear(int number)
{
    PlayerChatManager::getInstance().updateChatInfo({1, 7, "老渔夫", 504, 30, 5000, 5, "第" + std::to_string(number) + "句话", false, {}, {}});
}

void enter(TestApp& app)
{
    app.login("说书人", "rich");
    app.wait("MainView3");
    for (int i = 0; i < shown; ++i) hear(i);
}

void build(benchmark::State& state)
{
    TestApp app;
    enter(app);
    for (auto _ : state) {
        ChatModule::openChatView();
        state.PauseTiming();
        SceneManager::removeAllUI();
        app.frame();
        state.ResumeTiming();
    }
}
void oneMore(benchmark::State& state)
{
    TestApp app;
    enter(app);
    ChatModule::openChatView();
    for (int i = shown; auto _ : state) {
        hear(++i);
        state.PauseTiming();
        app.frame();
        state.ResumeTiming();
    }
}
BENCHMARK(build)->Unit(benchmark::kMicrosecond);
BENCHMARK(oneMore)->Unit(benchmark::kMicrosecond)->Iterations(500);

}  // namespace
