#include "protocol/services/trial.h"

#include <algorithm>

#include "game/data/AdventureTables.h"
#include "game/data/ChallengeTables.h"
#include "game/data/ShopTables.h"
#include "game/rules/Tower.h"
#include "protocol/game_model_const.h"
#include "server/fights.h"
#include "server/game.h"
#include "server/guilds.h"
#include "server/rules.h"
#include "server/tower.h"

namespace server {

using namespace protocol;
using namespace rules::tower;
using Const = GameModelConst;

namespace {

constexpr int peopleRanked = 50;

struct Tower {
    static constexpr auto className = "Tower";
    int floor = 1;                // to be fought next
    int best = 0;                 // passed
    int attempts = mostAttempts;  // while a sweep runs, those it began with
    Recovery recovery{0, period};
    std::int64_t sweepingSince = 0;

    int floorsToSweep() const { return best - floor + 1; }
    int attemptsNow() const { return sweepingSince ? 0 : attempts; }
    std::int64_t sweptAt() const { return sweepingSince + floorsToSweep() * period; }
    int swept(std::int64_t now) const
    {
        return sweepingSince ? int(std::clamp<std::int64_t>((now - sweepingSince) / period, 0, floorsToSweep())) : 0;
    }
};
BOOST_DESCRIBE_STRUCT(Tower, (), (floor, best, attempts, recovery, sweepingSince))

struct TowerToday {
    static constexpr auto className = "TowerToday";
    static constexpr bool daily = true;
    int resets = 0;
};
BOOST_DESCRIBE_STRUCT(TowerToday, (), (resets))

int topFloor() { return int(DataCache::getDataList<FloorConditionData>().size()); }

int resetsLeft(const Player& player)
{
    const auto vip = DataCache::getVipData(player.info.vipLevel);
    return vip ? std::max(0, vip->trialResetTimes - player.state<TowerToday>().resets) : 0;
}

TrialInfoVo infoOf(Player& player)
{
    const auto& tower = player.state<Tower>();
    const std::int64_t now = player.now();
    TrialInfoVo info;
    info.currentFloor = tower.floor + tower.swept(now);
    info.maxFloor = tower.best;
    info.challengeTimes = tower.attemptsNow();
    info.surplusResetTimes = resetsLeft(player);
    info.hasNextFloor = tower.floor > topFloor();
    if (tower.sweepingSince) {
        info.sweepStatus = 1;
        info.countDown = tower.sweptAt() - now;
        info.recoverCountDown = info.countDown + (tower.attempts > tower.floorsToSweep() ? 0 : period);  // what it leaves is there at once
    } else {
        info.recoverCountDown = tower.recovery.untilNext(now, tower.attempts, mostAttempts);
    }
    return info;
}

FightVo challenge(Player& player, int floor)
{
    player.requireOpen(Const::ModuleOpenData_ID_TRIAL_TOWER);
    payWaitingReward(player);
    auto& tower = player.state<Tower>();
    require(!tower.sweepingSince, sweeping);
    require(floor == tower.floor, floorBeforeFirst);
    const auto row = DataCache::getFloorConditionData(floor);
    require(row != nullptr, sectionClosed);
    require(tower.attempts > 0, noTimesLeft);
    player.requireRoom(prize(floor, floor > tower.best));
    --tower.attempts;
    return beginFight(player, *DataCache::getSectionData(row->sectionDataId), Const::FightVo_TYPE_TRIAL);
}

TrialInfoVo reset(Player& player)
{
    auto& tower = player.state<Tower>();
    require(!tower.sweepingSince, sweeping);
    require(resetsLeft(player) > 0, noResetsLeft);
    ++player.state<TowerToday>().resets;
    tower.floor = 1;
    return infoOf(player);
}

/// It holds all attempts until its end, and none comes back meanwhile. Each floor uses one up.
TrialInfoVo sweep(Player& player)
{
    player.requireOpen(Const::ModuleOpenData_ID_TRIAL_TOWER);
    auto& tower = player.state<Tower>();
    require(!tower.sweepingSince, sweeping);
    require(tower.floorsToSweep() > 0, notPassedYet);
    require(tower.attempts > 0, noTimesLeft);
    tower.sweepingSince = player.now();
    return infoOf(player);
}

/// What the floors have given so far goes to the award centre, each item in one heap.
void endSweep(Player& player)
{
    auto& tower = player.state<Tower>();
    tower.recovery.lastAt = std::min(player.now(), tower.sweptAt());  // perhaps long ago
    std::map<int, int> heaps;
    tower.attempts = std::max(0, tower.attempts - tower.swept(player.now()));
    for (int left = tower.swept(player.now()); left > 0; --left, ++tower.floor) {
        const FloorConditionData& row = *DataCache::getFloorConditionData(tower.floor);
        heaps[rules::silver] += row.silver;
        heaps[rules::spirit] += row.spirit;
        for (const DropItemVo& item : prize(tower.floor, false)) heaps[item.itemDataId] += item.count;
    }
    tower.sweepingSince = 0;
    std::vector<DropItemVo> items;
    for (const auto& [item, count] : heaps) items.push_back({item, count});
    if (!items.empty()) player.award(Const::RewardVo_TYPE_CLIMB_TOWER, std::move(items));
}

/// The server's own people have come as far as the enemies are no stronger than they are.
int floorOfLevel(int level)
{
    const auto& floors = DataCache::getDataList<FloorConditionData>();
    return int(
        std::ranges::count_if(floors, [&](const auto& floor) { return DataCache::getData<MonsterData>(floor.sectionDataId)->level <= level; }));
}

std::vector<TrialRankVo> ranking(Player& player)
{
    std::vector<TrialRankVo> ranks;
    const auto enter = [&](const Player& climber, int best) {
        const PlayerInfo& info = climber.info;
        if (best > 0)
            ranks.push_back({.id = info.id,
                .playerHeroDataId = climber.heroes.lead().heroId,
                .name = info.name,
                .guildName = guildNameOf(climber),
                .maxFloor = best,
                .level = info.level,
                .vipLevel = info.vipLevel});
    };
    for (const Player* each : player.game.everybody()) enter(*each, each->state<Tower>().best);
    for (int place = 1; place <= std::min(peopleRanked, player.game.people().count()); ++place) {
        const Player& person = *player.game.people().at(place);
        enter(person, floorOfLevel(person.info.level));
    }
    std::ranges::stable_sort(ranks, std::ranges::greater{}, &TrialRankVo::maxFloor);
    ranks.resize(std::min<std::size_t>(ranks.size(), peopleRanked));
    for (std::size_t place = 0; place < ranks.size(); ++place) ranks[place].rank = int(place) + 1;
    return ranks;
}

const Service trialService([](ServiceTable& table) {
    table.serve(TrialService::getTrialInfoRequest, infoOf);
    table.serve(TrialService::challengeRequest, challenge);
    table.serve(TrialService::resetRequest, reset);
    table.serve(TrialService::sweepRequest, sweep);
    table.serve(TrialService::cancelSweepRequest, [](Player& player) {
        require(player.state<Tower>().sweepingSince, notPossible);
        endSweep(player);
        return infoOf(player);
    });
    table.serve(TrialService::trialRankRequest, ranking);

    table.waits([](Player& player) -> std::vector<Wait> { return {{player.state<Tower>().sweepingSince, 0}}; });
    table.inTime(
        [](const Player& player) {
            const auto& tower = player.state<Tower>();
            return tower.sweepingSince ? tower.sweptAt() <= player.now() : tower.recovery.due(player.now(), tower.attempts, mostAttempts);
        },
        [](Player& player) {
            auto& tower = player.state<Tower>();
            if (tower.sweepingSince) endSweep(player);
            tower.recovery.passTime(player.now(), tower.attempts, mostAttempts);
        });
    table.redPoint(Const::RedPointNotify_ID_TRIAL,
        [](const Player& player) { return player.isOpen(Const::ModuleOpenData_ID_TRIAL_TOWER) ? player.state<Tower>().attemptsNow() : 0; });

    table.example("middle", [](Player& player) {
        for (int floor = 1; floor <= 4; ++floor) passFloor(player, floor);
    });
    table.example("rich", [](Player& player) {
        for (int floor = 1; floor <= 45; ++floor) passFloor(player, floor);
        player.state<Tower>().floor = 1;
    });
});

}  // namespace

bool passFloor(Player& player, int floor)
{
    auto& tower = player.state<Tower>();
    if (floor == tower.floor) ++tower.floor;
    const bool first = floor > tower.best;
    tower.best = std::max(tower.best, floor);
    auto& won = player.state<WonPlaces>().sections;
    const int section = DataCache::getFloorConditionData(floor)->sectionDataId;
    if (std::ranges::count(won, section) == 0) won.push_back(section);
    return first;
}

}  // namespace server
