#include "art/heavens.h"

#include <array>
#include <cmath>
#include <map>

#include "art/figure.h"
#include "art/label.h"

namespace art {
namespace {

constexpr Color brass = hex(0xd9ac5c), frost = hex(0xcfe4ff), sky = hex(0x7fb2ff);

void star(cairo_t* cr, double x, double y, double size, Color c)  // with four rays
{
    Scope place(cr, x, y, size);
    glow(cr, 0, 0, 1.6, fade(c, 0.5));
    fill(cr, "0,-1! .16,-.16! 1,0! .16,.16! 0,1! -.16,.16! -1,0! -.16,-.16!", lit(c, 0.5));
}

Point onRing(double radius, double degrees, double flat)
{
    const double a = degrees * M_PI / 180;
    return {radius * std::sin(a), -radius * std::cos(a) * flat, false};
}

/// What is solid in a picture, with a line around it and light inside.
void glass(cairo_t* cr, cairo_pattern_t* figure, double top, double bottom, double line)
{
    cairo_push_group(cr);
    set(cr, frost);
    for (int i = 0; i < 16; ++i) {
        Scope moved(cr, line * std::cos(i * M_PI / 8), line * std::sin(i * M_PI / 8));
        cairo_mask(cr, figure);
    }
    cairo_set_operator(cr, CAIRO_OPERATOR_DEST_OUT), cairo_mask(cr, figure), cairo_set_operator(cr, CAIRO_OPERATOR_OVER);
    cairo_pop_group_to_source(cr), cairo_paint(cr);
    wash(cr, top, bottom, {fade(sky, 0.36), fade(sky, 0.12)}), cairo_mask(cr, figure);
    cairo_set_source(cr, figure), cairo_paint_with_alpha(cr, 0.14);
}

}  // namespace

void drawNight(cairo_t* cr, View& v, const Recipe&, double h)
{
    wash(cr, 0, h, {v.mood.high, v.mood.middle, mix(v.mood.middle, v.mood.low, 0.4), v.mood.low}), cairo_paint(cr);
    for (int i = 0; i < 70; ++i) {
        const double t = i / 70.0, dx = v.rnd(-70, 70), dy = v.rnd(-50, 50), size = v.rnd(50, 120);
        glow(cr, v.w * t + dx, h * (0.78 - 0.66 * t) + dy, size, fade(hex(0xa9c4ff), 0.07));
    }
    for (int i = 0; i < 260; ++i) {
        const double x = v.rnd(0, v.w), y = v.rnd(0, h * 0.86), size = std::pow(v.rnd(0, 1), 4) * 1.9 + 0.6, strength = v.rnd(0.35, 1);
        disc(cr, x, y, size), flat(cr, fade(lamp, strength));
        if (size > 2.1) glow(cr, x, y, size * 4, fade(lamp, 0.5));
    }
}

void drawChart(cairo_t* cr, View& v, const Recipe& layer, double)
{
    const double low = layer.number("flat", 1), bright = layer.number("bright", 0.75);
    for (const Point& p : layer.points("at")) {
        Scope place(cr, v.w * p.x, v.horizon + layer.number("y", 0), p.y);
        for (const auto& [radius, line] : {std::pair{286.0, 2.4}, {270.0, 1.2}, {206.0, 1.2}, {118.0, 1.2}}) {
            cairo_new_path(cr);
            for (int i = 0; i < 180; ++i) {
                const Point at = onRing(radius, i * 2, low);
                cairo_line_to(cr, at.x, at.y);
            }
            cairo_close_path(cr), outline(cr, fade(brass, bright), line);
        }
        for (int i = 0; i < 96; ++i) {
            const bool hour = i % 8 == 0;
            const Point from = onRing(hour ? 256 : 276, i * 3.75, low), to = onRing(286, i * 3.75, low);
            cairo_move_to(cr, from.x, from.y), cairo_line_to(cr, to.x, to.y), outline(cr, fade(brass, bright), hour ? 2.4 : 1.2);
        }
        constexpr std::array signs = {"子", "丑", "寅", "卯", "辰", "巳", "午", "未", "申", "酉", "戌", "亥"};
        for (std::size_t i = 0; i < signs.size(); ++i) {
            const Point at = onRing(231, 195 + double(i) * 30, low);
            label(cr, {kai, 24 / std::max(1.0, p.y), fade(brass, bright), fade(brass, bright), fade(ink, 0), 0, 0}, signs[i], at.x, at.y,
                Align::Center);
        }
    }
}

void drawConstellation(cairo_t* cr, const View& v, const Recipe& layer)
{
    const Pose pose = ownStance(layer);
    std::map<Part, Point> joints;
    for (const Placed& placed : placeParts(layer, pose)) joints[placed.part] = {placed.x, placed.y, false};
    for (const Point& p : layer.points("at")) {
        Scope place(cr, v.w * p.x, v.horizon + layer.number("y", 0), p.y);
        if (layer.text("faces", "right") == "left") cairo_scale(cr, -1, 1);
        cairo_push_group(cr);
        drawFigure(cr, layer, pose);
        cairo_pattern_t* figure = cairo_pop_group(cr);
        glass(cr, figure, -360, 0, 2 / p.y);
        cairo_pattern_destroy(figure);

        using enum Part;
        constexpr std::array<std::pair<Part, Part>, 11> bones = {
            {{Weapon, NearForearm}, {NearForearm, NearUpperArm}, {NearUpperArm, Head}, {Head, FarUpperArm}, {FarUpperArm, FarForearm},
                {NearUpperArm, NearThigh}, {FarUpperArm, FarThigh}, {NearThigh, FarThigh}, {NearThigh, NearShank}, {FarThigh, FarShank}}};
        for (const auto& [from, to] : bones) {
            if (!joints.contains(from) || !joints.contains(to)) continue;
            cairo_move_to(cr, joints[from].x, joints[from].y), cairo_line_to(cr, joints[to].x, joints[to].y);
            outline(cr, fade(frost, 0.45), 1.2 / p.y);
        }
        for (const auto& [part, at] : joints) star(cr, at.x, at.y, (part == Head ? 9 : 6) / p.y, frost);
    }
}

}  // namespace art
