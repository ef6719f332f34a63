// Light: whoever is shown large, and whatever is to be wanted, stands in it. It comes from the upper left in every picture.
#pragma once
#include "art/paint.h"

namespace art {

using Drawing = std::function<void(cairo_t*)>;

/// Widths are units of the drawing, as it is when the light is asked for.
struct Light {
    double size = 1;              // of all widths but the contour's: less for who is small or stands far away
    double edge = 2.6;            // of paper around the whole
    Color paper = hex(0xfff4d8);  // of that edge
    double contour = 2.4;         // the rim of light lies inside it, so that it stays dark
    double far = 13;              // how far the shade of the far side reaches
    double drop = 1;              // how strong the ink behind the whole is
    Color veil = {0, 0, 0, 0};    // lies over the figure alone: night, distance
};

/// Paints the pieces one on the other. Each casts a shade on those before it; all together get ink behind them, the paper edge, a darker
/// far side and a rim of light. Glows and smoke take no part in the edge.
void drawInLight(cairo_t* cr, const std::vector<Drawing>& pieces, const Light& light = {});

}  // namespace art
