// The territory. A frame of its map, with all cities in an upgrade and making something, costs at most 1.5 times one of the main city. And
// the day on which each city opens for somebody who looks in three times a day and spends half his silver there: the second by the third
// day, the fifth by the 21st, the eighth between the 50th and the 100th.
#include <algorithm>
#include <benchmark/benchmark.h>
#include <chrono>

#include "game/data/AdventureTables.h"
#include "game/data/ArenaTables.h"
#include "game/data/DataCache.h"
#include "game/rules/Rules.h"
#include "game/rules/Site.h"
#include "modules/site/SiteControl.h"
#include "modules/site/SiteModule.h"
#include "test_app.h"

namespace {

void frameOfMap(benchmark::State& state)
{
    using Clock = std::chrono::steady_clock;
    TestApp app;
    app.login("城里人", "rich");
    app.wait("MainView3");
    app.step(1);
    for (int city = 1; city <= 8; ++city) SiteControl::upgradeSiteRequest(city, [] {});
    const auto frames = [&] {
        constexpr int count = 100;
        const auto begun = Clock::now();
        for (int frame = 0; frame < count; ++frame) {
            app.app().frame();
            app.app().drawScene();
        }
        return std::chrono::duration<double>(Clock::now() - begun).count();
    };
    double city = 0, map = 0;
    for (auto _ : state) {
        city += frames();
        SiteModule::openSiteView();
        app.step(1);
        map += frames();
        app.tap("btn_fanhui");
        app.step(0.5);
    }
    state.counters["ratio"] = map / city;
}
BENCHMARK(frameOfMap)->Unit(benchmark::kSecond)->Iterations(5);

/// He fights on in the story while he has the level of his enemies, and spends his energy in duels.
class Player {
public:
    int level = 1;

    /// The silver that the day brings.
    std::int64_t liveADay()
    {
        constexpr int staminaByDay = 240, duels = 48, duelsFrom = 10, chestSilver = 1277, placePay = 12'000, placeFrom = 14;
        std::int64_t silver = 0;
        for (stamina_ += staminaByDay; section_ && stamina_ >= section_->needStamina; stamina_ -= section_->needStamina) {
            const int enemies = DataCache::getData<MonsterData>(section_->id)->level;
            const auto fought = level >= enemies ? section_ : before_;
            silver += fought->rewardSilver;
            rules::gainExp(level, exp_, DataCache::getData<MonsterData>(fought->id)->exp);
            if (fought == section_) before_ = section_, section_ = DataCache::getSectionData(section_->nextId);
        }
        if (level >= duelsFrom) silver += duels * (20 * level + chestSilver), rules::gainExp(level, exp_, duels * 5 * level);
        return silver + (level >= placeFrom ? placePay : 0);
    }

private:
    std::int64_t exp_ = 0;
    int stamina_ = 0;
    Found<SectionData> section_ = DataCache::getSectionData(1), before_ = section_;
};

struct City {
    int level = 1;
    double upgradeEnd = 0;  // in minutes; 0 without an upgrade
};

/// One visit: what can be paid for is begun, and the hammers are used up.
void visit(std::vector<City>& cities, std::int64_t& silver, int& hammers, int playerLevel, double now)
{
    const auto raise = [](City& city) { ++city.level, city.upgradeEnd = 0; };
    for (City& city : cities)
        if (city.upgradeEnd && city.upgradeEnd <= now) raise(city);
    for (bool more = true; std::exchange(more, false);) {
        int levels = 0;
        for (const City& city : cities) levels += city.level;
        const auto next = DataCache::getSiteData(int(cities.size()) + 1);
        if (next && (cities.empty() || levels >= next->openLevel)) cities.emplace_back(), more = true;
        std::vector<City*> lowestFirst;
        for (City& city : cities) lowestFirst.push_back(&city);
        std::ranges::sort(lowestFirst, {}, &City::level);
        for (City* city : lowestFirst) {
            const std::int64_t price = rules::upgradePrice(city->level);
            if (!city->upgradeEnd && city->level < rules::highestSite(playerLevel) && silver >= price) {
                silver -= price;
                city->upgradeEnd = now + std::min(5 * city->level, 120);
            }
            for (; city->upgradeEnd && hammers > 0 && !more; --hammers)
                if ((city->upgradeEnd -= 5) <= now) raise(*city), more = true;
        }
    }
}

void daysToOpen(benchmark::State& state)
{
    TestApp tables;  // it brings them
    for (auto _ : state) {
        Player player;
        std::vector<City> cities;
        std::int64_t silver = 0;
        int hammers = 10, day = 0;
        for (int date = 1; date < 300 && cities.size() < 8; ++date) {
            silver += player.liveADay() / 2;
            if (player.level < 17) continue;
            ++day;
            for (int hour : {8, 14, 22}) {
                const std::size_t before = cities.size();
                visit(cities, silver, hammers, player.level, (day * 24 + hour) * 60.0);
                for (std::size_t opened = before + 1; opened <= cities.size(); ++opened) state.counters["city " + std::to_string(opened)] = day;
                hammers = rules::hammerLimit(0);
            }
        }
    }
}
BENCHMARK(daysToOpen)->Iterations(1);

}  // namespace
