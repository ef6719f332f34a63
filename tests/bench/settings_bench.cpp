// The first showing of a page of the handbook costs at most 1.2 times decoding its pictures alone, the second less than 0.1 ms. A board with
// 50 notices of 500 characters opens in at most 1.2 times the time that setting these texts takes. The ratios are measured within one run.
#include <benchmark/benchmark.h>

#include "game/data/ItemData.h"
#include "modules/setting/NoticeView.h"
#include "modules/setting/SettingModel.h"
#include "modules/setting/SettingModule.h"
#include "protocol/game_model_const.h"
#include "scenes/SceneManager.h"
#include "stage/draw/label.h"
#include "stage/draw/pictures.h"
#include "stage/widgets/widgets.h"
#include "tests/bench/city.h"
#include "utils/ItemUtils.h"

namespace {

struct Settings : City {
    /// What the finger's release does.
    double press(const std::string& button)
    {
        // Waiting for the button and laying the finger on it happen before the clock starts, so
        // the returned seconds cover the release alone. The point is the middle of the button's
        // box in scene coordinates, taken anew at each press because the window may have just been
        // opened.
        const stage::Vec2 finger = app.wait(button).boxInScene().centre();
        app.app().touches().begin(*app.app().scene(), 1, finger);
        return secondsOf([&] { app.app().touches().end(1, finger); });
    }
};

void heroes(benchmark::State& state)
{
    Settings city;
    double page = 0, again = 0, alone = 0;
    for (auto _ : state) {
        city.clear();
        SettingModule::openSettingView();
        city.press("SettingView/Btn_TuJian");
        city.app.wait("Panel_YouXiTuJian");
        // This is the first showing in the round, since the window was opened only after a clear.
        // The press on Btn_ChongWu then leaves the page, without which the press counted in
        // "again" would not be a change of page.
        page += city.press("Panel_ZhuangBei/Btn_YingXiong");
        city.press("Panel_YingXiong/Btn_ChongWu");
        again += city.press("Panel_ChongWu/Btn_YingXiong");
        city.clear();
        // The clear before this puts the pictures back to where they were before the page was
        // opened. Here they are only fetched, one for each hero of this occupation, with no widget
        // made.
        alone += secondsOf([&] {
            for (const ItemData* hero : SettingModel::getTypeHeros(protocol::GameModelConst::HeroData_OCCUPATION_TAOIST))
                benchmark::DoNotOptimize(city.app.app().pictures().get(ItemUtils::getItemSmallIcon(hero->icon())));
        });
    }
    // Both sums run over the same rounds, so their number cancels out: 0.6 s for the pages and 0.5
    // s for the pictures give 1.2. The time of the second showing is a mean instead: 0.0008 s over
    // ten rounds are 0.08 ms.
    state.counters["ratio"] = page / alone;
    state.counters["again_ms"] = again * 1000 / double(state.iterations());
}
BENCHMARK(heroes)->Unit(benchmark::kMillisecond)->Iterations(10);

void board(benchmark::State& state)
{
    Settings city;
    std::string text;
    // Every 25th character is a comma, at i = 24, 49 and so on, which makes 20 commas among 500
    // characters. Strings are appended, as these characters do not fit into one char.
    for (int i = 0; i < 500; ++i) text += i % 25 == 24 ? "，" : "好";
    double whole = 0, alone = 0, empty = 0;
    for (auto _ : state) {
        empty += secondsOf([&] { SettingModule::openNoticeView(std::vector<Notice>{}); });
        city.clear();
        alone += secondsOf([&] {
            // New labels for each notice make all fifty texts be set, none of them taken over from
            // the one before. The size is asked for after the box has got its width of 470, so
            // that it belongs to the text in that width.
            for (int i = 0; i < 50; ++i) {
                stage::Label title("公告", {.size = 24}), label(text, {.size = 22});
                label.setBox({470, 0});
                benchmark::DoNotOptimize(label.size());
            }
        });
        // The list is built inside the timed call, so copying the text fifty times counts towards
        // the board. The time of the empty board is reported by itself and not taken off here.
        whole += secondsOf([&] { SettingModule::openNoticeView(std::vector<Notice>(50, {"公告", text})); });
        city.clear();
    }
    state.counters["ratio"] = whole / alone;
    state.counters["texts_ms"] = alone * 1000 / double(state.iterations());
    state.counters["empty_ms"] = empty * 1000 / double(state.iterations());
}
BENCHMARK(board)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
