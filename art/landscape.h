// Landscapes: flat paper layers of mountains, mist and buildings, as one picture or as single layers.
#pragma once
#include "art/scenery.h"

namespace art {

// Recipe: "<place> mood=<dusk|moon|spring|snow> seed=<n> ground=<share of the height> zoom=<1>"
// Places: marsh pass village palace forest. Sun or moon: sun=<radius> sunx= suny=, as shares of the picture.
void drawLandscape(cairo_t* cr, const Recipe& scene, double width, double height);

/// What its layers agree on.
struct View {
    const Recipe& scene;
    const Mood& mood;
    Random rnd;
    double w, h, horizon, unit;  // unit: 1 in a picture 640 high, times zoom
    double sunX = w / 2;
    struct Cloud {
        double x, y, size;
        Color color;
    };
    std::vector<Cloud> clouds = {};  // they pass before the mountains, so that no peak cuts them
    Color depth(double t) const { return mix(mood.far, mood.near, t); }
};
View viewOf(const Recipe& scene, double width, double height, double horizon);

void drawSky(cairo_t* cr, View& view);  // with its sun or moon
/// Mountains, each range drowning in mist at its foot, and the clouds before them. `hidden`: so high stands what comes before their feet.
void drawRanges(cairo_t* cr, View& view, int count = 3, double hidden = 0);
void drawWater(cairo_t* cr, View& view, double bottom);  // with two skiffs
void drawField(cairo_t* cr, View& view, double bottom);  // one plain, quiet sheet, so that figures read on it

}  // namespace art
