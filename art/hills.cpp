#include <cmath>

#include "art/country.h"

namespace art {
namespace {

/// Colours from the summit to the foot, where the hill melts into the paper.
cairo_pattern_t* sinking(double top, Color high, Color middle, Color low)
{
    cairo_pattern_t* g = cairo_pattern_create_linear(0, top, 0, 0);
    const auto stop = [&](double at, Color c) { cairo_pattern_add_color_stop_rgba(g, at, c.r, c.g, c.b, c.a); };
    stop(0, high), stop(0.42, middle), stop(0.78, low), stop(1, fade(low, 0));
    return g;
}

void use(cairo_t* cr, cairo_pattern_t* pattern)
{
    cairo_set_source(cr, pattern);
    cairo_pattern_destroy(pattern);
}

/// The side away from the light begins at the summit and comes down in a few scallops.
void shadeSide(cairo_t* cr, Random& rnd, const Point& summit, Color shade)
{
    std::vector<Point> edge{{summit.x - 3, summit.y - 2, true}};
    double x = summit.x;
    for (double y = summit.y + 10; y < 0;) {
        const double deep = rnd(22, 40), out = rnd(9, 17);
        edge.push_back({x + out, y + deep * 0.42, false}), edge.push_back({x + 1, y + deep, true});
        x += rnd(-3, 7), y += deep;
    }
    edge.push_back({130, 10, true}), edge.push_back({130, summit.y - 4, true});
    spline(cr, edge);
    use(cr, sinking(summit.y, fade(shade, 0.36), fade(shade, 0.2), fade(shade, 0.05)));
    cairo_fill(cr);
}

void peak(Country& c, const std::string& shape, double x, double foot, double size, double high, bool turned)
{
    cairo_t* cr = c.cr;
    Scope place(cr, x, foot, size);
    cairo_scale(cr, turned ? -1 : 1, high);
    const std::vector<Point>& points = shapePoints(shape);
    const Point summit = *std::ranges::min_element(points, {}, &Point::y);
    const Color crest = c.seen(c.land.crest, foot), hill = c.seen(c.land.hill, foot), low = mix(hill, c.land.ground, 0.5), deep = dim(crest, 0.6);
    const double fine = 1 / std::max(1.0, size);  // lines do not grow with a mountain
    for (double width : {15.0, 7.0}) {            // a soft shade on the sheet behind
        spline(cr, points, false), use(cr, sinking(summit.y, fade(deep, 0.09), fade(deep, 0.05), fade(deep, 0)));
        cairo_set_line_width(cr, width * fine), cairo_stroke(cr);
    }
    spline(cr, points), use(cr, sinking(summit.y, crest, mix(crest, hill, 0.66), low)), cairo_fill(cr);
    Scope inside(cr);
    spline(cr, points), cairo_clip(cr);
    if (turned) cairo_scale(cr, -1, 1);  // light comes from the left, however the outline is turned
    shadeSide(cr, c.rnd, {turned ? -summit.x : summit.x, summit.y, false}, deep);
    for (int fold = 0; fold < 3; ++fold) {
        const double at = c.rnd(-46, 6), top = summit.y * c.rnd(0.45, 0.74), length = c.rnd(20, 42), bend = c.rnd(-8, 4);
        cairo_move_to(cr, at, top), cairo_curve_to(cr, at + bend, top + length * 0.4, at + bend, top + length * 0.7, at - 9, top + length);
        outline(cr, fade(deep, 0.26), 2);
    }
    if (turned) cairo_scale(cr, -1, 1);
    spline(cr, points, false), use(cr, sinking(summit.y, c.shone(crest, 0.62), fade(c.shone(hill, 0.6), 0.8), fade(c.shone(low, 0.5), 0)));
    cairo_set_line_width(cr, 3.6 * fine), cairo_stroke(cr);
}

/// Old pines stand on the shoulders of near peaks.
void growth(Country& c, double x, double foot, double size, double high)
{
    const Color dark = c.seen(mix(c.land.wood, c.land.crest, 0.35), foot);
    for (int clump = 0; clump < 3; ++clump) {
        const double cx = x + c.rnd(-40, 30) * size, cy = foot - c.rnd(16, 58) * size * high;
        for (int i = 0; i < 5; ++i) {
            const double dx = c.rnd(-11, 11), dy = c.rnd(-3, 3), r = c.rnd(2.2, 4.2) * size;
            Scope dot(c.cr, cx + dx * size, cy + dy * size);
            cairo_scale(c.cr, 1.35, 1), disc(c.cr, 0, 0, r), flat(c.cr, fade(dark, 0.72));
        }
    }
}

}  // namespace

void paintRange(Country& c, const Range& range)
{
    struct Top {
        double x, foot, size;
        int outline;
        bool turned;
    };
    const int outlines = int(shapesUnder("peak").size());
    std::vector<Top> peaks;
    int last = 0;
    for (double x = range.from; x <= range.to; x += c.rnd(66, 100) * range.size) {
        const double end = std::min(x - range.from, range.to - x) / (170 * range.size), low = 0.55 + 0.45 * std::clamp(end, 0.0, 1.0);
        last = (last + int(c.rnd(1, outlines))) % outlines;
        const double foot = range.foot + range.wave * std::sin(x * 0.013 + range.foot) + c.rnd(-12, 6) * range.size;
        const double size = c.rnd(0.62, 1.15) * range.size * low;
        const bool turned = c.rnd(0, 1) < 0.5;
        peaks.push_back({x, foot, size, last, turned});
    }
    std::ranges::sort(peaks, {}, &Top::foot);
    for (const Top& p : peaks) {
        peak(c, "peak/" + std::to_string(p.outline + 1), p.x, p.foot, p.size, range.high, p.turned);
        if (range.size > 0.65 && range.pines) growth(c, p.x, p.foot, p.size, range.high);
    }
}

void paintSwells(Country& c, int count, double top, double bottom)
{
    const Color body = mix(c.land.ground, c.land.hill, 0.55), light = c.shone(c.land.ground, 0.6), shade = dim(c.land.hill, 0.45);
    const auto across = [](double from, double to, Color dye, std::initializer_list<std::pair<double, double>> strengths) {
        cairo_pattern_t* g = cairo_pattern_create_linear(from, 0, to, 0);
        for (const auto& [at, strength] : strengths) cairo_pattern_add_color_stop_rgba(g, at, dye.r, dye.g, dye.b, strength);
        return g;
    };
    for (int i = 0; i < count; ++i) {
        const double y = top + (bottom - top) * (i + c.rnd(0, 1)) / count, x = c.rnd(-60, c.w), near = c.near(y);
        const double half = c.rnd(90, 200) * (0.6 + near), high = c.rnd(17, 40) * (0.5 + near), lean = c.rnd(-0.25, 0.2) * half;
        Scope place(c.cr, x, y);
        const auto back = [&] {
            cairo_move_to(c.cr, -half, 0);
            cairo_curve_to(c.cr, -half * 0.6, -high * 0.2, lean - half * 0.4, -high, lean, -high);
            cairo_curve_to(c.cr, lean + half * 0.4, -high, half * 0.6, -high * 0.2, half, 0);
        };
        cairo_pattern_t* down = cairo_pattern_create_linear(0, -high, 0, 0);  // melts into the paper
        cairo_pattern_add_color_stop_rgba(down, 0, 0, 0, 0, 1), cairo_pattern_add_color_stop_rgba(down, 1, 0, 0, 0, 0);
        {
            Scope inside(c.cr);
            back(), cairo_close_path(c.cr), cairo_clip(c.cr);
            use(c.cr, across(-half, half, body, {{0, 0}, {0.4, 0.75}, {0.7, 0.6}, {1, 0}})), cairo_mask(c.cr, down);
            cairo_move_to(c.cr, lean, -high - 1), cairo_curve_to(c.cr, lean + 4, -high * 0.7, lean + half * 0.16, -high * 0.5, lean + half * 0.1, 0);
            cairo_line_to(c.cr, half, 0), cairo_line_to(c.cr, half, -high - 1), cairo_close_path(c.cr), cairo_clip(c.cr);
            use(c.cr, across(lean, half, shade, {{0, 0.24}, {0.75, 0}})), cairo_mask(c.cr, down);
        }
        cairo_pattern_destroy(down);
        back(), use(c.cr, across(-half, half, light, {{0, 0}, {0.4, 0.9}, {0.62, 0.7}, {1, 0}})), cairo_set_line_width(c.cr, 1.7), cairo_stroke(c.cr);
    }
}

void paintMist(Country& c, double x, double y, double width)
{
    const Color mist = c.shone(mix(c.land.ground, c.land.low, 0.4), 0.5);
    for (int i = 0; i < 3; ++i) {
        const double dx = c.rnd(-0.25, 0.25) * width, dy = c.rnd(-9, 9), wide = c.rnd(0.35, 0.6) * width;
        Scope place(c.cr, x + dx, y + dy);
        cairo_scale(c.cr, 1, 26 / wide), glow(c.cr, 0, 0, wide, fade(mist, 0.85));
    }
}

}  // namespace art
