// Real sockets take real time: turn the handle until something has happened, and give up after a while.
#pragma once
#include <chrono>
#include <thread>

template <class Step, class Condition> bool waitUntil(Step step, Condition condition, std::chrono::seconds limit = std::chrono::seconds(10))
{
    const auto end = std::chrono::steady_clock::now() + limit;
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        step();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
