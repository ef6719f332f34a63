// Scenery: the sheets of cut paper that landscapes are put together from. No dark contours: those belong to things.
#pragma once
#include <cstdint>

#include "art/shape.h"

namespace art {

/// The colours of a time of day: dusk, moon, spring, snow.
struct Mood {
    Color high, middle, low;  // sky
    Color disc, mist;
    Color far, near;  // mountains
    Color ground, lights;
};
const Mood& moodOf(const Recipe& scene);

struct Random {  // call it once per expression: the order of arguments differs between compilers
    std::uint32_t seed;
    double operator()(double low, double high)
    {
        seed = seed * 1664525u + 1013904223u;
        return low + (high - low) * (seed >> 8) / double(1 << 24);
    }
};

/// Fills the current path as a sheet of paper: soft shade on the sheet behind, light upper edge.
void sheet(cairo_t* cr, double top, double bottom, Color c, Color foot);

struct Peak {
    double x, h, w;
};
/// Mountains over a common base, high ones behind low ones.
struct Ridge {
    std::vector<Peak> peaks = {};
    double base, bottom;
    Color top, foot;  // their paper at the highest summit, and where they drown in mist
    bool snow = false;
};
void drawRange(cairo_t* cr, Random& rnd, Ridge ridge);
void mountains(cairo_t* cr, Random& rnd, double w, double base, double height, double bottom, Color c, Color foot);
void cloud(cairo_t* cr, double x, double y, double s, Color c);  // long and flat, with curled ends
void pine(cairo_t* cr, double x, double y, double s, Color c);
void tower(cairo_t* cr, double x, double y, double s, int floors, Color c, Color lights);
void wall(cairo_t* cr, double w, double y, double h, Color c);
void reeds(cairo_t* cr, Random& rnd, double x, double y, double s, Color c);
void blossomTree(cairo_t* cr, double x, double y, double s, Color c);
void tent(cairo_t* cr, double x, double y, double s, Color c);
void rock(cairo_t* cr, double x, double y, double s, Color c);
void tuft(cairo_t* cr, Random& rnd, double x, double y, double s, Color c);  // of grass
void lantern(cairo_t* cr, double x, double y, double s, Color c);            // hangs from x, y

/// A house front; x, y is the middle of its foot.
void house(cairo_t* cr, double x, double y, double s, double width, Color wood, Color roof, Color lights);

}  // namespace art
