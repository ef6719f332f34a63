// Landscapes: flat paper layers of mountains, mist and buildings. No dark contours: those belong to actors.
#pragma once
#include "art/shape.h"

namespace art {

// Recipe: "<place> mood=<dusk|moon|spring|snow> seed=<n> ground=<share of the height>"
// Places: marsh pass village palace forest. Sun or moon: sun=<radius> sunx= suny=, as shares of the picture.
void drawLandscape(cairo_t* cr, const Recipe& scene, double width, double height);

// A chapter map seen from above on old paper: "map mood=spring seed=2 stops=8", and where its stops lie.
void drawMap(cairo_t* cr, const Recipe& map, double width, double height);
std::vector<Point> mapStops(const Recipe& map, double width, double height);

}  // namespace art
