// Places: landscapes, maps, and small views of them on buttons.
#include "art/interface.h"
#include "art/lacquer.h"
#include "art/landscape.h"
#include "art/map.h"
#include "art/places.h"
#include "art/skin.h"

namespace art {
namespace {

void stage(cairo_t* cr, const Recipe& r, double w, double h)  // a place in a round frame
{
    const double radius = w / 2 - 4;
    shadow(cr, [&] { disc(cr, w / 2, h / 2, radius); });
    {
        Scope inside(cr);
        disc(cr, w / 2, h / 2, radius - 4), cairo_clip(cr);
        drawLandscape(cr, r, w, h);
    }
    for (double line : {13.0, 8.0}) disc(cr, w / 2, h / 2, radius - 5), outline(cr, line > 9 ? ink : color("gold"), line);
    disc(cr, w / 2, h / 2, radius - 2.5), outline(cr, fade(brassLight, 0.9), 1.6);
    if (r.number("won", 0) > 0) drawSeal(cr, w - 28, h - 28, 40, "胜");
}

}  // namespace

const Skins placeSkins = {
    {"scene", drawLandscape},
    {"map", drawMap},
    {"stage", stage},
    {"town", drawTown},
    {"cityfar", drawCityFar},
    {"cityroofs", drawCityRoofs},
    {"street", drawStreet},
    {"stalls", drawStalls},
    {"sky", drawStars},
    {"far", drawFar},
    {"ground", drawGround},
    {"near", drawNear},
};

}  // namespace art
