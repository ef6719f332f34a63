#include <algorithm>
#include <cmath>

#include "art/scenery.h"

namespace art {
namespace {

/// A mountain as planes of folded paper: two flanks, and the edge between them that runs down from its summit.
struct Crag {
    std::vector<Point> left, right, spine;  // from the summit down to the base
};

Crag cragOf(Random& rnd, const Peak& peak, double base)
{
    constexpr int steps = 6;
    Crag crag;
    const Point summit{peak.x, base - peak.h, true};
    crag.left = crag.right = crag.spine = {summit};
    const double leaning = rnd(-0.1, 0.16) * peak.w;
    for (int i = 1; i <= steps; ++i) {
        const double t = double(i) / steps, wide = peak.w * (0.52 * t + 0.66 * t * t);
        const auto flank = [&](double side) {
            const double out = wide * (i % 2 ? rnd(0.8, 0.95) : rnd(1.0, 1.16)),
                         down = i == steps ? 1 : t + rnd(-0.05, 0.05);  // steep, then a shoulder
            return Point{summit.x + side * out, summit.y + peak.h * down, true};
        };
        crag.left.push_back(flank(-1)), crag.right.push_back(flank(1));
        const double bend = (i % 2 ? 0.2 : -0.06) * wide + leaning * t, down = i == steps ? 1 : t + rnd(-0.04, 0.04);
        crag.spine.push_back({summit.x + bend, summit.y + peak.h * down, true});
    }
    return crag;
}

void polygon(cairo_t* cr, std::initializer_list<Point> corners)
{
    cairo_new_path(cr);
    for (const Point& corner : corners) cairo_line_to(cr, corner.x, corner.y);
    cairo_close_path(cr);
}

void outlineOf(cairo_t* cr, const Crag& crag, double bottom)
{
    cairo_new_path(cr);
    cairo_move_to(cr, crag.left.back().x, bottom);
    for (auto p = crag.left.rbegin(); p != crag.left.rend(); ++p) cairo_line_to(cr, p->x, p->y);
    for (const Point& p : crag.right) cairo_line_to(cr, p.x, p.y);
    cairo_line_to(cr, crag.right.back().x, bottom), cairo_close_path(cr);
}

/// The planes are strong at the summit and gone at the foot, where the mist is.
void drawPlanes(cairo_t* cr, const Crag& crag, double base, Color light, Color shade)
{
    const double top = crag.spine.front().y;
    const auto plane = [&](std::initializer_list<Point> corners, Color c, double strength) {
        polygon(cr, corners), wash(cr, top, base, {fade(c, strength), fade(c, strength * 0.55), fade(c, 0)}), cairo_fill(cr);
    };
    for (std::size_t i = 0; i + 1 < crag.spine.size(); ++i) {
        const Point &from = crag.spine[i], &to = crag.spine[i + 1];
        plane({from, crag.right[i], crag.right[i + 1], to}, shade, 0.3);
        plane({from, crag.right[i + 1], to}, shade, i % 2 ? 0.22 : 0.1);
        plane({from, crag.left[i + 1], to}, i % 2 ? shade : light, i % 2 ? 0.1 : 0.2);
    }
}

/// Snow lies from the summit down to a ragged edge.
void drawSnow(cairo_t* cr, const Crag& crag)
{
    const auto& [left, right, spine] = crag;
    const auto between = [](const Point& a, const Point& b, double t) { return Point{a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, true}; };
    polygon(cr,
        {left[0], left[1], left[2], between(left[1], spine[2], 0.5), between(left[2], spine[3], 0.7), spine[2], between(spine[2], right[3], 0.5),
            between(spine[1], right[2], 0.6), right[2], right[1]});
    flat(cr, fade(hex(0xfcfaf4), 0.85));
    polygon(cr, {spine[0], spine[1], spine[2], between(spine[2], right[3], 0.5), between(spine[1], right[2], 0.6), right[2], right[1]});
    flat(cr, fade(hex(0x8fa0b4), 0.4));
}

}  // namespace

void drawRange(cairo_t* cr, Random& rnd, Ridge ridge)
{
    std::ranges::sort(ridge.peaks, std::greater(), &Peak::h);  // low ones stand before high ones
    const double top = ridge.base - (ridge.peaks.empty() ? 0 : ridge.peaks.front().h);
    const Color c = fade(ridge.top, 1), foot = fade(ridge.foot, 1);
    cairo_push_group(cr);
    for (const Peak& peak : ridge.peaks) {
        const Crag crag = cragOf(rnd, peak, ridge.base);
        const double summit = ridge.base - peak.h;
        Scope mountain(cr);
        outlineOf(cr, crag, ridge.bottom);
        for (double width : {9.0, 4.0}) {  // a soft shade on the sheet behind
            wash(cr, summit, ridge.base, {fade(ink, 0.07), fade(ink, 0.04), fade(ink, 0)});
            cairo_set_line_width(cr, width), cairo_stroke_preserve(cr);
        }
        wash(cr, top, ridge.bottom, {c, mix(c, foot, 0.4), foot}), cairo_fill_preserve(cr), cairo_clip(cr);
        drawPlanes(cr, crag, ridge.base, lit(c, 0.7), dim(c, 0.6));
        if (ridge.snow) drawSnow(cr, crag);
        cairo_new_path(cr);
        for (const Point& p : crag.left) cairo_line_to(cr, p.x, p.y);
        wash(cr, summit, ridge.base, {fade(lit(c, 0.6), 0.8), fade(lit(c, 0.6), 0)}), cairo_set_line_width(cr, 3), cairo_stroke(cr);
    }
    cairo_pop_group_to_source(cr);
    cairo_pattern_t* strength = cairo_pattern_create_linear(0, top, 0, ridge.bottom);
    cairo_pattern_add_color_stop_rgba(strength, 0, 0, 0, 0, ridge.top.a), cairo_pattern_add_color_stop_rgba(strength, 1, 0, 0, 0, ridge.foot.a);
    cairo_mask(cr, strength), cairo_pattern_destroy(strength);
}

void mountains(cairo_t* cr, Random& rnd, double w, double base, double height, double bottom, Color c, Color foot)
{
    Ridge ridge{.base = base, .bottom = bottom, .top = c, .foot = foot};
    for (double x = rnd(-80, 40); x < w + 80; x += height * rnd(0.45, 1.1)) {
        const double high = height * rnd(0.4, 1), wide = height * rnd(0.6, 1);
        ridge.peaks.push_back({x, high, wide});
    }
    drawRange(cr, rnd, ridge);
}

}  // namespace art
