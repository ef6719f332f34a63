// A player may have 1,500 treasures: the bag, the list of materials and that of the furnace open in at most 1.25 times the time for twelve.
// Filling in materials takes less than 2 ms, a tick less than 0.2 ms.
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "manager/PackageManager.h"
#include "modules/decompose/DecomposeModule.h"
#include "modules/pet/PetModule.h"
#include "modules/pet/model/PetModel.h"
#include "protocol/services/item.h"
#include "scenes/SceneManager.h"
#include "test_app.h"

namespace {

class Player {
public:
    /// Horses, of which one half can be fed to others and the other half melted down.
    explicit Player(benchmark::State& state)
    {
        app.login("养马", "middle");
        app.wait("MainView3");
        // Each kind gets half: 1500 gives 750 and 750. The argument should be even, since 13 would
        // give only 6 and 6, and the wait below asks for the full number.
        for (const char* horse : {"3610", "3603"}) app.server().command(fmt::format("give {} {}", horse, state.range(0) / 2));
        // The pack can still be null while the answer is under way, so that is checked before its
        // items are counted.
        const bool held = app.until([&state] {
            const PackPtr pack = PackageManager::getInstance().getPetPackVo();
            return pack && std::int64_t(pack->items.size()) >= state.range(0);
        });
        // An error set before the loop keeps the loop from running, so no time is reported for a
        // pack that is only partly filled.
        if (!held) state.SkipWithError("the treasures have not come");
    }
    void frame()
    {
        app.app().frame();
        app.app().drawScene();
    }
    // Times opening together with the first frame, in which the new window is drawn. Closing it
    // and the frame after that are left out, and the next round starts from the bare city again.
    void measure(benchmark::State& state, const std::function<void()>& open)
    {
        for (auto _ : state) {
            open();
            frame();
            state.PauseTiming();
            SceneManager::removeAllUI();
            frame();
            state.ResumeTiming();
        }
    }

    TestApp app;
};

void bag(benchmark::State& state)
{
    Player player(state);
    player.measure(state, [] { PetModule::openPetView(PetModule::Page::Treasures); });
}
void materials(benchmark::State& state)
{
    Player player(state);
    player.measure(state, [&player] {
        // front() needs at least one treasure in the selection, which the horses given at the
        // start provide. The tap that opens the list of materials belongs to the measured time, as
        // does the window beneath it.
        PetModule::openPetStrengthenView(PetModel::getSelectPet(6).front());
        player.app.tap("ic_cailiao01");
    });
}
void furnace(benchmark::State& state)
{
    Player player(state);
    player.measure(state, [&player] {
        // The list is reached only through this window and two taps, in this order, so all three
        // steps are timed.
        DecomposeModule::openDecompose();
        player.app.tap("DecomposeIcon");
        player.app.tap("Panel_cailiao/btn_baowu");
    });
}
BENCHMARK(bag)->Arg(12)->Arg(1500)->Unit(benchmark::kMillisecond);
BENCHMARK(materials)->Arg(12)->Arg(1500)->Unit(benchmark::kMillisecond);
BENCHMARK(furnace)->Arg(12)->Arg(1500)->Unit(benchmark::kMillisecond);

void press(benchmark::State& state, const char* button, bool inList)
{
    Player player(state);
    PetModule::openPetStrengthenView(PetModel::getSelectPet(6).front());
    if (inList) player.app.tap("ic_cailiao01");
    player.app.step(0.5);
    // The widget is looked up once and only its middle is kept for the rounds. That holds as long
    // as the window stays open and does not move, so nothing in the loop closes it.
    auto& widget = static_cast<stage::Widget&>(player.app.wait(button));
    const stage::Vec2 middle = widget.boxInScene().centre();
    stage::TouchDispatcher& touches = player.app.app().touches();
    for (auto _ : state) {
        state.PauseTiming();
        // The frame takes up what the last press changed, and the finger goes down while the clock
        // stands still. Only the release, which sets off the button, is measured.
        player.frame();
        touches.begin(*player.app.app().scene(), 1, middle);
        state.ResumeTiming();
        touches.end(1, middle);
    }
}
BENCHMARK_CAPTURE(press, fill_in, "btn_zidong", false)->Arg(1500)->Unit(benchmark::kMillisecond)->Iterations(200);
BENCHMARK_CAPTURE(press, tick, "cb_xuanze", true)->Arg(1500)->Unit(benchmark::kMillisecond)->Iterations(200);

}  // namespace
