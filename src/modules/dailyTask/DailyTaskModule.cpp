#include "modules/dailyTask/DailyTaskModule.h"

#include "stage/log.h"

void DailyTaskModule::openDailyTaskView() { stage::log("DailyTaskView"); }
