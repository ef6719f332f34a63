// Where fighters stand and strike. Seats 1 to 3 are the front column, 4 to 6 the one behind; the rows run from the back of the field to its front.
#pragma once
#include "stage/geometry.h"

struct ScenePointConfig {
    static stage::Vec2 getPoint(int seat, int camp);
    /// The front seat of the seat's row.
    static stage::Vec2 getStaightPoint(int seat, int camp) { return getPoint((seat - 1) % 3 + 1, camp); }
    /// The middle seat of the seat's column.
    static stage::Vec2 getPriPoint(int seat, int camp) { return getPoint(seat <= 3 ? 2 : 5, camp); }
    /// The middle of a whole side.
    static stage::Vec2 getAllPoint(int camp);

    /// Whoever stands further in front covers the others. Effects lie over the fighters of their row.
    static int zOfFighter(double y) { return 2 * rowAt(y) - 1; }
    static int zOfEffect(double y) { return 2 * rowAt(y); }

private:
    static int rowAt(double y);
};
