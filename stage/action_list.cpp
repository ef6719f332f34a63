#include "stage/action_list.h"

#include "stage/log.h"
#include "stage/node.h"

namespace stage {

void ActionList::run(Node& node, const Action& action)
{
    if (node.disposed()) return;
    entries_.push_back(std::make_shared<Entry>(Entry{&node, &node, action(), frame_}));
}

void ActionList::stop(const Node& node)
{
    for (const auto& entry : entries_)
        if (entry->node == &node) entry->stopped = true;
}

bool ActionList::acting(const Node& node) const
{
    return std::any_of(entries_.begin(), entries_.end(), [&](const auto& entry) { return entry->node == &node && !entry->stopped; });
}

void ActionList::step(double seconds)
{
    for (const auto& entry : std::vector(entries_)) {
        if (entry->stopped || entry->owner.gone() || entry->born == frame_ || !entry->node->onStage()) continue;
        const std::shared_ptr<Node> held = entry->node->shared_from_this();
        guard([&] {
            if (entry->action->step(*held, seconds, entry->stopped)) entry->stopped = true;
        });
    }
    std::erase_if(entries_, [](const auto& entry) { return entry->stopped || entry->owner.gone(); });
}

}  // namespace stage
