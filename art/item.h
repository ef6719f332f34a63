// Items: weapons, gear, goods, beasts and effects. Weapons serve both as icons and in the hands of figures.
#pragma once
#include "art/shape.h"

namespace art {

// Inside the box -50..50. Recipe: "<kind> main=<colour> accent=<colour>"; the kind names a shape under weapon/, item/ or effect/.
void drawItem(cairo_t* cr, const Recipe& item);

/// The whole thing in a box, as large as it fits: weapons in the box above show only their heads.
void drawWhole(cairo_t* cr, const Recipe& item, double width, double height);
/// The same on a card, in light.
void drawLarge(cairo_t* cr, const Recipe& item, double width, double height);

}  // namespace art
