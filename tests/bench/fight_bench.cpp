// Ten thousand whole fights of six against six must take one core less than three seconds.
#include <benchmark/benchmark.h>

#include "game/data/AdventureTables.h"
#include "server/fight/battle.h"
#include "server/fight/troops.h"
#include "tests/shipped_tables.h"

namespace {

std::vector<fight::Fighter> six(const std::array<int, 6>& heroes)
{
    // Both sides get the same level, attack and life, so they differ only in their heroes.
    MonsterData row{.level = 30, .attack = {100}, .life = {100}};
    std::copy(heroes.begin(), heroes.end(), row.heroIds.begin());
    return fight::troopsOf(row)[0];
}

void tenThousandFights(benchmark::State& state)
{
    const fight::Battle::Sides sides{six({504, 416, 407, 414, 302, 522}), {six({509, 516, 510, 513, 528, 409})}};
    // The seeds run from 1 to 10,000 in every iteration, so each repeats the same fights and their
    // times compare. Three seconds for them leave 0.3 ms for a fight.
    for (auto _ : state)
        for (unsigned seed = 1; seed <= 10'000; ++seed) benchmark::DoNotOptimize(fight::Battle(sides, seed).playOut());
}

}  // namespace

BENCHMARK(tenThousandFights)->Unit(benchmark::kSecond);

int main(int count, char** words)
{
    // The troops are built from hero ids, so the tables are read first.
    readShippedTables();
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
