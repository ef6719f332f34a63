// How often somebody with the usual line-up beats those whom the arena shows him: the nearest above 60 to 80 times of 100, the
// furthest 20 to 50. And the energy that a treasure costs by raids on robots alone: white and green under 20, blue 40 to 80, purple
// 250 to 400.
#include <algorithm>
#include <benchmark/benchmark.h>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/items/PetColumns.h"
#include "protocol/services/item.h"
#include "protocol/services/snatch.h"
#include "server/duels.h"
#include "server/expected.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/local_server.h"
#include "tests/shipped_tables.h"

using namespace protocol;

namespace {

// Carries the figure from the handlers below back to ask(), which reads it once the command has
// returned.
double result;
constexpr int fights = 200, treasures = 1000;

/// Victories of 100 over whoever stands so many steps above.
void fightAbove(server::Player& player, int level, int steps)
{
    server::growUp(player, level);
    player.game.settle();
    server::People& people = player.game.people();
    // A step is a twentieth of the player's own place, at least 1. From place 400 it is 20, and
    // eight steps lead to place 240; from place 5 they would lead past the top and stop at 1.
    const int place = people.placeFor(level), step = std::max(1, place / 20);
    const server::Player& rival = *people.at(std::max(1, place - steps * step));
    int won = 0;
    for (int fight = 0; fight < fights; ++fight) won += fightOut(player, defenders(player, rival, steps), 8001).battle.outcome().won;
    result = 100.0 * won / fights;
}

/// Raids whoever offers the best chance until the treasure is complete.
void collect(server::Player& player, int rarity)
{
    // Raids go through the services as a client's requests do, so this one needs an account and a
    // player.
    server::Client client(player.game);
    client.account = "bench", client.player = &player;
    auto ask = [&]<class Answer>(const Request<Answer>& request) {
        return fromValue<Answer>(player.game.services().call(client, request.action, request.params)());
    };
    std::vector<const ItemData*> kind;
    // At least one item has to match, for the loop below takes them in turn by made % kind.size().
    for (const ItemData& item : DataCache::getDataList<ItemData>())
        if (item.kind() == "PetData" && item.rarity() == rarity && item.quality() > 1) kind.push_back(&item);
    std::int64_t spent = 0;
    for (int made = 0; made < treasures; ++made) {
        const ItemData& treasure = *kind[static_cast<std::size_t>(made) % kind.size()];
        // The parts' ids follow from the treasure's: 412 would begin at 4121 and go on until an id
        // has no item.
        const int first = treasure.id() * 10 + 1;
        // Without the snatch flag the first part is a gift, and raids have to bring only the
        // others.
        if (!treasure.pet().snatch) player.give(first, 1);
        for (int part = first; DataCache::getItemData(part); ++part) {
            if (player.bag.count(part)) continue;
            const auto targets = ask(SnatchService::refreshTargetsRequest(part));
            // The targets are asked for once for each part, and the best is raided until the part
            // is in the bag.
            const auto best = std::ranges::max_element(targets, {}, &SnatchPlayerVo::rateType);
            while (!player.bag.count(part)) {
                player.info.energy = 100;
                ask(SnatchService::snatchRequest(best->id, part));
                // Energy is refilled before each raid, so what is missing from 100 is its price:
                // 98 left means 2. Should a raid leave more than 100, it counts as 0, not as a
                // gain.
                spent += 100 - std::min(100, player.info.energy);
            }
        }
        // Takes the parts away again, so that the next treasure of this kind has to be raided for
        // anew.
        for (int part = first; DataCache::getItemData(part); ++part) player.bag.take(part, 1);
    }
    result = double(spent) / treasures;
}

constexpr Action<void(int level, int steps)> arena{"bench.arena"};
constexpr Action<void(int rarity)> raids{"bench.raids"};
// The ints after an action's name in a command become the handler's arguments behind the player.
const server::Service figures([](server::ServiceTable& table) {
    table.serve(arena, fightAbove);
    table.serve(raids, collect);
});

double ask(const std::string& likeness, const std::string& action)
{
    // One server lasts for all calls, but each call logs in under a new name, bench1, bench2 and
    // so on, so no player brings along what an earlier one has gained.
    static server::LocalServer server{{}};
    static int number = 0;
    const std::string name = "bench" + std::to_string(++number);
    server.loginToken(name, likeness);
    server.command("as " + name + " " + action);
    return result;
}

void arenaRivals(benchmark::State& state)
{
    for (auto _ : state)
        for (const auto& [name, steps] : {std::pair{"nearest won", 1}, {"furthest won", 8}})
            state.counters[name] = ask("new", "bench.arena " + std::to_string(state.range(0)) + " " + std::to_string(steps));
}

void energyForTreasure(benchmark::State& state)
{
    for (auto _ : state) state.counters["energy"] = ask("rich", "bench.raids " + std::to_string(state.range(0)));
}

}  // namespace

// One iteration is enough, as it already averages 200 fights for each rival; below, 1000
// treasures.
BENCHMARK(arenaRivals)->Arg(14)->Arg(30)->Arg(60)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK(energyForTreasure)->DenseRange(2, 5)->Iterations(1)->Unit(benchmark::kSecond);

int main(int count, char** words)
{
    // Has to come before the benchmarks run: the first call of ask() makes the server, and
    // collect() reads the items from these tables.
    readShippedTables();
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
