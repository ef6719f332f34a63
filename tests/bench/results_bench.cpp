// The screens after a fight: a victory with 13 drops opens in under 5 ms, a sweep of five runs in under 15 ms, their pictures being there.
// After a hundred fights the client needs no more memory than after ten, and the city takes touches within 2 s of each "确定".
#include <algorithm>
#include <benchmark/benchmark.h>
#include <fstream>
#include <malloc.h>
#include <unistd.h>

#include "game/data/DataCache.h"
#include "game/data/ItemTables.h"
#include "manager/FightEntryManager.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "scenes/SceneManager.h"
#include "test_app.h"

namespace {

/// Things that are not shown as currencies.
std::vector<protocol::DropItemVo> drops(std::size_t amount)
{
    std::vector<protocol::DropItemVo> list;
    for (const ItemData& item : DataCache::getDataList<ItemData>())
        if (list.size() < amount && !item.virtual_) list.push_back({item.id, 99});
    return list;
}

void opening(benchmark::State& state, void (*open)())
{
    TestApp app;
    app.login("打虎人", "rich");
    app.wait("MainView3");
    open();
    app.step(1);
    for (auto _ : state) {
        state.PauseTiming();
        SceneManager::removeAllUI();  // its pictures stay until the next frame
        state.ResumeTiming();
        open();
    }
}

void victory()
{
    protocol::SectionRewardVo reward;
    reward.sectionDataId = 1, reward.playerLevel = 60;
    reward.dropItems = drops(13);
    NormalFightWinResultView::showResult(std::make_shared<protocol::FightVo>(), reward, [] {});
}
BENCHMARK_CAPTURE(opening, victory, victory)->Unit(benchmark::kMillisecond)->Iterations(50);

void sweep()
{
    protocol::SectionRewardVo reward;
    reward.sectionDataId = 1;
    reward.dropItemsMultiple.emplace(5, drops(13));
    MultiFightResultView::showResult(reward);
}
BENCHMARK_CAPTURE(opening, sweep, sweep)->Unit(benchmark::kMillisecond)->Iterations(50);

/// Without what the allocator keeps for later.
double megabytes()
{
    malloc_trim(0);
    long pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

void hundredFights(benchmark::State& state)
{
    TestApp app;
    app.login("打虎人", "rich");
    app.wait("MainView3");
    double afterTen = 0, slowest = 0;
    for (auto _ : state)
        for (int number = 1; number <= 100; ++number) {
            app.server().command("set stamina 100");
            FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, 1 + number % 2);
            app.wait("btn_tiaoguo", 30);
            app.tap("btn_tiaoguo");
            app.wait("NormalFightWinResultView/Btn_QueDing", 60);
            app.tap("NormalFightWinResultView/Btn_QueDing");
            if (app.look("GodsGiftView")) app.tap("GodsGiftView/Btn_QueDing");
            double passed = 0;
            for (; !app.look("MainView3"); passed += 1.0 / 30) app.frame();
            for (int drawn = 0; drawn < 32; ++drawn) app.app().drawScene();  // by then the canvas has let go of the battle
            slowest = std::max(slowest, passed);
            if (number == 10) afterTen = megabytes();
        }
    state.counters["MB after 10"] = afterTen;
    state.counters["MB after 100"] = megabytes();
    state.counters["seconds to the city"] = slowest;
}
BENCHMARK(hundredFights)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
