// Items: weapons, gear, goods, beasts and effects. Weapons serve both as icons and in the hands of figures.
#pragma once
#include "art/shape.h"

namespace art {

// Inside the box -50..50. Recipe: "<kind> main=<colour> accent=<colour>"; the kind names a shape under weapon/, item/ or effect/.
void drawItem(cairo_t* cr, const Recipe& item);

}  // namespace art
