// A list in which the player ticks what is to be sold, fed to something or taken apart.
#pragma once
#include <string>
#include <vector>

#include "libs/Array.h"
#include "publicUi/GridRow.h"

/// Two things in a row, each with a box to tick. It remembers the ticks by ids, in the order in which they came, whatever becomes of the rows.
class TickList {
public:
    struct Tick {
        protocol::Id id;
        std::int64_t worth = 0;  // silver, experience: whatever is added up
    };

    /// Fills the panel. `changed` hears whenever there are other ticks than before.
    TickList(stage::Widget& panel, std::function<void()> changed) : table_(panel), changed_(std::move(changed)) {}
    TickList(const TickList&) = delete;

    /// A `Part` is made on each half of a row and shows one thing by its `setData`; its static `tick` says what a tick at that thing means.
    /// The ticks that there are stay.
    template <class Part, class Thing> void show(std::string rowLayout, const std::vector<Thing>& things)
    {
        table_.lazyLoad(gridOf<TickCell<Part>>(std::move(rowLayout), {"Panel_zuo", "Panel_you"}, Array::toArray(things, 2), this));
    }

    /// No more than so many; the player is told when he wants to.
    void setLimit(int most) { most_ = most; }
    int limit() const { return most_; }

    /// Other ticks in place of those that there are.
    void setTicks(std::vector<Tick> ticks);
    const std::vector<Tick>& ticks() const { return ticks_; }
    bool ticked(const protocol::Id& id) const { return std::ranges::count(ticks_, id, &Tick::id) > 0; }
    std::int64_t worth() const;  // of all
    std::string ids() const;     // as the server wants them: "1,2,"

private:
    template <class Part> class TickCell {
    public:
        TickCell(stage::Widget& cell, TickList* list) : part_(cell), box_(stage::find<stage::CheckBox>(cell, "cb_xuanze")), list_(*list) {}
        template <class Thing> void setData(const Thing& thing)
        {
            part_.setData(thing);
            list_.wire(box_, Part::tick(thing));
        }

    private:
        Part part_;
        stage::CheckBox& box_;
        TickList& list_;
    };

    void wire(stage::CheckBox& box, Tick tick);

    TableViewUtils table_;
    const std::function<void()> changed_;
    std::vector<Tick> ticks_;
    int most_ = 1'000'000;
};
