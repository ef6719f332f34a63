// Lights: soft rays, rings and discs without any contour.
#include <array>
#include <cmath>

#include "art/brush.h"
#include "art/lacquer.h"
#include "art/skin.h"

namespace art {
namespace {

constexpr Color pure = hex(0xffffff);

/// White light, which the client colours.
bool isPure(const Recipe& r) { return r.text("color", "") == "none"; }

void rays(cairo_t* cr, const Recipe& r, double w, double h)  // turning light behind a prize
{
    const Color c = isPure(r) ? pure : r.text("color", "").empty() ? hex(0xffd978) : lit(r.tint("color", "gold"), 0.35);
    cairo_push_group(cr);
    for (int i = 0; i < 16; ++i) {
        const double a = i * M_PI / 8, half = i % 2 ? 0.06 : 0.11;
        cairo_move_to(cr, w / 2, h / 2);
        for (double d : {-half, half}) cairo_line_to(cr, w / 2 + w / 2 * std::cos(a + d), h / 2 + h / 2 * std::sin(a + d));
        flat(cr, fade(c, 0.7));
    }
    cairo_pop_group_to_source(cr);
    cairo_pattern_t* mask = cairo_pattern_create_radial(w / 2, h / 2, 0, w / 2, h / 2, w / 2);
    for (const auto& [at, alpha] : {std::pair{0.0, 1.0}, {0.45, 0.6}, {1.0, 0.0}}) cairo_pattern_add_color_stop_rgba(mask, at, 0, 0, 0, alpha);
    cairo_mask(cr, mask);
    cairo_pattern_destroy(mask);
    glow(cr, w / 2, h / 2, w * 0.36, fade(isPure(r) ? pure : lamp, 0.85));
}

/// A soft spot of light, or of dark ink; flat where the box is.
void soft(cairo_t* cr, const Recipe& r, double w, double h)
{
    Scope s(cr, w / 2, h / 2);
    cairo_scale(cr, 1, h / w);
    glow(cr, 0, 0, w / 2, fade(r.tint("color", "lamp"), r.number("strength", 0.9)));
}

/// A ring that fades to both sides, with a bright line in it.
void halo(cairo_t* cr, const Recipe& r, double w, double h)
{
    const Color c = isPure(r) ? pure : r.tint("color", "lamp");
    const double radius = w / 2, middle = r.number("middle", 0.8), strength = r.number("strength", 0.9);
    Scope s(cr, w / 2, h / 2);
    cairo_scale(cr, 1, h / w);
    cairo_pattern_t* g = cairo_pattern_create_radial(0, 0, 0, 0, 0, radius);
    const double spread = 1 - middle;
    for (const auto& [at, alpha] :
        {std::pair{middle - spread * 1.6, 0.0}, {middle - spread * 0.5, 0.35}, {middle, 1.0}, {middle + spread * 0.45, 0.35}, {1.0, 0.0}}) {
        const Color l = isPure(r) ? pure : lit(c, alpha > 0.9 ? 0.6 : 0.1);
        cairo_pattern_add_color_stop_rgba(g, at, l.r, l.g, l.b, alpha * strength);
    }
    cairo_set_source(cr, g), cairo_pattern_destroy(g);
    disc(cr, 0, 0, radius), cairo_fill(cr);
}

/// A soft rim of light around a card, 24 from the edge of its box.
void aura(cairo_t* cr, const Recipe& r, double w, double h)
{
    const Color c = r.text("color", "").empty() ? hex(0xc070ff) : r.tint("color", "");
    for (double out = 22; out > 0; out -= 2) {
        const double in = 24 - out, near = 1 - out / 24;
        roundRect(cr, in, in, w - 2 * in, h - 2 * in, 8 + out), outline(cr, fade(mix(c, lamp, 0.7 * near * near), 0.6 * near * near), 3);
    }
}

/// Brush ink on wet paper: one dark body, ragged at the edge, with drops around.
void inkspot(cairo_t* cr, const Recipe& r, double w, double h)
{
    Scope s(cr, w / 2, h / 2, 1);
    cairo_scale(cr, w / 400, h / 300);
    const Color c = r.tint("color", "ink");
    for (int layer = 0; layer < 4; ++layer) {
        std::vector<Point> edge;
        for (int i = 0; i < 26; ++i) {
            const double a = i * M_PI / 13, reach = 0.96 - layer * 0.09 + 0.05 * std::sin(i * 2.3 + layer) + 0.05 * std::sin(i * 5.1 + layer * 2);
            edge.push_back({180 * reach * std::cos(a), 118 * reach * std::sin(a), false});
        }
        spline(cr, edge), flat(cr, fade(c, 0.3));
    }
    const double drops[][3] = {{-178, -66, 7}, {-160, 96, 10}, {172, -88, 9}, {186, 58, 6}, {120, 124, 7}, {-60, -132, 6}};
    for (const auto& [x, y, size] : drops) disc(cr, x, y, size), flat(cr, fade(c, 0.55));
}

/// Behind whoever is to be wanted: a disc of one turn of the brush on a soft light.
void brushed(cairo_t* cr, const Recipe& r, double w, double h)
{
    const Color c = r.text("color", "").empty() ? hex(0xdb4a2c) : r.tint("color", "");
    glow(cr, w / 2, h / 2, w / 2, fade(hex(0xfff0c0), r.number("glow", 0.8)));
    brushDisc(cr, w / 2, h / 2, std::min(w, h) * 0.42, c);
    if (r.text("ring", "").empty()) return;
    for (const auto& [reach, from, to, line] :
        {std::array{0.46, -2.4, 0.5, 4.0}, {0.485, -1.9, 0.1, 1.5}, {0.45, 0.9, 2.2, 4.0}}) {  // open, like a brush
        cairo_new_path(cr), cairo_arc(cr, w / 2, h / 2, std::min(w, h) * reach, from, to);
        outline(cr, hex(0xffe08a), line);
    }
}

/// Lies behind the name of a great skill, from the hero to the edge of the screen.
void skillband(cairo_t* cr, const Recipe&, double w, double h)
{
    const auto edge = [&](double inset) {
        const auto wave = [](double x) { return 2.2 * std::sin(x / 61) + 1.3 * std::sin(x / 23 + 1); };
        const double left = inset + 6, top = inset + 8, foot = h - inset - 8, round = 26;
        cairo_new_path(cr);
        cairo_move_to(cr, w + 20, top);
        for (double x = w; x > left + round; x -= 12) cairo_line_to(cr, x, top + wave(x));
        cairo_curve_to(cr, left + 4, top, left, top + 10, left, h / 2);
        cairo_curve_to(cr, left, foot - 10, left + 4, foot, left + round, foot + wave(left));
        for (double x = left + round + 12; x < w + 20; x += 12) cairo_line_to(cr, x, foot + wave(x + 40));
    };
    edge(0), outline(cr, hex(0xfff6dc), 8);
    edge(0), cairo_line_to(cr, w + 20, h / 2), flat(cr, hex(0x350f12));
    for (int i = 0; i < 7; ++i) {  // hairs of the brush
        const double y = h * (0.26 + 0.08 * i);
        cairo_move_to(cr, w * (0.5 + 0.07 * (i * 3 % 5)), y), cairo_line_to(cr, w + 10, y + 2), outline(cr, hex(0x6d2019, 0.6), 1.6);
    }
    edge(9), outline(cr, hex(0xf2bf52), 4);
    edge(15), outline(cr, hex(0xf2bf52, 0.9), 1.5);
}

void brushstroke(cairo_t* cr, const Recipe& r, double w, double h)  // dark ground for words
{
    const Color c = r.text("color", "").empty() ? hex(0x431012) : r.tint("color", "");
    brushStroke(cr, w, h, c, int(r.number("seed", 1)));
}

void spark(cairo_t* cr, const Recipe& r, double w, double h)  // a star with four thin points
{
    const Color c = r.tint("color", "lamp");
    Scope s(cr, w / 2, h / 2, w / 100);
    glow(cr, 0, 0, 34, fade(c, 0.8));
    fill(cr, "0,-50! 4,-4! 50,0! 4,4! 0,50! -4,4! -50,0! -4,-4!", lit(c, 0.5));
}

void spot(cairo_t* cr, const Recipe& r, double w, double h)  // plain disc with a hard edge
{
    disc(cr, w / 2, h / 2, std::min(w, h) / 2), flat(cr, r.text("color", "").empty() ? hex(0xffffff) : r.tint("color", "lamp"));
}

/// A star of the star chart: lit, or waiting in another colour, or still far.
void orb(cairo_t* cr, const Recipe& r, double w, double h)
{
    const bool on = r.number("on", 1) > 0;
    const Color c = r.tint("color", "cinnabar"), body = on ? lit(c, 0.12) : hex(0x35486e), rim = on ? hex(0xf2b84a) : hex(0x7c8cac);
    Scope s(cr, w / 2, h / 2, w / 90);
    if (on) glow(cr, 0, 0, 45, fade(lit(c, 0.5), 0.9));
    disc(cr, 0, 0, 38), flat(cr, ink);
    disc(cr, 0, 0, 36), wash(cr, -36, 36, {lit(rim, 0.6), rim, dim(rim, 0.3)}), cairo_fill(cr);
    disc(cr, 0, 0, 31), flat(cr, ink);
    disc(cr, 0, 0, 29.5), wash(cr, -30, 30, {lit(body, on ? 0.4 : 0.1), body, dim(body, 0.3)}), cairo_fill(cr);
    cairo_new_path(cr), cairo_arc(cr, 0, 0, 25, -2.7, -1.2), outline(cr, fade(lamp, on ? 0.7 : 0.3), 2.6);
    constexpr char star[] = "0,-23! 5,-5! 23,0! 5,5! 0,23! -5,5! -23,0! -5,-5!";  // as those that the threads join
    spline(cr, parsePoints(star)), outline(cr, fade(ink, 0.9), 4);
    fill(cr, star, !on ? hex(0x9fb0cc) : r.text("color", "").empty() ? hex(0xfff8e0) : hex(0xe4f2ff));
}

/// Between stars, from point to point: gold where they are lit, dashes where they are to come.
void thread(cairo_t* cr, const Recipe& r, double w, double h)
{
    const bool on = r.number("on", 0) > 0;
    std::vector<Point> points = r.points("at");
    if (points.empty()) points = {{2, h / 2, false}, {w - 2, h / 2, false}};
    const auto trace = [&] {
        cairo_new_path(cr);
        for (const Point& p : points) cairo_line_to(cr, p.x, p.y);
    };
    constexpr double dash[] = {9, 8};
    if (!on) cairo_set_dash(cr, dash, 2, 0);
    else
        for (const double line : {11.0, 7.0}) trace(), outline(cr, hex(0xffc85a, 0.2), line);
    trace(), outline(cr, on ? hex(0xffdf8e) : hex(0xd5e4ff, 0.8), on ? 3.4 : 2.4);
    cairo_set_dash(cr, nullptr, 0, 0);
    if (r.text("at", "").empty()) return;
    for (const Point& p : points) {
        Scope star(cr, p.x, p.y, on ? 15 : 11);
        glow(cr, 0, 0, 1.1, on ? hex(0xffd873, 0.8) : hex(0xcfe4ff, 0.5));
        fill(cr, "0,-1! .2,-.2! 1,0! .2,.2! 0,1! -.2,.2! -1,0! -.2,-.2!", on ? hex(0xfffbe0) : hex(0xcfe4ff));
    }
}

void place(cairo_t* cr, const Recipe& r, double w, double h)  // ring on the ground under a fighter
{
    const bool on = r.number("on", 0) > 0;
    const Color c = color(on ? "gold" : "sky");
    Scope s(cr, w / 2, h / 2);
    cairo_scale(cr, 1, h / w);
    glow(cr, 0, 0, w / 2, fade(c, on ? 0.85 : 0.5));
    const double radius = w * 0.4;
    disc(cr, 0, 0, radius), outline(cr, fade(lit(c, 0.5), 0.95), on ? 6 : 4);
    disc(cr, 0, 0, radius * 0.78), outline(cr, fade(c, 0.8), 2.4);
    for (int i = 0; i < 8; ++i) {
        Scope mark(cr, 0, 0, 1, i * 45);
        cairo_translate(cr, 0, -radius * 0.89), fill(cr, "-5,0! 0,-6! 5,0! 0,6!", fade(lit(c, 0.6), 0.95));
    }
}

/// A thin bar of light between two points.
void beam(cairo_t* cr, const Recipe& r, double w, double h)
{
    const Color c = r.tint("color", "gold");
    for (int i = 0; i < 5; ++i)
        roundRect(cr, i, h / 2 - h * (0.48 - i * 0.1), w - 2 * i, h * (0.96 - i * 0.2), h * (0.48 - i * 0.1)),
            flat(cr, fade(mix(c, hex(0xfffbe6), i / 4.0), 0.16 + i * 0.18));
}

}  // namespace

const Skins lightSkins = {{"rays", rays}, {"soft", soft}, {"halo", halo}, {"aura", aura}, {"inkspot", inkspot}, {"brushdisc", brushed},
    {"brushstroke", brushstroke}, {"skillband", skillband}, {"spark", spark}, {"spot", spot}, {"orb", orb}, {"thread", thread}, {"place", place},
    {"beam", beam}};

}  // namespace art
