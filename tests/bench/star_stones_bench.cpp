// Star stones stay quick however many there are: the automatic choice among a thousand takes at most 12 times as long as among a hundred,
// lists open with a thousand in at most 1.3 times the time for fifty, and a frame of the horoscope costs at most twice the city's own.
#include <benchmark/benchmark.h>

#include "game/data/ItemData.h"
#include "manager/PlayerHeroManager.h"
#include "manager/StarStoneManager.h"
#include "modules/starStone/StarStoneModule.h"
#include "modules/starStone/model/StarStoneModel.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"
#include "scenes/SceneManager.h"
#include "test_app.h"

namespace {

void frame(TestApp& app)
{
    app.app().frame();
    app.app().drawScene();
}

// A logged-in client that holds exactly the given number of star stones. Being a TestApp itself,
// it can be handed to frame().
struct Player : TestApp {
    explicit Player(int stones)
    {
        login("摘星", "rich");
        wait("MainView3");
        StarStoneManager& manager = StarStoneManager::getInstance();
        // The pack comes some time after the login. Emptying and filling it have to wait for that.
        until([&] { return manager.getStarStonePack() != nullptr; });
        // What the account already owns goes first, otherwise the measured number would be larger
        // than the argument.
        for (const auto& each : StarStoneModel::stones()) manager.removeStarStoneVo({each->id});
        for (int id = 1; id <= stones; ++id) {
            protocol::WarSoulExtensionVo own;
            // Levels run from 0 to 6 and items from 7001 to 7005, so the stones are a mixture:
            // number 12 gets level 5 and item 7003. The ids differ from each other, so no stone
            // replaces an earlier one.
            own.id = std::to_string(1'000'000 + id), own.level = id % 7, own.effects = {{1, 6}};
            manager.updateStarStoneVo(
                protocol::EntryId{id}, std::make_shared<protocol::PackItemVo>(protocol::PackItemVo{protocol::EntryId{id}, 7001 + id % 5, 1, own}));
        }
    }
};

void choice(benchmark::State& state)
{
    Player player(int(state.range(0)));
    // Needs at least one stone, as front() of an empty list is undefined. It is set once, outside
    // the loop, so only the choice itself is timed.
    StarStoneModel::getInstance().setCurrenUpgradeStarStone(StarStoneModel::stones().front());
    for (auto _ : state) StarStoneModel::getInstance().autoSelect({1, 2, 3, 4, 5});
}

void opening(benchmark::State& state, const std::function<void()>& open)
{
    Player player(int(state.range(0)));
    for (auto _ : state) {
        // The first frame counts as part of opening. Closing and the frame after it are off the
        // clock, and each round begins with no window left from the last.
        open();
        frame(player);
        state.PauseTiming();
        SceneManager::removeAllUI();
        frame(player);
        state.ResumeTiming();
    }
}
void list(benchmark::State& state)
{
    opening(state, [] { StarStoneModule::openWarSoulView(StarStoneModule::Page::starStone); });
}
void materials(benchmark::State& state)
{
    // The list of stones is asked for within the timed call, so its cost grows into the result as
    // well.
    opening(state, [] { StarStoneModule::openStarStoneUpgradeView(StarStoneModel::stones().front()); });
}
void choosing(benchmark::State& state)
{
    opening(state, [] { StarStoneModule::openStarStoneSelectView(PlayerHeroManager::getInstance().getMyHero()->playerHeroId, {}); });
}

void frames(benchmark::State& state)
{
    Player player(50);
    // With 0 the city stays in front, with 1 the horoscope lies over it. Both have the same 50
    // stones, so the two results differ by the window only.
    if (state.range(0)) StarStoneModule::openWarSoulView();
    player.step(1);
    for (auto _ : state) frame(player);
}

// Each size is a run of its own with a new player, and the limits compare the two: 0.1 ms for a
// hundred stones would allow 1.2 ms for a thousand.
BENCHMARK(choice)->Arg(100)->Arg(1000);
BENCHMARK(list)->Arg(50)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(materials)->Arg(50)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(choosing)->Arg(50)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(frames)->ArgName("horoscope")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace
