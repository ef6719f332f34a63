#include <cmath>

#include "art/country.h"

namespace art {
namespace {

/// All outlines turn the same way: where two overlap, both are water.
void addOutline(cairo_t* cr, std::vector<Point> points)
{
    double area = 0;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const Point &a = points[i], &b = points[(i + 1) % points.size()];
        area += a.x * b.y - b.x * a.y;
    }
    if (area < 0) std::ranges::reverse(points);
    spline(cr, points);
}

/// A line that grows wider from its first point to its last, as a closed outline.
void ribbon(cairo_t* cr, const Waters::River& river)
{
    const std::vector<Point>& way = river.way;
    std::vector<Point> left, right;
    constexpr int steps = 6;
    const std::size_t last = (way.size() - 1) * steps;
    const auto at = [&](std::size_t i) {  // on a smooth line through the points
        const std::size_t k = std::min(i / steps, way.size() - 2);
        const double t = double(i - k * steps) / steps;
        const Point &a = way[k ? k - 1 : 0], &b = way[k], &c = way[k + 1], &d = way[std::min(k + 2, way.size() - 1)];
        const auto mid = [t](double p, double q, double r, double s) {
            return 0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t * t + (3 * q - p - 3 * r + s) * t * t * t);
        };
        return Point{mid(a.x, b.x, c.x, d.x), mid(a.y, b.y, c.y, d.y), false};
    };
    for (std::size_t i = 0; i <= last; ++i) {
        const Point here = at(i), before = at(i ? i - 1 : 0), after = at(std::min(i + 1, last));
        const double t = double(i) / double(last), length = std::max(1.0, std::hypot(after.x - before.x, after.y - before.y));
        const double half = (river.source + (river.mouth - river.source) * t) / 2 * (1 + 0.12 * std::sin(double(i) * 0.9));
        const double nx = (before.y - after.y) / length * half, ny = (after.x - before.x) / length * half;
        left.push_back({here.x + nx, here.y + ny, false}), right.push_back({here.x - nx, here.y - ny, false});
    }
    left.insert(left.end(), right.rbegin(), right.rend());
    addOutline(cr, std::move(left));
}

void ripples(Country& c, double x, double y, double size)
{
    Scope place(c.cr, x, y, size);
    for (const auto& [dx, dy, half] : {std::tuple{0.0, 0.0, 22.0}, {16, 5, 15}, {-9, 9.5, 11}}) {
        cairo_move_to(c.cr, dx - half, dy), cairo_curve_to(c.cr, dx - half * 0.4, dy - 2.4, dx - half * 0.1, dy - 2.4, dx, dy + 0.4);
        cairo_curve_to(c.cr, dx + half * 0.1, dy - 2.4, dx + half * 0.5, dy - 2.4, dx + half, dy);
    }
    outline(c.cr, fade(c.shone(c.land.far, 0.7), 0.62), 1.3);
}

}  // namespace

void Waters::trace(cairo_t* cr) const
{
    for (const River& river : rivers_) ribbon(cr, river);
    for (const std::vector<Point>& shore : lakes_) addOutline(cr, shore);
}

bool Waters::holds(cairo_t* cr, double x, double y) const
{
    cairo_save(cr), cairo_new_path(cr), trace(cr);
    const bool inside = cairo_in_fill(cr, x, y);
    cairo_new_path(cr), cairo_restore(cr);
    return inside;
}

void Waters::paint(Country& c) const
{
    cairo_t* cr = c.cr;
    const Color sand = c.shone(c.land.ground, 0.5), bank = dim(mix(c.land.ground, c.land.hill, 0.4), 0.42);
    for (double width = 32; width > 6; width -= 5) trace(cr), outline(cr, fade(sand, 0.17), width);
    {
        Scope far(cr, 0, -4);  // the far bank shows its earth
        trace(cr), wash(cr, c.h * 0.26, c.h * 0.56, {mix(bank, c.land.ground, 0.66), bank}), cairo_fill(cr);
    }
    Scope inside(cr);
    trace(cr), cairo_clip(cr);
    wash(cr, c.h * 0.2, c.h, {c.land.far, c.land.near}), cairo_paint(cr);
    const auto below = [&](double down, Color light) {  // all that lies higher than the shore moved down
        cairo_push_group(cr);
        set(cr, light), cairo_paint(cr);
        cairo_set_operator(cr, CAIRO_OPERATOR_DEST_OUT);
        {
            Scope lower(cr, 0, down);
            trace(cr), flat(cr, ink);
        }
        cairo_pop_group_to_source(cr), cairo_paint(cr);
    };
    below(9, fade(c.shone(c.land.far, 0.75), 0.5)), below(6, fade(dim(c.land.near, 0.45), 0.75));
    for (int i = 0; i < int(c.w * c.h / 5200); ++i) {
        const double x = c.rnd(0, c.w), y = c.rnd(c.h * 0.25, c.h), size = c.size(y) * c.rnd(0.7, 1.1);
        if (i % 3 && std::sin(x * 0.011 + y * 0.02) < 0.1) continue;  // they lie together
        if (holds(cr, x - 34 * size, y) && holds(cr, x + 34 * size, y + 12 * size) && holds(cr, x, y - 9)) ripples(c, x, y, size);
    }
}

void Waters::paintSwell(Country& c, double x, double y, double width) const
{
    Scope inside(c.cr);
    trace(c.cr), cairo_clip(c.cr);
    constexpr double step = 26;
    int row = 0;
    for (double dy = -width * 0.3; dy < width * 0.3; dy += step * 0.34, ++row)
        for (double dx = -width / 2 + (row % 2) * step / 2; dx < width / 2; dx += step) {
            const double out = std::hypot(dx / width * 2, dy / width * 3.3);
            if (out > 1) continue;
            for (double r = step * 0.5; r > 3; r -= step * 0.16)
                cairo_new_sub_path(c.cr), cairo_arc(c.cr, x + dx, y + dy, r, M_PI * 1.08, M_PI * 1.92);
            outline(c.cr, fade(c.shone(c.land.far, 0.6), 0.7 * (1 - out * out)), 1.4);
        }
}

void paintReeds(Country& c, double x, double y, double size)
{
    const Color leaf = c.seen(mix(c.land.leaf, c.land.wood, 0.3), y);
    for (int i = 0; i < 9; ++i) {
        const double dx = c.rnd(-22, 22), lean = c.rnd(-13, 13), high = c.rnd(0.7, 1.15);
        Scope stalk(c.cr, x + dx * size, y, size * high, lean);
        fill(c.cr, "-1.4,0! -1,-18 2,-36! 2,-16 1.4,0!", i % 2 ? leaf : c.shone(leaf, 0.2));
        if (i % 3 == 0) fill(c.cr, "-0.8,-32 -2.4,-37 0,-45! 2.6,-37 1.4,-32", c.seen(hex(0x8a4a2e), y));
    }
}

void paintBoat(Country& c, double x, double y, double size)
{
    const Color hull = c.seen(hex(0x6d3f33), y), sail = c.seen(hex(0xe6c384), y);
    Scope place(c.cr, x, y, size);
    {
        Scope below(c.cr, 0, 4);
        cairo_scale(c.cr, 1, 0.18), glow(c.cr, 0, 0, 36, fade(dim(c.land.near, 0.6), 0.7));
    }
    fill(c.cr, "-27,-6! -14,-2 12,-2 29,-8! 20,4 -17,4!", hull), stroke(c.cr, "-27,-6! -14,-2 12,-2 29,-8!", fade(c.shone(hull, 0.6), 0.8), 1.4);
    fill(c.cr, "-2,-2! -1.4,-47! 0.6,-47! 1,-2!", hull);
    fill(c.cr, "1,-46! 19,-42 22,-24 20,-9! 1,-8!", sail);
    for (const char* batten : {"1,-37 20,-34", "1,-27 22,-25", "1,-18 21,-17"}) stroke(c.cr, batten, fade(hull, 0.5), 1.2);
}

void paintIsle(Country& c, double x, double y, double width)
{
    Scope place(c.cr, x, y);
    const double half = width / 2;
    const auto shore = [&](double more) {
        spline(c.cr,
            {{-half - more, 0, false}, {-half * 0.5, -9 - more, false}, {half * 0.4, -10 - more, false}, {half + more, 1, false},
                {half * 0.4, 8 + more, false}, {-half * 0.5, 8 + more, false}});
    };
    shore(5), flat(c.cr, fade(c.shone(c.land.far, 0.7), 0.4)), shore(0), flat(c.cr, c.seen(c.shone(c.land.ground, 0.25), y));
    shore(0), cairo_clip(c.cr);
    cairo_translate(c.cr, 0, -5), shore(0), flat(c.cr, c.seen(c.shone(c.land.ground, 0.5), y));
}

}  // namespace art
