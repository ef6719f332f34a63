// A player may have 1,500 treasures: the bag, the list of materials and that of the furnace open in at most 1.25 times the time for twelve.
// Filling in materials takes less than 2 ms, a tick less than 0.2 ms.
#include <benchmark/benchmark.h>

#include "manager/PackageManager.h"
#include "modules/decompose/DecomposeModule.h"
#include "modules/pet/PetModule.h"
#include "modules/pet/model/PetModel.h"
#include "protocol/game_model_const.h"
#include "scenes/SceneManager.h"
#include "test_app.h"

namespace {

class Player {
public:
    explicit Player(benchmark::State& state)
    {
        app.login("养马", "rich");
        app.wait("MainView3");
        app.until([] { return PackageManager::getInstance().getPetPackVo() != nullptr; });
        have(std::size_t(state.range(0)));
    }
    void frame()
    {
        app.app().frame();
        app.app().drawScene();
    }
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

private:
    /// Horses, some of which can be fed to others, and some melted down.
    static void have(std::size_t count)
    {
        constexpr int pack = protocol::GameModelConst::GridPackVo_PACK_TYPE_PET;
        PackageManager& packs = PackageManager::getInstance();
        for (const PackItems items = packs.getPetPackVo()->items; const protocol::PackItemPtr& item : items)
            if (item->extension->heroId.none()) packs.updateItem(pack, item->id, nullptr);
        for (int id = 1'000'000; packs.getPetPackVo()->items.size() < count; ++id) {
            protocol::PetExtensionVo own;
            own.id = id;
            own.effects = {{1, 140}, {11, 12}, {12, 300}};
            packs.updateItem(pack, id, std::make_shared<protocol::PackItemVo>(protocol::PackItemVo{id, id % 2 ? 3603 : 3610, 1, own}));
        }
    }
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
        PetModule::openPetStrengthenView(PetModel::getSelectPet(6).front());
        player.app.tap("ic_cailiao01");
    });
}
void furnace(benchmark::State& state)
{
    Player player(state);
    player.measure(state, [&player] {
        DecomposeModule::openDecompose();
        player.app.tap("DecomposeIcon");
        player.app.tap("Panel_cailiao/btn_baowu");
    });
}
BENCHMARK(bag)->Arg(24)->Arg(1500)->Unit(benchmark::kMillisecond);
BENCHMARK(materials)->Arg(24)->Arg(1500)->Unit(benchmark::kMillisecond);
BENCHMARK(furnace)->Arg(24)->Arg(1500)->Unit(benchmark::kMillisecond);

void press(benchmark::State& state, const char* button, bool inList)
{
    Player player(state);
    PetModule::openPetStrengthenView(PetModel::getSelectPet(6).front());
    if (inList) player.app.tap("ic_cailiao01");
    player.app.step(0.5);
    auto& widget = static_cast<stage::Widget&>(player.app.wait(button));
    const stage::Vec2 middle = widget.boxInScene().centre();
    stage::TouchDispatcher& touches = player.app.app().touches();
    for (auto _ : state) {
        state.PauseTiming();
        player.frame();
        touches.begin(*player.app.app().scene(), 1, middle);
        state.ResumeTiming();
        touches.end(1, middle);
    }
}
BENCHMARK_CAPTURE(press, fill_in, "btn_zidong", false)->Arg(1500)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(press, tick, "cb_xuanze", true)->Arg(1500)->Unit(benchmark::kMillisecond);

}  // namespace
