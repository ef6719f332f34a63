// Darkening in memory: SDL's renderer there mixes colours pixel by pixel, and a veil covers them all.
#pragma once
#include <SDL.h>

namespace stage {

/// As if black of this opacity were laid over the box, in pixels.
void shade(SDL_Surface& target, const SDL_Rect& box, Uint8 alpha);

}  // namespace stage
