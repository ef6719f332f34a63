/*
 * Runs the lights of a formation ring and finds the ring under a dragged figure's feet. DropTarget
 * compares how much of a small rectangle around the feet each ring covers and remembers the ring
 * together with that area.
 */
#include "modules/lineup/view/ArraySeat.h"

#include <fmt/format.h>

ArraySeat::ArraySeat(stage::Widget& ring, int number) : ring_(&ring), target_(&stage::find(ring, "Eff_GreenGuangQuan"))
{
    for (const char* light : {"Yellow", "Green"}) {
        // Ring 3 plays Yellow03 and Green03.
        const std::string movement = fmt::format("{}{:02}", light, number);
        ring.timelines().play(movement);
        ring.timelines().setLoop(movement, true);
    }
    showTarget(false);
}

void DropTarget::move(const std::vector<ArraySeat>& seats, stage::Vec2 feet)
{
    // Feet at (100, 50) give 74 to 126 across and 45 to 55 upwards, an area of 520 at most.
    const stage::Rect sole{feet.x - 26, feet.y - 5, 52, 10};
    const auto covered = [&](int seat) {
        const stage::Rect both = seats[std::size_t(seat) - 1].getContentRect().meet(sole);
        return both.width * both.height;
    };
    int best = 0;
    double most = 0;
    for (int seat = 1; seat <= int(seats.size()); ++seat)
        if (const double area = covered(seat); area > most) most = area, best = seat;
    if (best == 0 || (seat_ != 0 && covered(seat_) == 0)) clear();
    if (best == 0) return;
    // The area is not updated while the ring stays the best. Found with 200, it yields to another
    // only above 200, even if it covers just 50 by now; once it covers nothing, it has been
    // cleared above and any covered ring wins.
    if (best == seat_ || (seat_ != 0 && most <= area_)) return;
    seat_ = best;
    area_ = most;
}
