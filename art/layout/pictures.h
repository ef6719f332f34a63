// Pictures as the client shows them: drawn once, then scaled, or stretched between their borders.
#pragma once
#include <cairo.h>

#include "stage/layout/kit.h"

namespace tool {

using namespace stage::layout;

/// Whether the drawing library knows this picture's recipe.
bool canDraw(const Kit& kit, const std::string& pic);

/// Draws a picture into a box at 0,0. What lies in its bleed (shadows, ornaments) goes outside the box.
void drawPicture(cairo_t* cr, const Kit& kit, const std::string& pic, double w, double h);

}  // namespace tool
