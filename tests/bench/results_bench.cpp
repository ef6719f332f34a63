// The screens after a fight: a victory with 13 drops opens in under 5 ms, a sweep of five runs in under 15 ms, their pictures being there.
// After a hundred fights the client needs no more memory than after ten, and the city takes touches within 2 s of each "确定".
#include <algorithm>
#include <benchmark/benchmark.h>
#include <fstream>
#include <malloc.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/PropsColumns.h"
#include "manager/FightEntryManager.h"
#include "protocol/services/fight.h"
#include "publicUi/fightResultView/FightResultViews.h"
#include "scenes/SceneManager.h"
#include "tests/bench/city.h"

namespace {

/// Things that are not shown as currencies.
std::vector<protocol::DropItemVo> drops(std::size_t amount)
{
    std::vector<protocol::DropItemVo> list;
    for (const ItemData& item : DataCache::getDataList<ItemData>())
        if (list.size() < amount && !item.props().virtual_) list.push_back({item.id(), 99});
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

/// What is in use in the city, the server's records too, which run in the same process. How much the allocator keeps for later is its own
/// affair.
double megabytes(City& city)
{
    city.clear();                                                          // the map of the chapter, too
    for (int frame = 0; frame < 640; ++frame) city.app.app().drawScene();  // by then the canvas has let go of what is no longer seen
    const auto heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd) / (1 << 20);
}

void hundredFights(benchmark::State& state)
{
    City city;
    TestApp& app = city.app;
    double afterTen = 0, slowest = 0;
    for (auto _ : state)
        for (int number = 1; number <= 100; ++number) {
            app.server().command("set stamina 100");
            FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, 1 + number % 2);
            app.wait("btn_tiaoguo", 30);
            app.app().drawScene();
            app.tap("btn_tiaoguo");
            app.wait("NormalFightWinResultView/Btn_QueDing", 60);
            app.tap("NormalFightWinResultView/Btn_QueDing");
            if (app.look("GodsGiftView")) app.tap("GodsGiftView/Btn_QueDing");
            double passed = 0;
            for (; !app.look("MainView3"); passed += 1.0 / 30) app.frame();
            app.app().drawScene();
            slowest = std::max(slowest, passed);
            if (number == 10) afterTen = megabytes(city);
        }
    state.counters["MB after 10"] = afterTen;
    state.counters["MB after 100"] = megabytes(city);
    state.counters["seconds to the city"] = slowest;
}
BENCHMARK(hundredFights)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
