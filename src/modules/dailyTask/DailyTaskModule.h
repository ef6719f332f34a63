#pragma once

/// The daily tasks.
struct DailyTaskModule {
    static void openDailyTaskView();
};
