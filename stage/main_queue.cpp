#include "stage/main_queue.h"

#include "stage/log.h"

namespace stage {

void MainQueue::post(std::function<void()> call, Owner owner)
{
    const std::lock_guard lock(mutex_);
    entries_.push_back({std::move(call), std::move(owner)});
}

void MainQueue::deliver()
{
    std::vector<Entry> due;
    {
        const std::lock_guard lock(mutex_);
        due.swap(entries_);
    }
    for (const Entry& entry : due)
        if (!entry.owner.gone()) guard(entry.call);
}

}  // namespace stage
