#include "protocol/services/daily_task.h"

#include <algorithm>

#include "game/data/ActivityTables.h"
#include "game/data/DataCache.h"
#include "protocol/game_model_const.h"
#include "server/activities.h"

namespace server {

using namespace protocol;

namespace {

struct TasksToday {
    static constexpr auto className = "TasksToday";
    static constexpr bool daily = true;
    std::map<int, int> done;  // times, by task
    int score = 0;
    std::vector<int> chests{0, 0, 0};  // 1 once opened
};
BOOST_DESCRIBE_STRUCT(TasksToday, (), (done, score, chests))

DailyTaskInfo tasksOf(Player& player)
{
    auto& today = player.state<TasksToday>();
    DailyTaskInfo info{.integral = today.score, .gotAwardInfo = today.chests};
    for (const DailyTaskData& task : DataCache::getDataList<DailyTaskData>())
        info.taskInfo.push_back({task.id, std::min(today.done[task.id], task.needTimes)});
    return info;
}

void openChest(Player& player, int chest)
{
    auto& today = player.state<TasksToday>();
    const auto award = DataCache::getDailyTaskAwardData(chest + 1);
    require(award, notPossible);
    require(!today.chests[std::size_t(chest)], alreadyClaimed);
    require(today.score >= award->integral, notDueYet);
    std::vector<DropItemVo> items;
    for (std::size_t place = 0; place < award->itemId.size(); ++place)
        if (award->itemId[place]) items.push_back({award->itemId[place], award->count[place]});
    player.stow(std::move(items));
    today.chests[std::size_t(chest)] = 1;
}

/// Chests that he could open.
int chestsReady(const Player& player)
{
    if (!player.isOpen(GameModelConst::ModuleOpenData_ID_DAILYTASK)) return 0;
    const auto& today = player.state<TasksToday>();
    const auto& awards = DataCache::getDataList<DailyTaskAwardData>();
    return int(std::ranges::count_if(
        awards, [&](const DailyTaskAwardData& award) { return award.integral <= today.score && !today.chests.at(std::size_t(award.id - 1)); }));
}

void count(Player& player, Task done, int times)
{
    const auto task = DataCache::getDailyTaskData(int(done));
    if (!task) return;
    auto& today = player.state<TasksToday>();
    int& counted = today.done[task->id];
    const bool wasFinished = counted >= task->needTimes;
    counted += times;
    if (wasFinished || counted < task->needTimes) return;
    today.score += task->integral;
    taskFinished(player);
}

const Service dailyTaskService([](ServiceTable& table) {
    table.serve(DailyTaskService::getDailyTaskRequest, tasksOf);
    table.serve(DailyTaskService::getAwardRequest, openChest);
    table.redPoint(GameModelConst::RedPointNotify_ID_DAILY_TASK, chestsReady);
    table.whenDone(count);

    table.example("middle", [](Player& player) {
        for (const Task task : {Task::winSection, Task::winEliteSection, Task::climbTower}) count(player, task, 20);
        count(player, Task::raid, 2);
    });
    table.example("rich", [](Player& player) {
        for (const DailyTaskData& task : DataCache::getDataList<DailyTaskData>()) count(player, Task(task.id), task.needTimes);
        player.state<TasksToday>().chests = {1, 1, 0};
    });
});

}  // namespace

}  // namespace server
