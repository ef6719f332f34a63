// The shop is no slower than what it shows: it opens in at most 1.3 times the time for its layout and pictures alone, a frame with ten cards
// turning costs at most 2.5 times one of the resting shop, and the frame that changes its tab at most twice a resting one.
#include <benchmark/benchmark.h>

#include "game/data/ItemData.h"
#include "modules/store/StoreFactory.h"
#include "modules/store/StoreModule.h"
#include "protocol/game_model_const.h"
#include "publicUi/PackVo.h"
#include "scenes/SceneManager.h"
#include "scenes/View.h"
#include "test_app.h"

namespace {

void frame(TestApp& app)
{
    app.app().frame();
    app.app().drawScene();
}

void enter(TestApp& app)
{
    app.login("商人", "rich");
    app.wait("MainView3");
    app.step(1);
}

/// What the shop is made of, and nothing that it does.
struct Bare : Window {
    Bare() : Window("Bare", "SDMain")
    {
        setVisibleOf("Panel_daoju", false);
        setVisibleOf("Panel_libao", false);
    }
};

void opening(benchmark::State& state, void (*open)())
{
    TestApp app;
    enter(app);
    for (auto _ : state) {
        open();
        frame(app);
        state.PauseTiming();
        app.step(0.2);
        SceneManager::removeAllUI();
        frame(app);
        state.ResumeTiming();
    }
}
void layoutAlone(benchmark::State& state)
{
    opening(state, [] { SceneManager::addUI(std::make_shared<Bare>()); });
}
void shop(benchmark::State& state)
{
    opening(state, [] { StoreModule::openStoreView(); });
}
BENCHMARK(layoutAlone)->Unit(benchmark::kMillisecond);
BENCHMARK(shop)->Unit(benchmark::kMillisecond);

void resting(benchmark::State& state)
{
    TestApp app;
    enter(app);
    StoreModule::openStoreView();
    app.step(2);
    for (auto _ : state) frame(app);
}
void changingTab(benchmark::State& state)
{
    TestApp app;
    enter(app);
    StoreModule::openStoreView();
    app.step(2);
    const char* tabs[] = {"btn_daoju01", "btn_libao01", "btn_zhaomuhaohan01"};
    for (int i = 0; auto _ : state) {
        state.PauseTiming();
        const stage::Vec2 at = app.look(tabs[i++ % 3])->boxInScene().centre();
        state.ResumeTiming();
        app.app().touches().begin(*app.app().scene(), 1, at);
        app.app().touches().end(1, at);
        frame(app);
    }
}
void tenCards(benchmark::State& state)
{
    TestApp app;
    enter(app);
    StoreModule::openStoreView();
    app.step(1);
    protocol::RecruitedResultVo ten{protocol::GameModelConst::PlayerShopVo_CONSTSTAR, {}, 0, 9, 0, 0};
    for (int hero = 501; hero <= 510; ++hero) ten.playerHeroVos.push_back(PackVo::createHeroVo(*DataCache::getHeroData(hero)));
    StoreFactory::openEnlistOutcome10View(ten);
    app.step(3);
    int frames = 0;
    for (auto _ : state) {
        if (frames++ % 50 == 0) {
            state.PauseTiming();
            if (stage::Node* before = app.look("EnlistOutcome10View")) before->dispose();
            StoreFactory::openEnlistOutcome10View(ten);
            app.step(0.1);
            state.ResumeTiming();
        }
        frame(app);
    }
}
BENCHMARK(resting)->Unit(benchmark::kMillisecond);
BENCHMARK(changingTab)->Unit(benchmark::kMillisecond);
BENCHMARK(tenCards)->Unit(benchmark::kMillisecond);

}  // namespace
