// The activities window turns its pages in at most 1.5 times the time for their layouts and pictures alone, and a frame of a scrolled list of
// rewards costs at most twice a standing one.
#include <benchmark/benchmark.h>

#include "modules/activity/ActivityModule.h"
#include "publicUi/Cell.h"
#include "scenes/SceneManager.h"
#include "stage/widgets/widgets.h"
#include "test_app.h"

namespace {

constexpr int recharged = 8, spent = 9;  // pages

void frame(TestApp& app)
{
    app.app().frame();
    app.app().drawScene();
}

void enter(TestApp& app)
{
    app.login("看客", "rich");
    app.wait("MainView3");
    for (const char* activity : {"4", "5"}) app.server().command(std::string("activity ") + activity + " on");
    ActivityModule::openView(recharged);
    app.wait("ActivityView/Btn_LingQu");
    app.step(1);
}

struct Bare : Cell {
    Bare() : Cell("JCHDLeiJiChongZhiXiaoFei") {}
};

void layoutAlone(benchmark::State& state)
{
    TestApp app;
    enter(app);
    stage::Node& place = app.wait("Panel_Load");
    for (auto _ : state) {
        place.removeAllChildren();
        place.addChild(std::make_shared<Bare>());
        frame(app);
    }
}
void changingPage(benchmark::State& state)
{
    TestApp app;
    enter(app);
    for (int page = recharged; auto _ : state) {
        page = page == recharged ? spent : recharged;
        ActivityModule::openView(page);
        frame(app);
        state.PauseTiming();
        app.step(0.2);
        state.ResumeTiming();
    }
}
BENCHMARK(layoutAlone)->Unit(benchmark::kMillisecond);
BENCHMARK(changingPage)->Unit(benchmark::kMillisecond);

void rewards(benchmark::State& state, bool scrolling)
{
    TestApp app;
    enter(app);
    auto& list = dynamic_cast<stage::ListView&>(app.wait("ListView_LieBiao"));
    for (double percent = 0; auto _ : state) {
        if (scrolling) list.jumpTo(percent = percent >= 100 ? 0 : percent + 1);
        frame(app);
    }
}
void standingList(benchmark::State& state) { rewards(state, false); }
void scrolledList(benchmark::State& state) { rewards(state, true); }
BENCHMARK(standingList)->Unit(benchmark::kMillisecond);
BENCHMARK(scrolledList)->Unit(benchmark::kMillisecond);

}  // namespace
