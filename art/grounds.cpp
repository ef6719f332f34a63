// Battle grounds: a far layer, sometimes a second one, the ground that the figures stand on, and what passes before them.
#include <cmath>
#include <functional>

#include "art/landscape.h"
#include "art/places.h"

namespace art {
namespace {

constexpr Color snow = hex(0xfcfaf4);

/// The edges of a picture hold the scenery, its middle belongs to the fight.
void bothSides(double w, std::initializer_list<std::pair<double, double>> places, const std::function<void(double x, double size)>& draw)
{
    for (const auto& [x, size] : places) draw(w * x, size), draw(w * (1 - x), size * 0.94);
}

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

/// The heroes' stronghold on its island, all windows lit, and their light on the water.
void drawFort(cairo_t* cr, View& v)
{
    const Mood& m = v.mood;
    const Color near = v.depth(0.82), far = v.depth(0.62);
    Scope s(cr, v.w * 0.73, v.horizon - 26 * v.unit, v.unit);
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

}  // namespace

void drawStars(cairo_t* cr, const Recipe& scene, double w, double h)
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

void drawFar(cairo_t* cr, const Recipe& scene, double w, double h)
{
    View v = viewOf(scene, w, h, h * scene.number("horizon", 0.44));
    const Mood& m = v.mood;
    const std::string& place = scene.kind;
    if (place == "void") {
        drawStars(cr, "stars color=night seed=5", w, h);
        glow(cr, w * 0.5, h * 0.25, 230, fade(m.disc, 0.5)), disc(cr, w * 0.5, h * 0.25, 84), flat(cr, m.disc);
        for (double dx : {-190.0, 30.0}) cloud(cr, w * 0.5 + dx, h * 0.25 + 50 + dx * 0.1, 1.2, fade(m.mist, 0.55));
        return;
    }
    drawSky(cr, v);
    drawRanges(cr, v, place == "market" ? 1 : 3);
    if (place == "market") {
        cairo_rectangle(cr, 0, h * 0.49 - 112, w, 130), flat(cr, mix(v.depth(0.75), color("maroon"), 0.25));  // the lane behind the houses
        for (int i = 0; i < 6; ++i) {
            house(cr, w * (0.04 + i * 0.185), h * 0.49, 0.95, 190 + i % 3 * 20, hex(i % 2 ? 0x6b2f26 : 0x8a3f2a),
                mix(color("night"), color("teal"), 0.35), m.lights, "");  // signs would hang behind the fighters' heads
        }
    }
    if (place == "market") {  // heads stand before these houses
        wash(cr, h * 0.49 - 200, h * 0.49 + 6, {fade(m.mist, 0.2), fade(m.mist, 0.5), fade(m.mist, 0.62)});
        cairo_rectangle(cr, 0, h * 0.49 - 200, w, 206), cairo_fill(cr);
    }
    if (place == "camp")
        for (const auto& [x, size] : {std::pair{0.08, 0.9}, {0.2, 0.7}, {0.33, 0.55}, {0.64, 0.55}, {0.78, 0.72}, {0.92, 0.95}})
            tent(cr, w * x, v.horizon + 14, size, mix(v.depth(0.55), color("paper"), 0.35));
    if (place == "ridge") {
        bothSides(w, {{0.34, 1.1}, {0.24, 1.5}, {0.12, 1.9}},
            [&](double x, double size) { pine(cr, x, v.horizon + 20, size, mix(v.depth(0.5), color("pine"), 0.45)); });
        bothSides(w, {{0.2, 1.3}, {0.05, 1.9}}, [&](double x, double size) { rock(cr, x, v.horizon + 26, size, v.depth(0.6)); });
    }
    if (place == "lake") {
        drawWater(cr, v, h);
        if (scene.number("fort", 0) > 0) drawFort(cr, v);
    } else {
        cairo_rectangle(cr, 0, v.horizon + 6, w, h), flat(cr, mix(m.ground, m.mist, 0.3));  // hidden by the ground
    }
    grain(cr, 0, 0, w, h, 0.5);
}

void drawGround(cairo_t* cr, const Recipe& scene, double w, double h)
{
    const std::string& place = scene.kind;
    View v = viewOf(scene, w, h * 1.6, h * (place == "cloud" ? 0.14 : 0.07));
    const Mood& m = v.mood;
    if (place == "pier") {  // planks over the water, their ends uneven
        for (int i = 0; i < 15; ++i) {
            const double y = v.horizon + std::pow(i / 15.0, 1.25) * (h - v.horizon),
                         next = v.horizon + std::pow((i + 1) / 15.0, 1.25) * (h - v.horizon);
            const double left = v.rnd(-30, 10), right = w + v.rnd(-10, 30);
            const Color plank = mix(hex(0xb07a4c), m.ground, 0.25);
            cairo_rectangle(cr, left, y, right - left, next - y + 0.5);
            wash(cr, y, next, {lit(plank, 0.18), dim(plank, 0.1 + i * 0.015)}), cairo_fill(cr);
            for (int k = 0; k < 7 && next - y > 16; ++k) {
                const double x = v.rnd(0, w), length = v.rnd(40, 150);
                roundRect(cr, x, y + (next - y) * 0.5, length, 2, 1), flat(cr, fade(ink, 0.14));
            }
            cairo_rectangle(cr, left, next - 3, right - left, 3), flat(cr, fade(ink, 0.3));
        }
        bothSides(w, {{0.03, 1.0}, {0.2, 0.8}}, [&](double x, double size) {
            Scope post(cr, x, v.horizon + 34, size);
            fill(cr, "-11,8! -11,-52! 0,-57 11,-52! 11,8!", hex(0x6b4630)), fill(cr, "-13,-34! 13,-34! 13,-26! -13,-26!", color("ochre"));
        });
        return;
    }
    drawField(cr, v, h);
    if (place == "cloud") {  // starlight instead of earth
        cairo_set_operator(cr, CAIRO_OPERATOR_ATOP);
        wash(cr, 0, h, {fade(hex(0x8f86c4), 0.75), fade(hex(0x3a3a78), 0.8)}), cairo_paint(cr);
        cairo_set_operator(cr, CAIRO_OPERATOR_OVER);
        Scope pool(cr, w / 2, h * 0.5);
        cairo_scale(cr, 1, 0.3), glow(cr, 0, 0, w * 0.45, fade(lamp, 0.35));
    }
    if (place == "paved")
        for (int row = 0; row < 8; ++row) {
            const double y = v.horizon + 16 + std::pow(row / 8.0, 1.3) * (h - v.horizon), high = 16 + row * 6, step = 90 + row * 18;
            for (double x = -row % 2 * step / 2; x < w; x += step) roundRect(cr, x + 3, y, step - 6, high, 5), outline(cr, fade(ink, 0.14), 2);
        }
    if (place == "cloud")
        for (int i = 0; i < 9; ++i) {
            const double size = v.rnd(1.2, 1.9), dy = v.rnd(-8, 16);
            cloud(cr, w * i / 8, v.horizon + dy, size, mix(m.mist, color("violet"), 0.2 + i % 3 * 0.1));
        }
    if (place == "grass" || place == "ridge")
        for (int i = 0; i < 46; ++i) {
            const double x = v.rnd(0, w), y = v.horizon + std::pow(v.rnd(0, 1), 2) * h * 0.8;
            tuft(cr, v.rnd, x, y, 0.22 + (y - v.horizon) / h * 0.3, mix(m.ground, color("pine"), 0.25));
        }
    if (place == "snow")
        for (int i = 0; i < 16; ++i) {
            const double x = v.rnd(0, w), y = v.rnd(v.horizon + 20, h);
            Scope drift(cr, x, y, 0.5 + y / h);
            fill(cr, "-70,4! -30,-8 10,-5 66,4! 0,8", fade(snow, 0.6));
        }
}

void drawNear(cairo_t* cr, const Recipe& scene, double w, double h)
{
    View v = viewOf(scene, w, std::max(h, 640.0), h);
    const std::string& place = scene.kind;
    const Color shade = v.depth(0.85), leaves = mix(shade, color("pine"), 0.35);
    if (place == "trees") {  // a second far layer: its foot is hidden by the ground
        bothSides(w, {{0.3, 1.0}, {0.2, 1.35}}, [&](double x, double size) { pine(cr, x, h * 0.48, size, mix(v.depth(0.6), color("pine"), 0.5)); });
        bothSides(w, {{0.1, 1.7}, {0.01, 2.0}}, [&](double x, double size) { blossomTree(cr, x, h * 0.49, size, hex(0xeda3a0)); });
    }
    if (place == "farreeds")
        for (double x = 0; x <= 1.01; x += 0.065)
            reeds(cr, v.rnd, w * x, h * 0.5, (x < 0.25 || x > 0.75 ? 1.25 : 0.7), mix(v.depth(0.55), color("moss"), 0.4));
    if (place == "grass")
        for (int i = 0; i < 60; ++i) {
            const double x = v.rnd(0, w), edge = std::abs(x / w - 0.5) * 2;
            tuft(cr, v.rnd, x, h + 6, 0.6 + edge * 0.9, mix(leaves, color("moss"), v.rnd(0.2, 0.7)));
        }
    if (place == "reeds")
        bothSides(w, {{0.0, 1.2}, {0.06, 1.0}, {0.13, 0.8}, {0.2, 0.55}, {0.28, 0.4}},
            [&](double x, double size) { reeds(cr, v.rnd, x, h + 4, size, mix(leaves, color("moss"), 0.5)); });
    if (place == "baskets") {
        bothSides(w, {{0.04, 1.15}, {0.13, 0.85}, {0.21, 0.62}}, [&](double x, double size) {
            Scope s(cr, x, h + 8, size);
            fill(cr, "-40,0! -48,-52! 48,-52! 40,0!", mix(shade, color("ochre"), 0.45));
            for (int i = 0; i < 7; ++i)
                disc(cr, -38 + i * 12.6, -56 - i % 2 * 7, 11), flat(cr, mix(color(i % 3 ? "orange" : "cinnabar"), shade, 0.2));
            fill(cr, "-50,-56! 50,-56! 49,-46! -49,-46!", mix(shade, color("gold"), 0.4));
        });
    }
    if (place == "flags")
        bothSides(w, {{0.03, 1.1}, {0.12, 0.8}, {0.2, 0.5}}, [&](double x, double size) {
            Scope s(cr, x, h + 8, size, x < w / 2 ? -14 : 18);
            fill(cr, "-3,0! -3,-122! 3,-122! 3,0!", dim(shade, 0.2));
            fill(cr, "3,-118! 52,-106! 40,-92! 60,-80! 34,-74! 44,-58! 3,-66!", mix(shade, color("cinnabar"), 0.55));
            fill(cr, "-30,4! -12,-12 14,-10 34,4!", snow);
        });
    if (place == "branches") {
        bothSides(w, {{0.02, 1.25}, {0.11, 0.95}, {0.2, 0.6}}, [&](double x, double size) {
            Scope s(cr, x, h + 6, size);
            if (x > w / 2) cairo_scale(cr, -1, 1);
            for (int i = 0; i < 5; ++i) {  // ferns
                Scope frond(cr, 0, 0, 1, -40 + i * 24);
                stroke(cr, "0,0 4,-50 14,-96", dim(leaves, 0.25), 3);
                for (int k = 1; k < 9; ++k) {
                    Scope leafs(cr, k * k * 0.17, -k * 11, 1 - k * 0.07);
                    fill(cr, "0,0! -14,-10 -26,-6! -14,2", leaves), fill(cr, "0,0! 14,-12 26,-10! 14,0", lit(leaves, 0.08));
                }
            }
        });
    }
    if (place == "haze")
        for (int i = 0; i < 420; ++i) {
            const double x = v.rnd(0, w), y = v.rnd(0, h), size = 1 + std::pow(v.rnd(0, 1), 3) * 5, strength = v.rnd(0.25, 0.8);
            size > 3.4 ? glow(cr, x, y, size * 2, fade(snow, strength)) : (disc(cr, x, y, size), flat(cr, fade(snow, strength)));
        }
    if (place == "shore") {  // the login screen's foreground
        wash(cr, h * 0.86, h, {fade(shade, 0), fade(shade, 0.85)});
        cairo_rectangle(cr, 0, h * 0.86, w, h * 0.14), cairo_fill(cr);
        bothSides(w, {{0.02, 2.3}, {0.12, 1.4}}, [&](double x, double size) { rock(cr, x, h + 8, size, shade); });
        bothSides(w, {{0.0, 2.1}, {0.07, 1.7}, {0.15, 1.3}, {0.22, 0.9}},
            [&](double x, double size) { reeds(cr, v.rnd, x, h + 4, size, mix(shade, color("moss"), 0.35)); });
    }
}

}  // namespace art
