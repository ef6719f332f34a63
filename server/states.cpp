/*
 * Holds each record as the value last kept and, once asked for, as a live object. `changes` writes
 * out what differs, `keep` accepts exactly that, and `undo` reads the kept values back into the
 * same objects. So `keep` has to follow `changes`, with no `undo` between.
 */
#include "server/states.h"

namespace server {

using protocol::Value;

void States::load(std::string_view name, Value value, std::int64_t day)
{
    Held& held = held_[std::string(name)];
    held.kept = std::move(value);
    held.keptDay = held.day = day;
    held.used = held.record != nullptr;  // `undo` brings it there
}

States::Held& States::find(std::string_view name, const Kind& kind, std::int64_t day)
{
    auto found = held_.find(name);
    if (found == held_.end()) found = held_.emplace(name, Held{}).first;
    Held& held = found->second;
    if (!held.record) {
        held.kind = &kind;
        held.record = kind.make();
        // A new record's defaults count as kept, so merely asking for it is no change.
        if (held.kept.isNothing()) held.kept = kind.write(held.record.get()), held.keptDay = held.day = day;
        else kind.read(held.kept, held.record.get());
    }
    if (held.day != day) {
        // Only the live record starts again; `kept` and `keptDay` stay, so `undo` can return to
        // the earlier day.
        kind.read({}, held.record.get());
        held.day = day;
    }
    return held;
}

std::vector<States::Change> States::changes()
{
    std::vector<Change> changes;
    for (auto& [name, held] : held_) {
        if (!held.used && !held.isHeld) continue;
        if (held.day == held.keptDay && held.kind->says(held.kept, held.record.get())) continue;
        Value now = held.kind->write(held.record.get());
        // `says` may be false without a difference, so the written value decides.
        if (now == held.kept && held.day == held.keptDay) continue;
        held.next = std::move(now);
        changes.push_back({name, held.day, *held.next});
    }
    return changes;
}

void States::keep()
{
    for (auto& [name, held] : held_) {
        held.used = false;
        if (!held.next) continue;
        held.kept = *std::exchange(held.next, std::nullopt);
        held.keptDay = held.day;
    }
}

void States::undo()
{
    for (auto& [name, held] : held_) {
        held.next.reset();
        // A held record may be written without `get`, so it is looked at even when unused.
        if (!std::exchange(held.used, false) && !held.isHeld) continue;
        if (held.day == held.keptDay && held.kind->says(held.kept, held.record.get())) continue;
        held.kind->read(held.kept, held.record.get());
        held.day = held.keptDay;
    }
}

}  // namespace server
