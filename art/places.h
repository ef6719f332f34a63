// Places that have a program of their own: the main city and the battle grounds, layer by layer.
#pragma once
#include "art/shape.h"

namespace art {

void drawCityFar(cairo_t* cr, const Recipe& scene, double w, double h);
void drawCityRoofs(cairo_t* cr, const Recipe& scene, double w, double h);
void drawStreet(cairo_t* cr, const Recipe& scene, double w, double h);  // repeats sideways
void drawStalls(cairo_t* cr, const Recipe& scene, double w, double h);
void drawTown(cairo_t* cr, const Recipe& town, double w, double h);

void drawStars(cairo_t* cr, const Recipe& scene, double w, double h);
void drawFar(cairo_t* cr, const Recipe& scene, double w, double h);     // void meadow market camp ridge lake
void drawGround(cairo_t* cr, const Recipe& scene, double w, double h);  // cloud grass paved snow ridge pier
void drawNear(cairo_t* cr, const Recipe& scene, double w, double h);    // trees farreeds grass reeds baskets flags branches haze shore

}  // namespace art
