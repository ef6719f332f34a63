// Timers on the app's one clock.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "stage/lifetime.h"

namespace stage {

class Scheduler {
public:
    using Id = int;  // never used again during the run; 0 is nobody's

    /// Fires after each interval, at most once a frame, and keeps the rest of the time. With 0 seconds it fires in every frame.
    Id every(double seconds, std::function<void()> call, Owner owner = {});
    /// The entry is gone before its function runs.
    Id once(double seconds, std::function<void()> call, Owner owner = {});
    void remove(Id id);  // also from inside the entry's own function; an unknown id does nothing

    void beginFrame(long frame) { frame_ = frame; }  // what is added from now on waits for the next one
    void step(double seconds);
    std::size_t count() const { return entries_.size(); }

private:
    struct Entry {
        Id id;
        double interval, elapsed;
        bool once, removed;
        long born;
        std::function<void()> call;
        Owner owner;
    };
    Id add(double seconds, std::function<void()> call, Owner owner, bool once);
    std::vector<std::shared_ptr<Entry>> entries_;  // in the order in which they were made
    Id last_ = 0;
    long frame_ = 0;
};

}  // namespace stage
