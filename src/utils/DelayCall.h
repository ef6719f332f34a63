#pragma once
#include <functional>

#include "stage/app.h"

/// Delays that belong to nobody: they fire also after the window that made them has closed. Windows use View::after and View::every.
struct DelayCall {
    static int delay(std::function<void()> function, double seconds, bool repeat = false)
    {
        stage::Scheduler& scheduler = stage::App::get().scheduler();
        return repeat ? scheduler.every(seconds, std::move(function)) : scheduler.once(seconds, std::move(function));
    }
    static void removeDelay(int id) { stage::App::get().scheduler().remove(id); }
};
