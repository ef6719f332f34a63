// Maps: country seen from above on old paper, put together from pieces. Ink belongs to the road, its stops and bridges, and one landmark.
#pragma once
#include "art/shape.h"

namespace art {

/// Recipe: "pieces=6 seed=2 stops=140,320;300,250": the list "map/6" in ../res/art/country.txt, and the places that the road leads through.
/// "above=40 below=40": so much higher than 640 is the picture, for narrow displays, where windows are smaller and show more of it.
/// "of=6" lends it the land and the landmark of another map.
void drawMap(cairo_t* cr, const Recipe& map, double width, double height);
void drawTown(cairo_t* cr, const Recipe& town, double width, double height);

}  // namespace art
