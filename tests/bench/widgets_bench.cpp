// A window must open within a frame: 150 widgets in 5 ms, its pictures being in memory. A table of 1,000 texts costs what is in sight.
#include <benchmark/benchmark.h>
#include <filesystem>

#include "stage/app.h"
#include "stage/layout/layouts.h"
#include "stage/log.h"
#include "stage/widgets/widgets.h"

using namespace stage;

namespace {

// An app without a window, with an empty scene to put things on. The scene is declared after the
// app, but both exist by the time the constructor's body starts the app with it.
struct Screen {
    static AppSettings settings()
    {
        AppSettings settings;
        settings.window = false;
        settings.roots = {ASSETS_DIR, SOURCE_DIR};
        settings.home = std::filesystem::temp_directory_path() / "widgets-bench";
        // An existing directory is no error here, so runs after the first can use the same one.
        std::filesystem::create_directories(settings.home);
        return settings;
    }
    Screen() : app(settings()) { app.start(scene); }

    App app;
    std::shared_ptr<Node> scene = std::make_shared<Node>();
};

// Counts the widget itself and all widgets below it. A child that is no Widget is passed over
// together with what hangs under it. A window with two widgets, one of them holding a third, gives
// 4.
int countWidgets(Widget& widget)
{
    int count = 1;
    for (const auto& child : widget.content().children())
        if (auto* inner = dynamic_cast<Widget*>(child.get())) count += countWidgets(*inner);
    return count;
}

/// From the pool to the stage.
void openWindow(benchmark::State& state, const char* file)
{
    Screen screen;
    const auto held = screen.app.layouts().load(file);  // keeps the pictures
    const int widgets = countWidgets(*held);
    for (auto _ : state) {
        const auto window = screen.scene->addChild(screen.app.layouts().load(file));
        // Disposing of the window and the frame that follows are not timed, so the scene is empty
        // again before the next loading.
        state.PauseTiming();
        window->dispose();
        screen.app.frame();
        state.ResumeTiming();
    }
    // Reported beside the time because the limit is meant for 150 widgets, and these layouts may
    // have more or fewer.
    state.counters["widgets"] = widgets;
}
BENCHMARK_CAPTURE(openWindow, lineup, "ZhenRong")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(openWindow, city, "MainNew")->Unit(benchmark::kMillisecond);

void scrollTexts(benchmark::State& state)
{
    Screen screen;
    const auto table = screen.scene->addChild(std::make_shared<TableView>());
    table->setSize({400, 500});
    int made = 0;
    // The table asks for the number of rows, their size, a new cell and the filling of a cell with
    // a row. Only the third function raises the count, so it tells how many cells were made, not
    // how many rows were shown.
    table->setSource({[] { return 1000; },
        [] {
            return Size{400, 30};
        },
        [&] {
            ++made;
            return std::make_shared<Text>();
        },
        [](Widget& cell, int index) { static_cast<Text&>(cell).setText("第" + std::to_string(index) + "行"); }});
    double percent = 0;
    for (auto _ : state) {
        // A step of 0.2 percent is about two of the 1,000 rows, so new rows keep coming into
        // sight. Past 99 it starts again from the top.
        percent = percent > 99 ? 0 : percent + 0.2;
        table->jumpTo(percent);
        screen.app.frame();
        screen.app.drawScene();
    }
    // At 30 high, about 17 rows fit into 500. A number near that means cells are used again, one
    // that grows with the rounds means they are made anew.
    state.counters["cells"] = made;
}
BENCHMARK(scrollTexts)->Unit(benchmark::kMillisecond);

}  // namespace
