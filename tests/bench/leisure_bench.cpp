// A frame of the garden with every plant glowing costs less than one of the resting city, and so does one of the stars, measured within one
// run. With 64 heroes each panel of the feast opens in less than 1 ms, its pictures being on hand.
#include <benchmark/benchmark.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/HeroColumns.h"
#include "modules/feast/FeastModel.h"
#include "modules/feast/FeastModule.h"
#include "modules/home/HomeModule.h"
#include "modules/starGuy/StarGuyModule.h"
#include "protocol/message.h"
#include "protocol/services/home.h"
#include "stage/widgets/widgets.h"
#include "tests/bench/city.h"

namespace {

/// Changes one kind of answer on its way to the client.
template <class Answer> auto altered(std::function<void(Answer&)> change)
{
    // Works on decoded copies, so a change has to be written back twice: the answer into the
    // response, then the response into the message. A message that is no response, or whose result
    // is of another class, goes on untouched.
    return [change = std::move(change)](protocol::Value& message) {
        const auto* record = message.record();
        if (!record || record->className() != protocol::Amf3Response::className) return;
        auto response = protocol::fromValue<protocol::Amf3Response>(message);
        const auto* result = response.result.record();
        if (!result || result->className() != Answer::className) return;
        auto answer = protocol::fromValue<Answer>(response.result);
        change(answer);
        response.result = protocol::toValue(answer);
        message = protocol::toValue(response);
    };
}

void frame(benchmark::State& state, void (*open)())
{
    TestApp app;
    // Set before the login, so that answers which come during it are altered as well.
    app.tells = altered<protocol::HomeVo>([](protocol::HomeVo& home) {
        for (auto& plant : home.plants) plant.matching = true;
        for (auto& target : home.illumePlants) target.light = true;
    });
    app.login("城里人", "rich");
    app.wait("MainView3");
    app.step(1);
    const auto frames = [&app] {
        return secondsOf([&app] {
            for (int i = 0; i < 100; ++i) {
                app.app().frame();
                app.app().drawScene();
            }
        });
    };
    // The city has to be measured before the place opens. Both then come from the same app and the
    // same run, which makes their ratio independent of the machine's speed.
    const double city = frames();
    open();
    app.step(1);
    double whole = 0;
    for (auto _ : state) whole += frames();
    // Each round is 100 frames, as the city's measure was. With 0.5 s for the city and 1.2 s for
    // three rounds, the ratio is 1.2 / 3 / 0.5 = 0.8.
    state.counters["ratio"] = whole / double(state.iterations()) / city;
}
BENCHMARK_CAPTURE(frame, garden, HomeModule::openHomeView)->Unit(benchmark::kMillisecond)->Iterations(3);
BENCHMARK_CAPTURE(frame, stars, StarGuyModule::openStarGuyView)->Unit(benchmark::kMillisecond)->Iterations(3);

void panel(benchmark::State& state, const char* button, const char* list, const char* close)
{
    TestApp app;
    app.tells = altered<protocol::FeastVo>([](protocol::FeastVo& feast) {
        feast.feastHeroListVo.clear();
        // Fills the list from the game's own table, leaving out rows of the player and those with
        // a maxExp. It stops adding at 64, and a shorter table gives fewer.
        for (const ItemData& row : DataCache::getDataList<HeroData>())
            if (row.kind() == "HeroData" && !row.hero().player && !row.hero().maxExp && feast.feastHeroListVo.size() < 64)
                feast.feastHeroListVo.push_back({row.id(), 7, 100, 0.1});
        feast.choiceHeroId = 0;
    });
    app.login("城里人", "rich");
    app.wait("MainView3");
    FeastModule::openFeastView();
    app.step(1);
    const stage::Vec2 finger = app.wait(std::string("FeastView/") + button).boxInScene().centre();
    stage::TouchDispatcher& touches = app.app().touches();
    // The table has to be the last child of the named list, or the cast throws. The reference is
    // kept through all rounds, so the feast's view must stay open while only its panel closes.
    auto& rows = dynamic_cast<stage::TableView&>(*stage::find(*app.look("FeastView"), list).children().back());
    bool first = true;
    for (auto _ : state) {
        // The press is left out of the time: what is measured starts with the release, which
        // completes the tap.
        touches.begin(*app.app().scene(), 1, finger);
        const double seconds = secondsOf([&] {
            touches.end(1, finger);
            rows.range();  // they are laid out now
        });
        // The library takes this time in place of its own, so the steps and the closing tap below
        // do not count.
        state.SetIterationTime(seconds);
        // Only the first round sets this counter, so a slower first opening can be seen beside the
        // average of all fifty: 0.0008 s is shown as 0.8.
        if (std::exchange(first, false)) state.counters["first_ms"] = seconds * 1000;
        app.step(0.1);
        // Closes the panel again, as the next round's tap has to find it shut. The steps on both
        // sides give each tap a few frames to take effect.
        app.tap(close);
        app.step(0.1);
    }
}
BENCHMARK_CAPTURE(panel, bonuses, "btn_xianshishuxing", "ListView_shuxing", "btn_yincang")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(50);
BENCHMARK_CAPTURE(panel, achievements, "btn_chengjiu", "ListView_chengjiu", "Panel_chengjiu/btn_guanbi")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(50);
BENCHMARK_CAPTURE(panel, heroes, "btn_yingxiong", "ListView_yingxiong", "Panel_yingxiong/btn_guanbi")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(50);

}  // namespace
