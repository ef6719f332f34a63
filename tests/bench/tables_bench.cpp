// The item table has to load in 20 ms, all tables together in 100 ms.
#include <benchmark/benchmark.h>
#include <fstream>
#include <iterator>

#include "game/data/DataCache.h"
#include "game/data/ItemData.h"
#include "game/data/TableList.h"

namespace {

std::optional<std::string> shipped(const std::string& table)
{
    std::ifstream file(SOURCE_DIR "/res/tables/" + table + ".tsv");
    // A missing file gives nullopt, which the reader of the table can tell from a file that is
    // there but empty.
    if (!file) return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

void loadItems(benchmark::State& state)
{
    DataCache::setSource(shipped);
    for (auto _ : state) {
        // Without clearing, only the first round would read the table and the others would find it
        // in memory.
        DataCache::clear();
        benchmark::DoNotOptimize(DataCache::getItemData(1));
    }
}
BENCHMARK(loadItems)->Unit(benchmark::kMillisecond);

void loadAllTables(benchmark::State& state)
{
    DataCache::setSource(shipped);
    for (auto _ : state) {
        DataCache::clear();
// GAME_TABLES puts each table's name into LOAD, so HeroData becomes DataCache::getHeroData(1). A
// table added to that list is measured without a change here.
#define LOAD(Name) benchmark::DoNotOptimize(DataCache::get##Name(1));
        GAME_TABLES(LOAD)
    }
}
BENCHMARK(loadAllTables)->Unit(benchmark::kMillisecond);

void lookUp(benchmark::State& state)
{
    DataCache::setSource(shipped);
    // Nothing is cleared between the rounds, so this is the price of finding an entry in a table
    // already loaded.
    for (auto _ : state) benchmark::DoNotOptimize(DataCache::getHeroData(510));
}
BENCHMARK(lookUp);

}  // namespace
