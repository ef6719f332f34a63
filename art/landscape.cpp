#include "art/landscape.h"

#include <algorithm>
#include <cmath>

namespace art {

View viewOf(const Recipe& scene, double w, double h, double horizon)
{
    return {scene, moodOf(scene), {std::uint32_t(scene.number("seed", 1) * 7919)}, w, h, horizon, h / 640 * scene.number("zoom", 1)};
}

namespace {

/// Whole, also at the edges of the picture.
void addCloud(View& v, double x, double y, double size, Color c)
{
    const double reach = 132 * size;
    v.clouds.push_back({std::clamp(x, std::min(reach, v.w / 2), std::max(v.w - reach, v.w / 2)), y, size, c});
}

}  // namespace

void drawSky(cairo_t* cr, View& v)
{
    const Mood& m = v.mood;
    wash(cr, 0, v.horizon, {m.high, m.middle, m.low});
    cairo_paint(cr);
    const double usualX = v.rnd(0.3, 0.7), usualY = v.rnd(0.2, 0.27);
    const double x = v.w * v.scene.number("sunx", usualX), y = v.h * v.scene.number("suny", usualY), sun = v.h * v.scene.number("sun", 0.115);
    v.sunX = x;
    glow(cr, x, y, sun * 3.4, fade(m.disc, 0.55));
    disc(cr, x, y, sun), flat(cr, m.disc);
    const Color veil = fade(mix(m.middle, m.mist, 0.65), 0.92);  // lighter than the sky behind it
    for (int i = 0; i < 3; ++i) {
        const double size = v.rnd(0.7, 1.15) * v.unit, dy = v.rnd(-50, 60) * v.unit, dx = v.rnd(-330, 330) * v.unit;
        addCloud(v, x + dx, y + dy, size, veil);
    }
}

void drawRanges(cairo_t* cr, View& v, int count, double hidden)
{
    for (int i = 0; i < count; ++i) {
        const Color c = v.depth(i * 0.3);
        mountains(cr, v.rnd, v.w, v.horizon - (52 - i * 22) * v.unit, (250 - i * 62) * v.unit, v.horizon + 20, c, mix(c, v.mood.mist, 0.85));
        for (int k = 0; k < 2; ++k) {
            const double size = v.rnd(0.9, 1.5) * v.unit, x = v.rnd(0, v.w);
            addCloud(v, x, v.horizon - hidden - (66 - i * 20) * v.unit, size, fade(v.mood.mist, 0.75));
        }
    }
    for (const View::Cloud& c : v.clouds) cloud(cr, c.x, c.y, c.size, c.color);
}

void drawWater(cairo_t* cr, View& v, double bottom)
{
    const Mood& m = v.mood;
    const double u = v.unit, shore = v.horizon - 62 * u, high = bottom - shore;
    wash(cr, shore, bottom, {mix(m.low, m.mist, 0.4), mix(m.middle, m.ground, 0.45)});
    cairo_rectangle(cr, 0, shore, v.w, high), cairo_fill(cr);
    glow(cr, v.sunX, shore + high * 0.1, 260 * u, fade(m.disc, 0.4));
    for (int i = 0; i < high / u * 0.5; ++i) {  // the light lies on the water below the moon, and thinly elsewhere
        const double t = std::pow(v.rnd(0, 1), 1.3), spread = v.rnd(-1, 1) * v.rnd(0, 1), length = v.rnd(24, 80) * u * (0.7 + t);
        const double x = i % 4 ? v.sunX + spread * (90 + 330 * t) * u : v.rnd(0, v.w), y = shore + (4 * u + t * (high - 8 * u));
        roundRect(cr, x - length / 2, y, length, (1.6 + 2.4 * t) * u, u), flat(cr, fade(m.disc, i % 4 ? 0.62 : 0.25));
    }
    for (auto [x, size] : {std::pair{0.3, 1.0}, {0.68, 0.75}}) {
        if (v.scene.number("boats", 1) == 0) break;
        Scope boat(cr, v.w * x, shore + 34 * u, size * u);
        fill(cr, "-56,-10! -30,2 0,4 30,2 58,-14! 38,14! -34,14!", v.depth(0.85));
        fill(cr, "-20,2! -14,-18 10,-18 16,2!", v.depth(0.6));
    }
    wash(cr, shore - 26 * u, shore + 20 * u, {fade(m.mist, 0), fade(m.mist, 0.6), fade(m.mist, 0)});  // mist over the far shore
    cairo_rectangle(cr, 0, shore - 26 * u, v.w, 46 * u), cairo_fill(cr);
}

void drawField(cairo_t* cr, View& v, double bottom)
{
    const Mood& m = v.mood;
    const double top = v.horizon, u = v.unit;
    Scope field(cr);
    cairo_move_to(cr, -20, bottom + 20);
    for (double x = -20; x <= v.w + 30; x += 20) cairo_line_to(cr, x, top + 5 * std::sin(x * 0.012 + 1) * u);
    cairo_line_to(cr, v.w + 30, bottom + 20), cairo_close_path(cr);
    sheet(cr, top, bottom, mix(m.ground, m.mist, 0.25), dim(m.ground, 0.34));
    for (int i = 0; i < 26; ++i) {
        const double y = top + (bottom - top) * std::pow(v.rnd(0.05, 1), 1.4), s = 0.4 + (y - top) / (bottom - top);
        roundRect(cr, v.rnd(-60, v.w), y, 150 * s * u, 5 * s * u, 2.5 * s * u), flat(cr, fade(i % 2 ? ink : m.mist, 0.13));
    }
    Scope pool(cr, v.w / 2, top + (bottom - top) * 0.45);  // light where the figures are
    cairo_scale(cr, 1, (bottom - top) / v.w);
    glow(cr, 0, 0, v.w * 0.52, fade(m.mist, 0.5));
}

void drawLandscape(cairo_t* cr, const Recipe& scene, double w, double h)
{
    View v = viewOf(scene, w, h, h * (1 - scene.number("ground", 0.36)));
    const Mood& m = v.mood;
    const std::string& place = scene.kind;
    const double ground = v.horizon, u = v.unit;
    Scope scope(cr);
    cairo_rectangle(cr, 0, 0, w, h);
    cairo_clip(cr);
    drawSky(cr, v);
    drawRanges(cr, v, 3, place == "pass" || place == "palace" ? 84 * u : place == "marsh" ? 74 * u : 0);
    if (place != "forest") tower(cr, w * 0.8, ground - 40 * u, 0.72 * u, 3, v.depth(0.62), m.lights);
    if (place == "pass" || place == "palace") wall(cr, w, ground - 70 * u, 90 * u, v.depth(0.5));
    if (place == "palace")
        for (double x : {0.18, 0.82}) tower(cr, w * x, ground - 66 * u, 1.05 * u, 2, mix(m.near, color("maroon"), 0.4), m.lights);
    if (place == "village")
        for (auto [x, size] : {std::pair{0.08, 0.95}, {0.24, 0.72}, {0.78, 0.72}, {0.93, 0.95}})
            tower(cr, w * x, ground + 4, size * u, 1, v.depth(0.78), m.lights);
    if (place == "marsh") drawWater(cr, v, ground + 18 * u);
    const Color leaves = mix(v.depth(0.78), color("pine"), 0.3);
    if (place == "forest" || place == "pass") pine(cr, w * 0.12, ground + 8, 1.2 * u, leaves), pine(cr, w * 0.9, ground + 8, 1.2 * u, leaves);
    pine(cr, w * 0.03, ground + 8, 1.75 * u, leaves), pine(cr, w * 0.98, ground + 8, 1.75 * u, leaves);
    drawField(cr, v, h);
    if (place == "marsh")
        for (auto [x, size] : {std::pair{0.02, 1.2}, {0.14, 0.75}, {0.88, 0.75}, {0.99, 1.2}})
            reeds(cr, v.rnd, w * x, ground + 12 * u, size * u, mix(v.depth(0.78), color("moss"), 0.3));
    grain(cr, 0, 0, w, h, 0.5);
}

}  // namespace art
