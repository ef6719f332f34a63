// The windows of heroes stay quick however many there are: with a thousand a list opens in at most 1.3 times the time for fifty. A frame of
// the line-up costs at most twice the city's own, one that shows another place at most 1.5 times a standing one, and one that drags a figure
// at most 1.2 times the still formation.
#include <benchmark/benchmark.h>

#include "game/data/ItemData.h"
#include "game/rules/Limits.h"
#include "manager/PlayerHeroManager.h"
#include "modules/hero/HeroModule.h"
#include "modules/lineup/HeroArrayView.h"
#include "modules/lineup/model/LineUpModel.h"
#include "protocol/services/hero.h"
#include "scenes/SceneManager.h"
#include "test_app.h"

namespace {

// Moves the app on by one frame and draws it, so the timings that call it count both the work and
// the drawing.
void frame(TestApp& app)
{
    app.app().frame();
    app.app().drawScene();
}

/// Copies of the player's own heroes.
void haveHeroes(std::size_t count)
{
    PlayerHeroManager& manager = PlayerHeroManager::getInstance();
    protocol::HeroPackVo pack = *manager.getHeroList();
    // The player must own a hero of rarity 3 or less outside the line-up, as the search result is
    // used without a check. Taking one from outside keeps the copies out of the line-up, too.
    const protocol::PlayerHeroVo common =
        **std::ranges::find_if(pack.heroVos, [](const auto& hero) { return hero->lineup == 0 && PlayerHeroManager::dataOf(*hero).rarity() <= 3; });
    // At most twenty of the player's own entries stay and copies fill the rest: 30 of them for a
    // count of 50, 980 for 1000.
    pack.heroVos.resize(std::min<std::size_t>(pack.heroVos.size(), 20));
    for (int id = 1; pack.heroVos.size() < count; ++id) {
        pack.heroVos.push_back(std::make_shared<protocol::PlayerHeroVo>(common));
        // Ids run from 1,000,001 upwards, one for each copy, so that no two copies share one.
        pack.heroVos.back()->playerHeroId = 1'000'000 + id;
    }
    manager.updateHeroPack(pack);
}

// Times the opening together with the first frame that shows the window. Closing and the frame
// after it run with the clock stopped, so each round begins again from the city.
void opening(benchmark::State& state, const std::function<void(TestApp&)>& open)
{
    TestApp app;
    app.login("点将", "rich");
    app.wait("MainView3");
    haveHeroes(std::size_t(state.range(0)));
    for (auto _ : state) {
        open(app);
        frame(app);
        state.PauseTiming();
        SceneManager::removeAllUI();
        frame(app);
        state.ResumeTiming();
    }
}
void list(benchmark::State& state)
{
    opening(state, [](TestApp&) { HeroModule::openHeroView(); });
}
void picker(benchmark::State& state)
{
    // The filter hands every hero back, so the picker gets the whole list.
    opening(state, [](TestApp&) { HeroModule::selectHero([](const auto& all) { return all; }, {}); });
}
void materials(benchmark::State& state)
{
    opening(state, [](TestApp& app) {
        HeroModule::openUpgrade(PlayerHeroManager::getInstance().getLineUpHeros()[1]);
        // The tap lies within the timed part, so the upgrade window and what the tap brings up are
        // counted together.
        app.tap("ic_dikuang01");
    });
}
BENCHMARK(list)->Arg(50)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(picker)->Arg(50)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(materials)->Arg(50)->Arg(1000)->Unit(benchmark::kMillisecond);

enum class Shown { City, LineUp, NextPlace };
void standing(benchmark::State& state, Shown shown)
{
    TestApp app;
    app.login("点将", "rich");
    app.wait("MainView3");
    if (shown != Shown::City) HeroLineUpMainView::show();
    app.step(2);
    for (auto _ : state) {
        if (shown == Shown::NextPlace) {
            // Half a second passes untimed, so that the frame measured below follows a fresh
            // change and not one still under way from the round before.
            state.PauseTiming();
            app.step(0.5);
            state.ResumeTiming();
            LineUpModel& model = LineUpModel::getInstance();
            // Goes round the places from 1 to mainSlots: at the last one the remainder is 0, and
            // the next is 1 again.
            model.changeSeleted(model.getSelectedIndex() % rules::mainSlots + 1);
        }
        frame(app);
    }
}
BENCHMARK_CAPTURE(standing, city, Shown::City)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(standing, line_up, Shown::LineUp)->Unit(benchmark::kMillisecond);
// The count is fixed because the library would otherwise repeat by timed seconds alone, and the
// half second of frames in each pause does not enter into those.
BENCHMARK_CAPTURE(standing, next_place, Shown::NextPlace)->Unit(benchmark::kMillisecond)->Iterations(100);

void formation(benchmark::State& state, bool dragging)
{
    TestApp app;
    app.login("点将", "rich");
    app.wait("MainView3");
    HeroArrayView::openView();
    stage::TouchDispatcher& touches = app.app().touches();
    // The grip is taken once, before the drag begins. Later positions are reckoned from this point
    // and not from the figure, which may have moved.
    const stage::Vec2 grip = app.wait("ArrayActor").boxInScene().centre();
    app.step(1);
    if (dragging) touches.begin(*app.app().scene(), 1, grip);
    for (int way = 0; auto _ : state) {
        // The finger is somewhere else in every frame, so no drag frame is a standing one. Braces
        // evaluate from left to right, so both remainders use the raised number: 150 gives 150
        // across and 50 down, taken off the grip.
        if (dragging) touches.move(1, grip - stage::Vec2{double(++way % 200), double(way % 100)});
        frame(app);
    }
}
BENCHMARK_CAPTURE(formation, still, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(formation, dragging, true)->Unit(benchmark::kMillisecond);

}  // namespace
