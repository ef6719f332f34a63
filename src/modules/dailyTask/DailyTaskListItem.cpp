#include "modules/dailyTask/DailyTaskListItem.h"

#include <fmt/format.h>

#include "game/data/ActivityTables.h"

void DailyTaskListItem::setData(const DailyTaskData& task, int finishTimes, std::function<void()> go)
{
    const bool done = finishTimes >= task.needTimes;
    setVisibleOf("btn_qianwang", !done);
    setVisibleOf("text_yiwancheng", done);
    setText("Label_huodongneiyou", task.describe);
    setNumber("Label_huodejifen", task.integral);
    setText("Label_dangqianjindu", fmt::format("{}/{}", finishTimes, task.needTimes));
    if (!task.taskName.empty()) find<stage::Image>("text_biaoti").setPicture("images/NewUi/Text/" + task.taskName + ".png");
    if (!task.icon.empty()) find<stage::Image>("bg_icon").setPicture("images/NewUi/Icon/" + task.icon + ".jpg");
    onTap("btn_qianwang", std::move(go));
}
