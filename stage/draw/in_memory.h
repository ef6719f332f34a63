// Drawing in memory: SDL's renderer there has neither a filter nor soft edges, and takes several times as long.
#pragma once
#include <SDL.h>

#include "stage/draw/pixels.h"
#include "stage/geometry.h"

namespace stage {

/// Pixel by pixel: the area, which must lie within the target, gets what the source has from this place on.
void drawPlain(SDL_Surface& target, const SDL_Rect& area, const Pixels& source, int x, int y, Color tint, double opacity, bool additive);
/// The same for a source without holes, which hides what lay there.
void drawOver(SDL_Surface& target, const SDL_Rect& area, const Pixels& source, int x, int y);

/// What is turned, mirrored or changing its size. Both in pixels, y downward: `part` of the source lands where `place` puts it.
void drawTurned(SDL_Surface& target, const SDL_Rect& clip, const Pixels& source, const Rect& part, const Transform& place, Color tint, double opacity,
    bool additive);

/// A colour over everything in that area, which must lie within the target.
void drawVeil(SDL_Surface& target, const SDL_Rect& area, Color color, double opacity);

}  // namespace stage
