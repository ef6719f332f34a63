// Decoding a hero list into records has to take at most a third of the time that parsing the same list as JSON takes.
#include <benchmark/benchmark.h>

#include "protocol/amf3.h"
#include "protocol/json.h"
#include "protocol/services/hero.h"
#include "protocol/services/item.h"

using namespace protocol;

namespace {

HeroPackVo heroes()
{
    HeroPackVo pack{{}, 200, 30};
    // The values vary with the number, so the records differ from one another as those of a real
    // list would.
    for (int number = 0; number < pack.heroPackMaxSize; ++number) {
        auto hero = std::make_shared<PlayerHeroVo>();
        hero->playerHeroId = 1000 + number;
        hero->heroId = 400 + number % 100;
        hero->name = "豹子头林冲";
        hero->level = 1 + number % 60;
        hero->exp = number * 113;
        hero->force = hero->intelligence = hero->health = 80 + number % 20;
        hero->life = 12'345 + number;
        hero->attack = hero->speed = hero->physicalDefence = hero->magicDefence = 1200 + number;
        hero->skillDataIds = {101, 1004, 2003};
        hero->karmaIdList = {4011, 4012};
        // Every hero has six places for items. Those beyond the first twelve heroes keep them
        // empty, so the list holds null entries, too.
        hero->carry.items.resize(6);
        // Twelve heroes stand in the line-up, at 1 to 12, and wear six items each, 72 in all.
        if (number < 12) {
            hero->lineup = number + 1;
            for (int slot = 1; slot <= 6; ++slot) {
                // Gives each item an id of its own: the first hero has 1 to 6, the twelfth 67 to
                // 72.
                int id = number * 6 + slot;
                EquipExtensionVo extension{{std::to_string(id), hero->playerHeroId.text(), 40, {{1, 560}, {12, 0.05}}}, {}, 120'000};
                hero->carry.items[slot - 1] = std::make_shared<PackItemVo>(PackItemVo{EntryId{id}, 2100 + id, 1, std::move(extension)});
            }
        }
        pack.heroVos.push_back(std::move(hero));
    }
    return pack;
}

void decodeIntoRecords(benchmark::State& state)
{
    const std::string bytes = encodeAmf3(toValue(heroes()));
    // Covers both steps, from bytes to a general value and from there to records. DoNotOptimize
    // keeps the compiler from dropping a result that nobody reads.
    for (auto _ : state) benchmark::DoNotOptimize(fromValue<HeroPackVo>(*decodeAmf3(bytes)));
}

void parseAsJson(benchmark::State& state)
{
    const std::string text = jsonText(heroes());
    // The text is made beforehand from the same heroes. Only parsing is timed, without building
    // any records from it.
    for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(text));
}

void encodeRecords(benchmark::State& state)
{
    const HeroPackVo pack = heroes();
    // Turning the records into a general value is part of the time, while making the heroes is
    // not.
    for (auto _ : state) benchmark::DoNotOptimize(encodeAmf3(toValue(pack)));
}

}  // namespace

BENCHMARK(decodeIntoRecords);
BENCHMARK(parseAsJson);
BENCHMARK(encodeRecords);
