// Results from other threads wait here until the fixed point of the frame at which outside news is handed over.
#pragma once
#include <functional>
#include <mutex>
#include <vector>

#include "stage/lifetime.h"

namespace stage {

class MainQueue {
public:
    /// From any thread. The call is dropped if its owner is gone by then.
    void post(std::function<void()> call, Owner owner = {});

    /// On the main thread, once a frame. What is posted meanwhile waits for the next frame.
    void deliver();

private:
    struct Entry {
        std::function<void()> call;
        Owner owner;
    };
    std::mutex mutex_;
    std::vector<Entry> entries_;
};

}  // namespace stage
