/*
 * Carries the daily task state and its two calls: one fetches score, chests and tasks together,
 * the other claims a chest and answers nothing, so its reply holds no updated gotAwardInfo.
 */
#pragma once

#include "protocol/action.h"

namespace protocol {

struct TaskInfoVo {
    static constexpr auto className = "TaskInfoVo";
    int id = 0;           // DailyTaskData id
    int finishTimes = 0;  // done today
};
BOOST_DESCRIBE_STRUCT(TaskInfoVo, (), (id, finishTimes))

struct DailyTaskInfo {
    static constexpr auto className = "DailyTaskInfo";
    int integral = 0;                  // today's score
    // Empty until filled, so check the size before indexing by chest.
    std::vector<int> gotAwardInfo;     // 3 chests, 0 = not claimed
    std::vector<TaskInfoVo> taskInfo;  // tasks
};
BOOST_DESCRIBE_STRUCT(DailyTaskInfo, (), (integral, gotAwardInfo, taskInfo))

struct DailyTaskService {
    static constexpr Action<DailyTaskInfo()> getDailyTaskRequest{"dailyTask.getDailyTask"};
    // chest: 0 to 2
    static constexpr Action<void(int chest)> getAwardRequest{"dailyTask.getAward"};
};

}  // namespace protocol
