// The cornucopia: deeds bring lucky points, and points a dig.
#include <algorithm>

#include "game/data/ActivityTables.h"
#include "game/data/DataCache.h"
#include "protocol/services/activite.h"
#include "server/activities.h"

namespace server {

using namespace protocol;

namespace {

constexpr int pointsForDig = 10, pointsADay = 500, digsADay = 50;
constexpr std::size_t cards = 6;

struct Luck {
    static constexpr auto className = "Luck";
    std::int64_t run = 0;
    int points = 0, digs = 0;
};
BOOST_DESCRIBE_STRUCT(Luck, (), (run, points, digs))

struct LuckToday {
    static constexpr auto className = "LuckToday";
    static constexpr bool daily = true;
    int points = 0, digs = 0;
};
BOOST_DESCRIBE_STRUCT(LuckToday, (), (points, digs))

Luck& luckOf(Player& player, const Run& run)
{
    auto& luck = player.state<Luck>();
    if (luck.run != run.begins) luck = {.run = run.begins};
    return luck;
}

bool bringsLuck(Task task)
{
    switch (task) {
    case Task::raid:
    case Task::challengeArena:
    case Task::plant:
    case Task::attackBoss:
    case Task::winSection:
    case Task::winEliteSection:
    case Task::winActivityFight: return true;
    default: return false;
    }
}

/// The thing that is won, among others that might have been.
void digUp(Player& player, GeodeBoxVo& box)
{
    std::vector<const GeodeBoxData*> things;
    while (things.size() < cards) {
        const GeodeBoxData* drawn = player.game.chance().draw(
            DataCache::getDataList<GeodeBoxData>(), [&](const GeodeBoxData& row) { return std::ranges::count(things, &row) == 0 ? row.weight : 0; });
        things.push_back(drawn);
    }
    const DropItemVo won{things[0]->itemId, things[0]->count};
    box.dropIndex = player.game.chance().dice(int(cards)) - 1;
    std::swap(things[0], things[std::size_t(box.dropIndex)]);
    for (const GeodeBoxData* thing : things) box.dropItems.push_back({thing->itemId, thing->count});
    player.stow({won});
}

GeodeBoxVo cornucopia(Player& player, int dig)
{
    const Run run = requireRun(player, Activity::cornucopia);
    Luck& luck = luckOf(player, run);
    auto& today = player.state<LuckToday>();
    GeodeBoxVo box;
    if (dig != 0) {
        require(today.digs < digsADay, noDigsLeft);
        require(luck.points >= pointsForDig, tooFewPoints);
        luck.points -= pointsForDig;
        ++luck.digs, ++today.digs;
        digUp(player, box);
    }
    box.integral = luck.points;
    box.takeTimes = luck.digs;
    box.haveTimes = std::min(luck.points / pointsForDig, digsADay - today.digs);
    box.startAt = dateText(run.begins), box.endAt = dateText(run.ends);
    return box;
}

const Service luckService([](ServiceTable& table) {
    table.serve(PlayerActiviteService::cornucopiaInfoRequest, cornucopia);
    table.whenDone([](Player& player, Task task, int times) {
        const auto run = bringsLuck(task) ? runOf(player.game, Activity::cornucopia) : std::nullopt;
        if (!run) return;
        auto& today = player.state<LuckToday>();
        const int won = std::min(times, pointsADay - today.points);
        today.points += won;
        luckOf(player, *run).points += won;
    });
    const auto digging = [](int points, int digs) {
        return [points, digs](Player& player) {
            if (const auto run = runOf(player.game, Activity::cornucopia))
                player.state<Luck>() = {.run = run->begins, .points = points, .digs = digs};
        };
    };
    table.example("middle", digging(36, 1));
    table.example("rich", digging(15, 30));
});

}  // namespace

}  // namespace server
