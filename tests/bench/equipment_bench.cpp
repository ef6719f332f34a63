// Equipment stays quick however much of it there is: with 1,500 pieces the bag opens in at most 1.25 times the time for 15, a frame of
// scrolling it costs at most 2.5 times one of the resting city, and a sale of a hundred pieces with the bag open beneath at most twice a sale
// of one.
#include <benchmark/benchmark.h>

#include "game/data/ItemData.h"
#include "manager/PackageManager.h"
#include "modules/equipment/EquipModule.h"
#include "modules/equipment/model/EquipmentModel.h"
#include "protocol/game_model_const.h"
#include "protocol/services/item.h"
#include "scenes/SceneManager.h"
#include "test_app.h"

namespace {

void frame(TestApp& app)
{
    app.app().frame();
    app.app().drawScene();
}

struct Played : TestApp {
    Played()
    {
        login("铁匠", "rich");
        wait("MainView3");
        until([] { return PackageManager::getInstance().getEquipListData() != nullptr; });
    }
};

constexpr int firstId = 1'000'000;

void add(int id)
{
    static const std::vector<int> kinds{2101, 2105, 2108, 2110, 2205, 2310, 2405};
    const protocol::EquipExtensionVo extension{{protocol::Id(std::to_string(id)), "", id % 50, {{1, 100}}}, {}, 0};
    EquipmentModel::getInstance().updataEquipmentVo(protocol::EntryId{id},
        std::make_shared<protocol::PackItemVo>(protocol::PackItemVo{protocol::EntryId{id}, kinds[std::size_t(id) % kinds.size()], 1, extension}));
}

void havePieces(int count)
{
    std::vector<protocol::EntryId> all;
    for (const auto& item : PackageManager::getInstance().getEquipListData()->items) all.push_back(item->id);
    PackageManager::getInstance().removePackVo(protocol::GameModelConst::GridPackVo_PACK_TYPE_EQUIP, all);
    for (int id = firstId; id < firstId + count; ++id) add(id);
}

void bag(benchmark::State& state)
{
    Played app;
    havePieces(int(state.range(0)));
    for (auto _ : state) {
        EquipModule::showEquipView();
        frame(app);
        state.PauseTiming();
        SceneManager::removeAllUI();
        frame(app);
        state.ResumeTiming();
    }
}
BENCHMARK(bag)->Arg(15)->Arg(1500)->Unit(benchmark::kMillisecond);

void city(benchmark::State& state)
{
    Played app;
    app.step(2);
    for (auto _ : state) frame(app);
}
BENCHMARK(city)->Unit(benchmark::kMillisecond);

void scrolling(benchmark::State& state)
{
    Played app;
    havePieces(1500);
    EquipModule::showEquipView();
    app.step(1);
    stage::TouchDispatcher& touches = app.app().touches();
    const stage::Vec2 grip = app.wait("Panel_liebiao").boxInScene().centre();
    touches.begin(*app.app().scene(), 1, grip);
    for (double way = 0; auto _ : state) {
        touches.move(1, grip + stage::Vec2{0, way += 20});
        frame(app);
    }
}
BENCHMARK(scrolling)->Unit(benchmark::kMillisecond);

/// What the notices of a sale cost, and the frame that shows what is left.
void sale(benchmark::State& state)
{
    const int sold = int(state.range(0));
    Played app;
    havePieces(1500);
    EquipModule::showEquipView();
    app.step(1);
    for (auto _ : state) {
        for (int id = firstId; id < firstId + sold; ++id) EquipmentModel::getInstance().updataEquipmentVo(protocol::EntryId{id}, nullptr);
        app.app().frame();
        app.app().frame();
        state.PauseTiming();
        for (int id = firstId; id < firstId + sold; ++id) add(id);
        app.step(0.2);
        state.ResumeTiming();
    }
}
BENCHMARK(sale)->Arg(1)->Arg(100)->Unit(benchmark::kMillisecond);

}  // namespace
