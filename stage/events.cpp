#include "stage/events.h"

#include <algorithm>

#include "stage/log.h"

namespace stage {

/// A removed listener is skipped, also by a sending that is under way.
template <class Test> void NamedEvents::drop(Test test)
{
    std::erase_if(entries_, [&](const auto& each) {
        each->removed = each->removed || test(*each);
        return each->removed;
    });
}

/// Also before somebody listens: windows come and go all day, and some names are never sent.
void NamedEvents::dropGone()
{
    drop([](const Entry& each) { return each.owner.gone(); });
}

NamedEvents::Handle NamedEvents::listen(std::string name, Listener listener, Owner owner, int priority)
{
    dropGone();
    const auto entry = std::make_shared<Entry>(Entry{++last_, std::move(name), priority, std::move(listener), std::move(owner), false});
    entries_.insert(
        std::upper_bound(entries_.begin(), entries_.end(), entry, [](const auto& a, const auto& b) { return a->priority < b->priority; }), entry);
    return last_;
}

void NamedEvents::remove(Handle handle)
{
    drop([&](const Entry& each) { return each.handle == handle; });
}

void NamedEvents::removeAll(std::string_view name)
{
    drop([&](const Entry& each) { return each.name == name; });
}

void NamedEvents::send(std::string_view name, const std::any& payload)
{
    dropGone();
    for (const auto& entry : std::vector(entries_))
        if (entry->name == name && !entry->removed && !entry->owner.gone()) guard(entry->listener, payload);
}

}  // namespace stage
