// Battle grounds and what else is put together from layers of paper: here are the layers, and ../res/art/pictures/places.txt orders them.
#include <cmath>
#include <functional>
#include <sstream>

#include "art/arena.h"
#include "art/figure.h"
#include "art/heavens.h"
#include "art/interface.h"
#include "art/landscape.h"
#include "art/light.h"
#include "art/places.h"

namespace art {
namespace {

constexpr Color snow = hex(0xfcfaf4);

/// "pine,0.35;moss,0.5": so much of a colour, then so much of the next.
Color dyed(Color c, const std::string& dyes)
{
    std::istringstream list(dyes);
    for (std::string dye; std::getline(list, dye, ';');) {
        const std::size_t comma = dye.find(',');
        c = mix(c, color(dye.substr(0, comma)), comma == std::string::npos ? 1 : std::stod(dye.substr(comma + 1)));
    }
    return c;
}

/// Paper as far away as the layer says.
Color paperOf(const View& v, const Recipe& layer) { return v.depth(layer.number("depth", 0.85)); }

void stars(cairo_t* cr, View& v, double bottom)
{
    for (int i = 0; i < 240; ++i) {
        const double x = v.rnd(0, v.w), y = v.rnd(0, bottom), size = std::pow(v.rnd(0, 1), 4) * 2.6 + 0.8, strength = v.rnd(0.4, 1);
        disc(cr, x, y, size), flat(cr, fade(lamp, strength));
        if (size > 2.4) glow(cr, x, y, size * 5, fade(lamp, 0.5));
    }
    for (int i = 0; i < 60; ++i) {  // the river of heaven
        const double t = i / 60.0, dx = v.rnd(-60, 60), dy = v.rnd(-40, 40);
        glow(cr, v.w * t + dx, bottom * (0.82 - 0.62 * t) + dy, 80 + 30 * std::sin(i), fade(mix(color("sky"), color("violet"), t), 0.1));
    }
}

void starry(cairo_t* cr, const Recipe& scene, double w, double h)
{
    View v = viewOf(scene, w, h, h);
    const Color deep = scene.tint("color", "night");
    wash(cr, 0, h, {dim(deep, 0.45), deep, mix(deep, color("violet"), 0.45)}), cairo_paint(cr);
    stars(cr, v, h);
    for (int i = 0; i < 4; ++i) {
        const double x = v.rnd(0, w), y = v.rnd(h * 0.5, h), size = v.rnd(1, 1.9) * v.unit;
        cloud(cr, x, y, size, fade(mix(deep, color("sky"), 0.45), 0.5));
    }
    grain(cr, 0, 0, w, h, 0.4);
}

/// The heroes' stronghold on its island, all windows lit, and their light on the water.
void fort(cairo_t* cr, View& v, const Recipe&, double)
{
    const Mood& m = v.mood;
    const Color near = v.depth(0.82), far = v.depth(0.62);
    Scope s(cr, v.w * 0.73, v.horizon - 26 * v.unit, v.unit);
    glow(cr, 0, -60, 300, fade(m.lights, 0.4));
    for (const auto& [x, length] : {std::pair{-120.0, 60.0}, {-60, 84}, {0, 110}, {62, 84}, {118, 60}})
        for (int i = 0; i < 5; ++i)
            roundRect(cr, x - length / (5 + i) + i % 2 * 8, 26 + i * 15, length / (2.5 + i * 0.5), 3.4, 1.7),
                flat(cr, fade(m.lights, 0.75 - i * 0.13));
    fill(cr, "-250,18! -190,-12 -130,-34 -70,-66 -10,-92 60,-70 120,-36 190,-14 260,18!", mix(far, near, 0.5));
    tower(cr, 0, -84, 1.1, 3, near, m.lights);
    for (const auto& [x, y, size] :
        {std::tuple{-74.0, -46.0, 0.85}, {76, -44, 0.85}, {-136, -16, 0.75}, {140, -14, 0.75}, {-28, -26, 0.9}, {36, -24, 0.9}})
        tower(cr, x, y, size, x < -100 || x > 100 ? 2 : 1, near, m.lights);
    for (const auto& [x, y, size] : {std::tuple{-196.0, 2.0, 0.62}, {204, 2, 0.62}, {-104, -20, 0.5}, {106, -18, 0.5}})
        pine(cr, x, y, size, mix(near, color("pine"), 0.3));
    for (double x : {-92.0, -46.0, 46.0, 92.0}) lantern(cr, x, -16 + std::abs(x) * 0.12, 0.34, color("cinnabar"));
    fill(cr, "-260,14! -120,8 0,12 130,8 262,14! 200,26 -200,26", near);
}

void bank(cairo_t* cr, View& v, const Recipe& layer, double)  // of clouds
{
    for (int i = 0; i < 9; ++i) {
        const double size = v.rnd(1.2, 1.9), dy = v.rnd(-8, 16);
        cloud(cr, v.w * i / 8, v.horizon + layer.number("y", 0) + dy, size, mix(v.mood.mist, color("violet"), 0.2 + i % 3 * 0.1));
    }
}

void fringe(cairo_t* cr, View& v, const Recipe& layer, double)  // of grass, higher towards both sides
{
    const Color c = dyed(paperOf(v, layer), layer.text("dye", ""));
    for (int i = 0; i < 60; ++i) {
        const double x = v.rnd(0, v.w), edge = std::abs(x / v.w - 0.5) * 2;
        tuft(cr, v.rnd, x, v.horizon + 6, 0.6 + edge * 0.9, mix(c, color("moss"), v.rnd(0.2, 0.7)));
    }
}

void flurry(cairo_t* cr, View& v, const Recipe&, double h)
{
    for (int i = 0; i < 420; ++i) {
        const double x = v.rnd(0, v.w), y = v.rnd(0, h), size = 1 + std::pow(v.rnd(0, 1), 3) * 5, strength = v.rnd(0.25, 0.8);
        size > 3.4 ? glow(cr, x, y, size * 2, fade(snow, strength)) : (disc(cr, x, y, size), flat(cr, fade(snow, strength)));
    }
}

/// Land that is low in the middle, where something is to be seen or pressed.
void shore(cairo_t* cr, View& v, const Recipe& layer, double h)
{
    const double high = v.horizon + layer.number("y", 0), dip = layer.number("dip", 100);
    const Color paper = dyed(paperOf(v, layer), layer.text("dye", ""));
    Scope scope(cr);
    cairo_move_to(cr, -20, h + 20);
    for (double x = -20; x <= v.w + 20; x += 10) {
        const double side = std::min(1.0, std::abs(2 * x / v.w - 1) * layer.number("wide", 1.5));
        cairo_line_to(cr, x, high + dip * (0.5 + 0.5 * std::cos(side * M_PI)) + 4 * std::sin(x * 0.03));
    }
    cairo_line_to(cr, v.w + 20, h + 20), cairo_close_path(cr);
    sheet(cr, high, h, paper, dim(paper, 0.35));
}

/// People who look on: "hero at=0.2,0.9 y=-30 @111".
void hero(cairo_t* cr, View& v, const Recipe& layer, double)
{
    if (layer.text("as", "") == "stars") return drawConstellation(cr, v, layer);
    const Color night = dyed(hex(0x1d3a66), layer.text("dye", ""));
    for (const Point& p : layer.points("at")) {
        Scope place(cr, v.w * p.x, v.horizon + layer.number("y", 0), p.y * sizeOf(layer));
        if (layer.text("faces", "right") == "left") cairo_scale(cr, -1, 1);
        drawFigure(cr, layer, ownStance(layer), {.size = 1 / p.y, .edge = layer.number("edge", 2.4), .veil = fade(night, layer.number("veil", 0))});
    }
}

/// Rings on the floor with the eight signs between them, each of three bars, whole or broken. "signs at=0.5,1 y=80 main=gold".
void signs(cairo_t* cr, View& v, const Recipe& layer, double)
{
    constexpr double bars[8][3] = {
        {1, 1, 1}, {0, 1, 1}, {0, 1, 0}, {0, 0, 1}, {0, 0, 0}, {1, 0, 0}, {1, 0, 1}, {1, 1, 0}};  // from the middle outwards
    const Color c = dyed(paperOf(v, layer), layer.text("main", "gold"));
    for (const Point& p : layer.points("at")) {
        Scope floor(cr, v.w * p.x, v.horizon + layer.number("y", 0), p.y);
        cairo_scale(cr, 1, layer.number("flat", 0.36));
        for (const auto& [radius, line] : {std::pair{330.0, 5.0}, {318, 2}, {232, 2}, {222, 4}, {128, 3}})
            disc(cr, 0, 0, radius), outline(cr, c, line);
        for (int sign = 0; sign < 8; ++sign) {
            Scope turned(cr, 0, 0, 1, 45 * sign);
            for (int bar = 0; bar < 3; ++bar)
                for (const double side : {-1.0, 1.0}) {
                    const double gap = bars[sign][bar] > 0 ? -1 : 7;
                    cairo_rectangle(cr, side > 0 ? gap : -44, -256 - bar * 20, 44 - gap, 11), flat(cr, c);
                }
        }
    }
}

void dusk(cairo_t* cr, View& v, const Recipe& layer, double h)  // the lower edge grows dark
{
    const Color shade = paperOf(v, layer);
    wash(cr, h * 0.86, h, {fade(shade, 0), fade(shade, 0.85)});
    cairo_rectangle(cr, 0, h * 0.86, v.w, h * 0.14), cairo_fill(cr);
}

using Layer = void (*)(cairo_t* cr, View& v, const Recipe& layer, double h);
const std::map<std::string, Layer, std::less<>> layers = {
    {"sky", [](cairo_t* cr, View& v, const Recipe&, double) { drawSky(cr, v); }},
    {"stars", [](cairo_t* cr, View& v, const Recipe& layer, double h) { starry(cr, layer, v.w, h); }},
    {"night", drawNight},
    {"chart", drawChart},
    {"heaven", drawHeaven},
    {"gap", drawGap},
    {"alley", drawAlley},
    {"floor", drawFloor},
    {"ranges", [](cairo_t* cr, View& v, const Recipe& layer, double) { drawRanges(cr, v, int(layer.number("n", 3)), layer.number("hidden", 0)); }},
    {"water",
        [](cairo_t* cr, View& v, const Recipe& layer, double h) {
            v.sunX = v.w * layer.number("light", v.sunX / v.w);
            drawWater(cr, v, h);
        }},
    {"shore", shore},
    {"hero", hero},
    {"signs", signs},
    {"fort", fort},
    {"bank", bank},
    {"fringe", fringe},
    {"flurry", flurry},
    {"dusk", dusk},
    {"grain", [](cairo_t* cr, View& v, const Recipe&, double h) { grain(cr, 0, 0, v.w, h, 0.5); }},
};

using Thing = void (*)(cairo_t* cr, Random& rnd, double x, double y, double size, Color c);
template <auto draw> void plant(cairo_t* cr, Random&, double x, double y, double size, Color c) { draw(cr, x, y, size, c); }
const std::map<std::string, Thing, std::less<>> things = {
    {"pine", plant<pine>}, {"blossoms", plant<blossomTree>}, {"rock", plant<rock>}, {"tent", plant<tent>}, {"reeds", reeds}, {"cloud", plant<cloud>}};

/// Things in a row, each at its share of the width; or shapes "ground/<name>" and "item/<name>", whose slots are dyed one by one.
/// With an edge of paper they stand in light, as things do.
void inRow(cairo_t* cr, View& v, const Recipe& layer)
{
    const Color paper = paperOf(v, layer);
    const double y = v.horizon + layer.number("y", 0);
    const std::vector<Point> lean = layer.points("lean");  // at the left, at the right
    const double edge = layer.number("edge", 0);
    Dyes dyes{.slots = {{"snow", snow}, {"wood", hex(0x6b4630)}}};
    for (const char* slot : {"main", "trim", "accent", "mark"}) dyes.slots[slot] = dyed(paper, layer.text(slot, ""));
    const auto draw = [&](double x, double size) {
        if (const auto thing = things.find(layer.kind); thing != things.end())
            return thing->second(cr, v.rnd, x, y, size, dyed(paper, layer.text("dye", "")));
        const bool right = x > v.w / 2;
        Scope place(cr, x, y, size, lean.empty() ? 0 : right ? lean[0].y : lean[0].x);
        if (right && layer.text("both", "") == "mirrored") cairo_scale(cr, -1, 1);
        const auto shape = [&](cairo_t* to) { drawShape(to, (hasShape("ground/" + layer.kind) ? "ground/" : "item/") + layer.kind, dyes); };
        edge > 0 ? drawInLight(cr, {shape}, {.size = 1 / size, .edge = edge}) : shape(cr);
    };
    for (const Point& p : layer.points("at")) {
        draw(v.w * p.x, p.y);
        if (!layer.text("both", "").empty()) draw(v.w * (1 - p.x), p.y * 0.94);
    }
}

}  // namespace

void drawLayers(cairo_t* cr, const std::string& place, double w, double h)
{
    std::istringstream lines(place);
    std::string line;
    std::getline(lines, line);
    const Recipe scene(line);
    View v = viewOf(scene, w, std::max(h, 640.0), h * scene.number("horizon", 1));
    Scope inside(cr);
    if (const double notch = scene.number("notch", 0); notch > 0) plaque(cr, 0, 0, w, h, notch), cairo_clip(cr);
    while (std::getline(lines, line)) {
        const Recipe layer(line);
        if (const auto known = layers.find(layer.kind); known != layers.end()) known->second(cr, v, layer, h);
        else inRow(cr, v, layer);
    }
}

}  // namespace art
