#include "stage/scheduler.h"

#include <algorithm>
#include <cmath>

#include "stage/log.h"

namespace stage {

Scheduler::Id Scheduler::every(double seconds, std::function<void()> call, Owner owner)
{
    return add(seconds, std::move(call), std::move(owner), false);
}
Scheduler::Id Scheduler::once(double seconds, std::function<void()> call, Owner owner)
{
    return add(seconds, std::move(call), std::move(owner), true);
}

Scheduler::Id Scheduler::add(double seconds, std::function<void()> call, Owner owner, bool once)
{
    entries_.push_back(std::make_shared<Entry>(Entry{++last_, std::max(0.0, seconds), 0, once, false, frame_, std::move(call), std::move(owner)}));
    return last_;
}

void Scheduler::remove(Id id)
{
    for (const auto& entry : entries_)
        if (entry->id == id) entry->removed = true;
}

void Scheduler::step(double seconds)
{
    for (const auto& entry : std::vector(entries_)) {
        if (entry->removed || entry->owner.gone() || entry->born == frame_) continue;
        entry->elapsed += seconds;
        if (entry->elapsed + 0.0005 < entry->interval) continue;
        entry->removed = entry->once;
        entry->elapsed = entry->interval > 0 ? std::fmod(entry->elapsed - entry->interval, entry->interval) : 0;
        guard(entry->call);
    }
    std::erase_if(entries_, [](const auto& entry) { return entry->removed || entry->owner.gone(); });
}

}  // namespace stage
