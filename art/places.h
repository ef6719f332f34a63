// Places that have a program of their own: the main city and the battle grounds, layer by layer.
#pragma once
#include "art/shape.h"

namespace art {

void drawCityRoofs(cairo_t* cr, const Recipe& scene, double w, double h);
void drawStreet(cairo_t* cr, const Recipe& scene, double w, double h);  // repeats sideways
void drawStalls(cairo_t* cr, const Recipe& scene, double w, double h);

/// "idle ferry text=... paper=1": for an empty list.
void drawIdle(cairo_t* cr, const Recipe& scene, double w, double h);

/// Battle grounds and other places that are put together from layers of paper, one a line after the line of what they share.
/// ../res/art/pictures/places.txt tells the layers.
void drawLayers(cairo_t* cr, const std::string& place, double w, double h);

}  // namespace art
