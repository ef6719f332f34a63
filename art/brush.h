// A broad brush, hair by hair: solid where it is wet, and dry at its end.
#pragma once
#include "art/paint.h"

namespace art {

/// One turn of the brush, behind whoever is to be wanted. It ends at the upper right.
void brushDisc(cairo_t* cr, double x, double y, double radius, Color c);
/// From the left to the right through the middle of a box at 0,0, with splashes. `seed` makes another one.
void brushStroke(cairo_t* cr, double w, double h, Color c, int seed = 1);

/// A letter as a large brush writes it in gold, its middle at x, y.
void brushLetter(cairo_t* cr, const std::string& letter, double x, double y, double size, double degrees = 0);

}  // namespace art
