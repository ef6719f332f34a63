#include "modules/lineup/view/ArraySeat.h"

#include <fmt/format.h>

ArraySeat::ArraySeat(stage::Widget& ring, int number) : ring_(&ring), target_(&stage::find(ring, "Eff_GreenGuangQuan"))
{
    for (const char* light : {"Yellow", "Green"}) {
        const std::string movement = fmt::format("{}{:02}", light, number);
        ring.timelines().play(movement);
        ring.timelines().setLoop(movement, true);
    }
    showTarget(false);
}

void DropTarget::move(const std::vector<ArraySeat>& seats, stage::Vec2 feet)
{
    const stage::Rect sole{feet.x - 26, feet.y - 5, 52, 10};
    int best = 0;
    double most = 0;
    for (std::size_t i = 0; i < seats.size(); ++i) {
        const stage::Rect covered = seats[i].getContentRect().meet(sole);
        if (covered.width * covered.height <= most) continue;
        most = covered.width * covered.height;
        best = int(i) + 1;
    }
    if (best == 0) return clear();
    if (best == seat_ || (seat_ != 0 && most <= area_)) return;
    seat_ = best;
    area_ = most;
}
