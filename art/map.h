// Chapter maps: country seen from above on old paper. Hills and trees are things here, so they have dark contours.
#pragma once
#include "art/shape.h"

namespace art {

// Recipe: "mood=spring seed=2 stops=140,320;300,250" with the places that the chapter's road leads through.
void drawMap(cairo_t* cr, const Recipe& map, double width, double height);

}  // namespace art
