// Members and log of a large guild open as quickly as those of a small one: with 50 entries at most 1.25 times as slowly as with 4.
#include <benchmark/benchmark.h>
#include <chrono>

#include "modules/guild/GuildModule.h"
#include "protocol/message.h"
#include "scenes/SceneManager.h"
#include "test_app.h"

namespace {

/// The answer with so many entries, whoever they are.
void resize(protocol::Value& message, std::size_t count)
{
    const protocol::Record* record = message.record();
    if (!record || record->className() != protocol::Amf3Response::className) return;
    auto response = protocol::fromValue<protocol::Amf3Response>(message);
    const protocol::List* list = response.result.list();
    if (!list || list->empty() || !(*list)[0].record()) return;
    protocol::List entries;
    for (std::size_t i = 0; i < count; ++i) entries.push_back((*list)[i % list->size()]);
    response.result = std::move(entries);
    message = protocol::toValue(response);
}

double secondsOf(const auto& deed)
{
    const auto begin = std::chrono::steady_clock::now();
    deed();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

/// Without the frames that pass while the answer is on its way.
void opening(benchmark::State& state, void (*open)(), const std::string& row)
{
    TestApp app;
    app.login("大当家", "rich");
    app.wait("MainView3");
    app.tells = [count = std::size_t(state.range(0))](protocol::Value& message) { resize(message, count); };
    for (auto _ : state) {
        const double made = secondsOf(open);
        double filled = 0;
        while (!app.look(row)) filled = secondsOf([&] { app.frame(); });
        state.SetIterationTime(made + filled + secondsOf([&] { app.app().drawScene(); }));
        SceneManager::removeAllUI();
        app.frame();
    }
}
void members(benchmark::State& state) { opening(state, GuildModule::openGuildMemberView, "bg_chengyuanxinxi"); }
void log(benchmark::State& state) { opening(state, GuildModule::openGuildDynamicView, "bg_chengyuandongtai"); }
BENCHMARK(members)->Arg(4)->Arg(50)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(log)->Arg(4)->Arg(50)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
