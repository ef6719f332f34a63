// The grounds of fights: land with depth, whose middle belongs to the fighters.
#pragma once
#include "art/landscape.h"

namespace art {

/// Sky with a whole sun or moon in its middle, and clouds at its sides.
void drawHeaven(cairo_t* cr, View& view, const Recipe& layer, double bottom);
/// Mountains with a gap for it, higher on one side: "gap tall=left snow=1".
void drawGap(cairo_t* cr, View& view, const Recipe& layer, double bottom);
/// Two rows of houses that grow smaller towards a gate in the mist.
void drawAlley(cairo_t* cr, View& view, const Recipe& layer, double bottom);

/// What fighters stand on, from the horizon down: hazy far away, deep near, darker in its corners.
/// "floor slabs", or turf, snow, planks, clouds.
void drawFloor(cairo_t* cr, View& view, const Recipe& layer, double bottom);

}  // namespace art
