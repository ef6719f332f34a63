#include "art/arena.h"

#include <algorithm>
#include <cmath>

namespace art {
namespace {

constexpr double discHeight = 172, discSize = 40;  // over the heads of the fighters, under the counters

/// Where the rows and the lines of a floor are: rows shrink towards the horizon, lines run to a point above it.
struct Perspective {
    double middle, top, bottom;

    double high() const { return bottom - top; }
    double row(double share) const { return top + high() * std::pow(share, 1.7); }
    /// At the height y, of a line that reaches the lower edge so far from the middle.
    double across(double atFront, double y) const { return middle + atFront * near(y); }
    double near(double y) const { return (y - top + high() / 4) / (high() * 1.25); }
};

/// Boards and slabs: rows of them, each a little lighter or darker, with dark joints and a light upper edge.
void drawSlabs(cairo_t* cr, View& v, const Perspective& p, Color c, double wide, int rows, double differ)
{
    constexpr double joint = 3.4;
    for (int row = 0; row < rows; ++row) {
        const double y = p.row(double(row) / rows), next = p.row(double(row + 1) / rows);
        const int reach = int(v.w / wide / 0.4) + 2;
        for (int i = -reach; i <= reach; ++i) {
            const double left = (i - row % 2 * 0.5) * wide, tone = v.rnd(-differ, differ);
            if (p.across(left + wide, y) < 0 || p.across(left, y) > v.w) continue;
            cairo_new_path(cr);
            cairo_move_to(cr, p.across(left, y), y), cairo_line_to(cr, p.across(left + wide, y), y);
            cairo_line_to(cr, p.across(left + wide, next), next), cairo_line_to(cr, p.across(left, next), next), cairo_close_path(cr);
            flat(cr, tone > 0 ? fade(lamp, tone) : fade(ink, -tone));
            cairo_move_to(cr, p.across(left, y), y), cairo_line_to(cr, p.across(left, next), next);
            outline(cr, fade(dim(c, 0.6), 0.5), joint * p.near(next));
        }
        const double line = joint * p.near(y);
        cairo_rectangle(cr, 0, y - line / 2, v.w, line), flat(cr, fade(dim(c, 0.6), 0.5));
        cairo_rectangle(cr, 0, y + line / 2, v.w, line * 0.6), flat(cr, fade(lit(c, 0.6), 0.28));
    }
}

/// Folds of the land, lighter and darker in turn.
void drawFolds(cairo_t* cr, View& v, const Perspective& p, Color light, double strength)
{
    constexpr int folds = 9;
    for (int fold = 0; fold < folds; ++fold) {
        const double y = p.row((fold + 0.25) / folds), next = p.row((fold + 1.4) / folds), wave = 3 + 9 * p.near(y), shift = v.rnd(0, 6);
        const auto edge = [&](double x) { return y + wave * std::sin(x * 0.006 / p.near(y) + shift); };
        cairo_new_path(cr), cairo_move_to(cr, 0, next);
        for (double x = 0; x <= v.w + 10; x += 10) cairo_line_to(cr, x, edge(x));
        cairo_line_to(cr, v.w + 10, next), cairo_close_path(cr);
        const Color c = fold % 2 ? light : ink;
        wash(cr, y - wave, next, {fade(c, strength * (fold % 2 ? 1.5 : 1)), fade(c, 0)}), cairo_fill(cr);
    }
}

/// From the gap to the viewer, between the two sides.
void drawRoad(cairo_t* cr, const Perspective& p, Color c)
{
    const auto side = [&](double way, double y) { return p.across(way * (150 + 14 * std::sin(y * 0.045 + way)), y); };
    cairo_new_path(cr);
    for (double y = p.top; y <= p.bottom; y += 6) cairo_line_to(cr, side(-1, y), y);
    for (double y = p.bottom; y >= p.top; y -= 6) cairo_line_to(cr, side(1, y), y);
    cairo_close_path(cr);
    wash(cr, p.top, p.bottom, {fade(c, 0.5), fade(c, 0.26)}), cairo_fill(cr);
    for (int i = 0; i < 13; ++i) {
        const double y = p.row((i + 0.6) / 13), x = p.across(std::sin(i * 2.4) * 120, y);
        roundRect(cr, x, y, 14 * p.near(y), 4 * p.near(y), 2 * p.near(y)), flat(cr, fade(c, 0.5));
    }
}

/// Few where fighters stand.
void drawTufts(cairo_t* cr, View& v, const Perspective& p, Color c)
{
    for (int i = 0; i < 90; ++i) {
        const double x = v.rnd(0, v.w), y = p.row(v.rnd(0.08, 1)), away = std::abs(x - p.middle);
        if (away < 180 * p.near(y) || (away < 430 && i % 6)) continue;
        tuft(cr, v.rnd, x, y, 0.14 + 0.5 * p.near(y), mix(c, color("pine"), 0.32));
    }
}

void drawDrifts(cairo_t* cr, View& v, const Perspective& p)
{
    for (int i = 0; i < 26; ++i) {
        const double x = v.rnd(0, v.w), y = p.row(v.rnd(0.1, 1));
        if (std::abs(x - p.middle) < 200 * p.near(y)) continue;
        Scope drift(cr, x, y, 0.3 + 1.1 * p.near(y));
        fill(cr, "-70,4! -30,-8 10,-5 66,4! 0,8", fade(hex(0xfcfaf4), 0.5));
    }
}

/// Light where the fight is; from there on it grows darker towards the corners.
void drawPool(cairo_t* cr, const View& v, const Perspective& p, Color dark)
{
    {
        Scope pool(cr, p.middle, p.top + p.high() * 0.42);
        cairo_scale(cr, 1, p.high() / v.w);
        glow(cr, 0, 0, v.w * 0.42, fade(v.mood.mist, 0.42));
    }
    Scope around(cr, p.middle, p.top + p.high() * 0.2);
    cairo_scale(cr, 1, 1.15 * p.high() / v.w);
    cairo_pattern_t* corners = cairo_pattern_create_radial(0, 0, v.w * 0.2, 0, 0, v.w * 0.74);
    for (const auto& [at, strength] : {std::pair{0.0, 0.0}, {0.5, 0.24}, {1.0, 0.62}})
        cairo_pattern_add_color_stop_rgba(corners, at, dark.r, dark.g, dark.b, strength);
    cairo_set_source(cr, corners), cairo_pattern_destroy(corners);
    cairo_rectangle(cr, -v.w, -v.w * 0.18, 2 * v.w, 3 * v.w), cairo_fill(cr);
}

}  // namespace

void drawHeaven(cairo_t* cr, View& v, const Recipe& layer, double)
{
    const Mood& m = v.mood;
    const bool stars = layer.text("over", "") == "stars";
    if (!stars) wash(cr, 0, v.horizon, {m.high, m.middle, m.low}), cairo_paint(cr);
    const double x = v.sunX = v.w * layer.number("x", 0.5);
    glow(cr, x, discHeight, discSize * 5, fade(m.disc, 0.5));
    disc(cr, x, discHeight, discSize * 1.5), flat(cr, fade(m.disc, 0.22));
    disc(cr, x, discHeight, discSize), flat(cr, m.disc);
    for (const auto& [dx, y, size] : {std::tuple{-520.0, 96.0, 1.0}, {-300, 44, 0.7}, {330, 60, 0.8}, {560, 110, 1.05}})
        cloud(cr, x + dx, y, size, fade(mix(m.middle, m.mist, 0.65), 0.8));
}

void drawGap(cairo_t* cr, View& v, const Recipe& layer, double)
{
    struct Fold {
        double base, high, wide, depth;  // the tallest peak and how far its foot reaches
        double nearest, step;            // from the disc to the first peak, and on to the next
    };
    const double taller = layer.text("tall", "right") == "left" ? -1 : 1;
    for (const Fold& fold : {Fold{-6, 250, 215, 0.12, 236, 225}, {2, 140, 190, 0.3, 318, 205}, {8, 62, 150, 0.48, 250, 150}}) {
        const Color c = v.depth(fold.depth);
        Ridge ridge{.base = v.horizon + fold.base,
            .bottom = v.horizon + 20,
            .top = c,
            .foot = mix(c, v.mood.mist, 0.82),
            .snow = layer.number("snow", 0) > 0};
        for (const double side : {-1.0, 1.0}) {
            double high = fold.high * (side == taller ? 1 : 0.74);
            for (double away = fold.nearest * v.rnd(0.94, 1.08); away < v.w / 2 + 120; away += fold.step * v.rnd(0.7, 1.25)) {
                const double grown = v.rnd(0.86, 1.04);
                ridge.peaks.push_back({v.sunX + side * away, high * grown, fold.wide * (0.55 + 0.45 * grown * high / fold.high)});
                high = fold.high * v.rnd(0.42, 0.84);
            }
        }
        for (const double at : {-0.45, 0.05, 0.5})
            ridge.peaks.push_back({v.sunX + at * fold.nearest, fold.high * 0.13, fold.wide * 0.6});  // below the disc
        drawRange(cr, v.rnd, ridge);
        wash(cr, v.horizon - 90, v.horizon + 8, {fade(v.mood.mist, 0), fade(v.mood.mist, 0.42)});
        cairo_rectangle(cr, 0, v.horizon - 90, v.w, 104), cairo_fill(cr);
    }
}

void drawAlley(cairo_t* cr, View& v, const Recipe&, double)
{
    const double x = v.sunX, foot = v.horizon + 10;
    const Color roof = mix(color("night"), color("teal"), 0.35);
    const auto haze = [&](double strength) {
        wash(cr, foot - 190, foot + 4, {fade(v.mood.mist, 0), fade(v.mood.mist, strength)});
        cairo_rectangle(cr, 0, foot - 190, v.w, 196), cairo_fill(cr);
    };
    tower(cr, x, foot, 0.5, 1, mix(v.depth(0.4), color("maroon"), 0.3), v.mood.lights);  // the gate
    haze(0.75);
    for (const auto& [away, size, wide] : {std::tuple{150.0, 0.5, 150.0}, {262, 0.62, 170}, {412, 0.8, 190}, {630, 1.02, 210}}) {
        for (const double side : {-1.0, 1.0}) {
            const Color wood = hex(away < 300 ? 0x8a3f2a : 0x6b2f26);
            house(cr, x + side * away, foot, size, wide, wood, roof, mix(v.mood.lights, wood, 0.5));  // bright light would be behind their heads
        }
        haze(0.34 - size * 0.2);
    }
}

void drawFloor(cairo_t* cr, View& v, const Recipe& layer, double h)
{
    const std::string kind = layer.text("of", "turf");
    const Mood& m = v.mood;
    const Perspective p{v.w / 2, v.horizon, h};
    Color c = kind == "planks" ? mix(hex(0xb07a4c), m.ground, 0.2) : kind == "clouds" ? hex(0x5a58a0) : m.ground;
    if (kind == "slabs") c = mix(c, color("ash"), 1.0 / 3);  // without its warmth clothes glow
    wash(cr, p.top - 16, p.top, {fade(ink, 0), fade(ink, 0.22)});
    cairo_rectangle(cr, 0, p.top - 16, v.w, 16), cairo_fill(cr);
    wash(cr, p.top, h, {mix(c, m.mist, 0.5), mix(c, m.mist, 0.16), dim(c, 0.1), dim(c, 0.3)});
    cairo_rectangle(cr, 0, p.top, v.w, h), cairo_fill(cr);
    cairo_rectangle(cr, 0, p.top, v.w, 2), flat(cr, fade(lamp, 0.35));

    Scope inside(cr);
    cairo_rectangle(cr, 0, p.top, v.w, h), cairo_clip(cr);
    if (kind == "slabs") drawSlabs(cr, v, p, c, 250, 9, 0.05);
    else if (kind == "planks") drawSlabs(cr, v, p, c, 96, 5, 0.07);
    else drawFolds(cr, v, p, kind == "snow" ? hex(0xfcfaf4) : m.mist, kind == "snow" ? 0.1 : 0.07);
    if (kind == "turf") drawRoad(cr, p, mix(m.mist, c, 0.3)), drawTufts(cr, v, p, c);
    if (kind == "snow") drawRoad(cr, p, fade(mix(m.high, m.mist, 0.6), 0.6)), drawDrifts(cr, v, p);
    drawPool(cr, v, p, dim(mix(c, m.high, 0.2), 0.55));
}

}  // namespace art
