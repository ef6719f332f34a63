// The battle: a frame of it costs no more than the same map and figures put up by hand; the player waits less than 0.8 s for it; and the
// story's fights play for 30 to 75 s.
#include <benchmark/benchmark.h>
#include <chrono>

#include "game/data/AdventureTables.h"
#include "manager/FightEntryManager.h"
#include "protocol/game_model_const.h"
#include "server/expected.h"
#include "server/fight/battle.h"
#include "server/fight/troops.h"
#include "test_app.h"

namespace {

constexpr int section = 38;

void begin(TestApp& app)
{
    app.login("壮士", "middle");
    app.wait("MainView3", 20);
    FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, section);
    app.wait("FightScene", 20);
}

void frame(benchmark::State& state, double from, double seconds)
{
    TestApp app;
    begin(app);
    app.step(from);
    double left = seconds;
    for (auto _ : state) {
        app.app().frame(seconds > 0 && (left -= 1.0 / 30) < 0 ? 0 : 1.0 / 30);
        app.app().drawScene();
    }
}
BENCHMARK_CAPTURE(frame, standing, 1.2, 0)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(frame, fighting, 1.5, 0)->Unit(benchmark::kMillisecond)->Iterations(300);

/// Twelve heroes, and the great skill of one of them strikes all of the other side: spears, then thunder.
void greatSkill(benchmark::State& state, int hero, int skill)
{
    using namespace protocol;
    TestApp app;
    app.login("壮士", "middle");
    app.wait("MainView3", 20);
    AddUnitInst all;
    AttackInst attack{1, skill, false, 0, {}, {}};
    for (const int id : {1, 2, 3, 4, 5, 6, 11, 12, 13, 14, 15, 16}) {
        const int others[] = {511, 513, 514, 516, 522, 526};
        all.units.push_back({id, id > 10, id % 10, id == 1 ? hero : others[id % 6], 9000, 9000, 0, 100, "", false});
        if (id > 10) attack.unitHits.push_back({id, 2, 500, 8500, true, false, 0, 0});
    }
    const auto fight = std::make_shared<FightVo>();
    fight->mode = GameModelConst::FightVo_MODE_DEMO, fight->sectionDataId = section;
    fight->instructions = {std::make_shared<const Inst>(all), std::make_shared<const Inst>(attack)};
    FightFactory::getFightSceneController().startFight(fight, [](const auto&...) {});
    app.wait("FightScene", 20);
    constexpr double untilTheBlows = 2.2;
    app.step(untilTheBlows);
    for (auto _ : state) {
        app.app().frame(1.0 / 30);
        app.app().drawScene();
    }
}
BENCHMARK_CAPTURE(greatSkill, spears, 511, 216)->Unit(benchmark::kMillisecond)->Iterations(70);
BENCHMARK_CAPTURE(greatSkill, thunder, 503, 207)->Unit(benchmark::kMillisecond)->Iterations(70);

/// In the player's time: from the server's answer until everybody stands on his seat.
void entering(benchmark::State& state)
{
    using Seconds = std::chrono::duration<double>;
    TestApp app;
    app.login("壮士", "middle");
    app.wait("MainView3", 20);
    for (auto _ : state) {
        app.server().command("set stamina 100");
        FightEntryManager::requestFight(FightEntryManager::FIGHTTYPE_NORMAL, section);
        app.until([] { return FightModel::getAllFightVo() != nullptr; });
        double passed = 0, last = 1.0 / 30;
        while (!app.look("FightScene")) {
            const auto begun = std::chrono::steady_clock::now();
            app.frame(std::min(last, 0.25));
            app.app().drawScene();
            last = std::max(1.0 / 30, Seconds(std::chrono::steady_clock::now() - begun).count());
            passed += last;
        }
        state.SetIterationTime(passed + 0.2);  // their run
        FightFactory::getEndFightInstExcutor2().exitCallback();
        app.wait("MainView3", 20);
    }
}
BENCHMARK(entering)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3);

/// The story's fight at its first difficulty, by a player for whom it is made.
FightPtr storyFight(server::ExpectedPlayers& players, const SectionData& place, const MonsterData& enemies, unsigned seed)
{
    constexpr int lastGiftChapter = 2;
    const bool gifts = place.chapterDataId <= lastGiftChapter;
    fight::Battle battle({players.lineUp(enemies.level, gifts), fight::troopsOf(enemies)}, seed, 0, gifts);
    const auto fight = std::make_shared<protocol::FightVo>();
    fight->mode = protocol::GameModelConst::FightVo_MODE_DEMO, fight->sectionDataId = place.id;
    while (battle.next() != fight::Battle::Next::nothing) std::ranges::move(battle.play(), std::back_inserter(fight->instructions));
    return fight;
}

/// In the client's time. Those that last less than 30 or more than 75 s are named.
void length(benchmark::State& state)
{
    constexpr unsigned fightsEach = 8;
    TestApp app;
    app.login("壮士", "middle");
    app.wait("MainView3", 20);
    server::ExpectedPlayers players;
    std::vector<double> lengths;
    const auto play = [&](const FightPtr& fight) {
        bool over = false;
        double seconds = 0;
        FightFactory::getFightSceneController().startFight(fight, [&](const auto&...) { over = true; });
        app.wait("FightScene", 20);
        app.until([&] { return seconds += 1.0 / 30, over; }, 300);
        FightFactory::resetFight();
        if (seconds < 30 || seconds > 75) std::printf("%.1f s at section %d\n", seconds, fight->sectionDataId);
        lengths.push_back(seconds);
    };
    for (auto _ : state)
        for (const MonsterData& enemies : DataCache::getDataList<MonsterData>()) {
            const SectionData& place = *DataCache::getSectionData(enemies.id);
            if (place.chapterDataId < 1 || place.chapterDataId >= protocol::GameModelConst::ChapterData_FIRST_ELITE_CHAPTER_ID) continue;
            for (unsigned seed = 1; seed <= fightsEach; ++seed) play(storyFight(players, place, enemies, seed));
        }
    std::ranges::sort(lengths);
    state.counters["shortest"] = lengths.front(), state.counters["median"] = lengths[lengths.size() / 2], state.counters["longest"] = lengths.back();
}
BENCHMARK(length)->Iterations(1);

}  // namespace
