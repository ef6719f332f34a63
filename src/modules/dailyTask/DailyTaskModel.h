// What the daily tasks announce to other windows.
#pragma once
#include "libs/Singleton.h"
#include "sys/eventSystem/event_dispatcher.h"

class DailyTaskModel : public Singleton<DailyTaskModel>, public EventDispatcher {
public:
    /// The server has given the reward that was asked for.
    static constexpr Event<> NOTIFY_GET_DAILYTASK_AWARD_DONE{"NOTIFY_GET_DAILYTASK_AWARD_DONE"};
};
