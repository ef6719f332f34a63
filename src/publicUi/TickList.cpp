#include "publicUi/TickList.h"

#include <fmt/format.h>

#include "manager/ErrorMessageManager.h"

void TickList::wire(stage::CheckBox& box, Tick tick)
{
    box.setTicked(ticked(tick.id));
    box.onChange([this, &box, tick = std::move(tick)](bool on) {
        if (on && int(ticks_.size()) >= most_) {
            box.setTicked(false);
            return ErrorMessageManager::showError(fmt::format("最多只能选择{}材料", most_));
        }
        std::erase_if(ticks_, [&tick](const Tick& each) { return each.id == tick.id; });
        if (on) ticks_.push_back(tick);
        changed_();
    });
}

void TickList::setTicks(std::vector<Tick> ticks)
{
    ticks_ = std::move(ticks);
    table_.updateItems();
    changed_();
}

std::int64_t TickList::worth() const
{
    std::int64_t sum = 0;
    for (const Tick& tick : ticks_) sum += tick.worth;
    return sum;
}

std::string TickList::ids() const
{
    std::string text;
    for (const Tick& tick : ticks_) text += tick.id.text() + ",";
    return text;
}
