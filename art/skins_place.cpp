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
    const double radius = w / 2 - 1;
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

void heading(cairo_t* cr, const Recipe& r, double w, double h)  // a place with its name, over a page
{
    {
        Scope inside(cr);
        plaque(cr, 3, 3, w - 6, h - 6, 10), cairo_clip(cr);
        drawLandscape(cr, r, w, h);
        wash(cr, 0, h, {fade(ink, 0.1), fade(ink, 0.42)}), cairo_paint(cr);
    }
    for (double line : {7.0, 3.0}) plaque(cr, 4, 4, w - 8, h - 8, 10), outline(cr, line > 4 ? ink : color("gold"), line);
    label(cr, {kai, 52, hex(0xfff3c4), hex(0xf0a63a), hex(0x4a140e), 5, 2}, r.text("text", ""), w / 2, h * 0.56, Align::Center);
}

void clouds(cairo_t* cr, const Recipe& r, double w, double h)
{
    const double flip = r.number("flip", 0) > 0 ? -1 : 1;
    Scope s(cr, w / 2, h / 2, w / 250);
    cairo_scale(cr, flip, 1);
    for (const auto& [x, y, size, shade] : {std::tuple{-8.0, -18.0, 0.72, 0.0}, {16, 6, 0.86, 0.1}, {-18, 26, 0.66, 0.2}})
        cloud(cr, x, y, size, mix(hex(0xfdf8ea), color("sky"), shade));
}

}  // namespace

const Skins placeSkins = {
    {"scene", drawLandscape},
    {"map", drawMap},
    {"stage", stage},
    {"heading", heading},
    {"clouds", clouds},
    {"town", drawTown},
    {"cityfar", drawCityFar},
    {"cityroofs", drawCityRoofs},
    {"street", drawStreet},
    {"stalls", drawStalls},
    {"sky", drawStars},
};

}  // namespace art
