// Drawing in memory what is turned, mirrored or changing its size: SDL's renderer there has neither a filter nor soft edges.
#pragma once
#include <SDL.h>

#include "stage/draw/pixels.h"
#include "stage/geometry.h"

namespace stage {

/// Both in pixels, y downward: `part` of the source lands where `place` puts it.
void drawTurned(SDL_Surface& target, const SDL_Rect& clip, const Pixels& source, const Rect& part, const Transform& place, Color tint, double opacity,
    bool additive);

/// A colour over everything in that area, which must lie within the target. SDL takes five times as long for the dark below a window.
void drawVeil(SDL_Surface& target, const SDL_Rect& area, Color color, double opacity);

}  // namespace stage
