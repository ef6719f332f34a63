// The night sky that is read: a chart of rings and signs, and the hero whose stars it shows.
#pragma once
#include "art/landscape.h"

namespace art {

/// Night from edge to edge, with the river of heaven.
void drawNight(cairo_t* cr, View& view, const Recipe& layer, double bottom);
/// Rings with marks and the twelve signs of the hours. "flat=0.44" lays it down.
void drawChart(cairo_t* cr, View& view, const Recipe& layer, double bottom);
/// A hero in outline, with a star at each of his joints.
void drawConstellation(cairo_t* cr, const View& view, const Recipe& layer);

}  // namespace art
