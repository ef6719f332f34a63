// Places: landscapes, maps, and small views of them on buttons.
#include <cmath>

#include "art/brush.h"
#include "art/figure.h"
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

/// The name of an activity on a stroke of the brush: on a page that is a landscape alone, else on a strip of one, whose right half is dark
/// for other words.
void heading(cairo_t* cr, const Recipe& r, double w, double h)
{
    const bool alone = r.kind.empty();
    if (!alone) {
        Scope inside(cr);
        plaque(cr, 3, 3, w - 6, h - 6, 10), cairo_clip(cr);
        drawLandscape(cr, r, w, h);
        cairo_pattern_t* shade = cairo_pattern_create_linear(w * 0.3, 0, w, 0);
        for (const auto& [at, alpha] : {std::pair{0.0, 0.0}, {0.5, 0.7}, {1.0, 0.8}})
            cairo_pattern_add_color_stop_rgba(shade, at, 0.2, 0.05, 0.07, alpha);
        cairo_set_source(cr, shade), cairo_pattern_destroy(shade), cairo_paint(cr);
    }
    const Lettering words{kai, alone ? 54.0 : 40.0, hex(0xfff3c4), hex(0xf0a63a), hex(0x4a140e), alone ? 5.0 : 4.0, alone ? 2.0 : 1.4};
    const std::string text = r.text("text", "");
    const double left = alone ? 0 : 12, high = alone ? h : h * 0.86;
    {
        Scope stroke(cr, left, (h - high) / 2);
        brushStroke(cr, labelWidth(words, text) + high * 1.1, high, color("cinnabar"), int(r.number("seed", 1)));
    }
    label(cr, words, text, left + high * 0.4, h * 0.52, Align::Left);
    if (alone) return;
    for (double line : {7.0, 3.0}) plaque(cr, 4, 4, w - 8, h - 8, 10), outline(cr, line > 4 ? ink : color("gold"), line);
}

/// A place behind one person: he stands before a brush disc, in its glow.
void behindPerson(cairo_t* cr, const Recipe& r, double w, double h)
{
    const double size = std::min(w, h), y = h * r.number("discy", 0.46);
    drawLandscape(cr, r, w, h);
    glow(cr, w / 2, y, size * 0.56, fade(hex(0xfff0c0), 0.7));
    brushDisc(cr, w / 2, y, size * r.number("disc", 0.33), hex(0xd8462a));
    for (const auto& [dx, dy, width] : {std::tuple{0.1, 0.36, 0.5}, {0.96, 0.5, 0.6}, {0.06, 0.76, 0.8}, {0.9, 0.79, 0.7}})
        cloud(cr, w * dx, h * dy, width, fade(hex(0xfbe6c0), 0.85));
}

void court(cairo_t* cr, const Recipe& r, double w, double h)  // the same with dark sides, for what he wears
{
    behindPerson(cr, r, w, h);
    const double side = w * r.number("side", 0.25);
    for (const bool right : {false, true}) {
        cairo_pattern_t* shade = cairo_pattern_create_linear(right ? w : 0, 0, right ? w - side * 1.25 : side * 1.25, 0);
        for (const auto& [at, alpha] : {std::pair{0.0, 0.62}, {0.7, 0.5}, {1.0, 0.0}})
            cairo_pattern_add_color_stop_rgba(shade, at, ink.r, ink.g, ink.b, alpha);
        cairo_set_source(cr, shade), cairo_pattern_destroy(shade), cairo_paint(cr);
    }
}

void hanging(cairo_t* cr, const Recipe& r, double w, double h)  // scroll of brocade around such a place
{
    constexpr double hem = 19;
    cairo_rectangle(cr, 1.5, 0, w - 3, h);
    leather(cr, hex(0x2b6f6b), 3, {"cloud", fade(brassLight, 0.55), 21});
    {
        Scope inside(cr, hem, hem);
        const double wide = w - 2 * hem, high = h - 2 * hem;
        cairo_rectangle(cr, 0, 0, wide, high), cairo_clip(cr);
        behindPerson(cr, r, wide, high);
        wash(cr, 0, high, {fade(ink, 0.16), fade(ink, 0), fade(ink, 0), fade(ink, 0.12)}), cairo_paint(cr);
    }
    for (const double line : {6.0, 2.6}) cairo_rectangle(cr, hem, hem, w - 2 * hem, h - 2 * hem), outline(cr, line > 3 ? ink : color("gold"), line);
}

void roller(cairo_t* cr, const Recipe&, double w, double h)  // at both ends of a hanging scroll
{
    const double high = h * 0.56, top = (h - high) / 2, knob = h * 0.9;
    roundRect(cr, knob * 0.7, top, w - knob * 1.4, high, 4), piece(cr, top, top + high, {hex(0x9a4a30), hex(0x6b2a1e), hex(0x34110e)}, 2.6);
    for (const double side : {-1.0, 1.0}) {
        Scope end(cr, w / 2, h / 2, h / 44);
        cairo_scale(cr, side, 1), cairo_translate(cr, w / 2 * 44 / h - 40, 0);
        brass(cr, "-6,-16! 8,-16! 12,-9 22,-13 34,-8 38,0 34,8 22,13 12,9 8,16! -6,16!", -16, 16);
        stroke(cr, "30,-3 25,-6 21,-1 26,4 32,2", fade(ink, 0.7), 1.8);
    }
}

/// Two banks of round lobes on a flat foot, with curls inside.
void clouds(cairo_t* cr, const Recipe& r, double w, double h)
{
    Scope s(cr, w / 2, h / 2, w / 200);
    cairo_scale(cr, r.number("flip", 0) > 0 ? -1 : 1, 1);
    struct Lobe {
        double x, y, r;
    };
    constexpr Lobe behind[] = {{-44, -4, 21}, {-12, -24, 29}, {26, -16, 25}, {58, 2, 17}},
                   front[] = {{-72, 26, 19}, {-42, 12, 27}, {-2, 4, 33}, {40, 14, 27}, {72, 27, 18}};
    const auto bank = [&](auto& lobes, Color c, double foot, double left, double right) {
        const auto trace = [&] {
            cairo_new_path(cr);
            for (const Lobe& l : lobes) disc(cr, l.x, l.y, l.r);
            roundRect(cr, left, foot - 24, right - left, 24, 12);
        };
        for (double line : {9.0, 5.0}) trace(), outline(cr, fade(hex(0x4a5a50), 0.09), line);
        wash(cr, -52, foot, {hex(0xfffdf4), c}), trace(), cairo_fill(cr);
        for (const Lobe& l : lobes) {  // a curl that ends in the middle of its lobe
            if (l.r < 18.5) continue;
            cairo_new_sub_path(cr);
            for (double turn = 0; turn <= 1; turn += 0.05) {
                const double a = M_PI * (0.9 + turn * 2.7), out = l.r * 0.62 * (1 - turn * 0.82);
                cairo_line_to(cr, l.x + out * std::cos(a), l.y + 3 + out * std::sin(a));
            }
            outline(cr, hex(0xd9caa4), 2);
        }
    };
    bank(behind, hex(0xe9ecdf), 20, -66, 78), bank(front, hex(0xf3efe0), 48, -92, 92);
}

void stand(cairo_t* cr, const Recipe& who, const char* pose, Point foot, double size, Color veil)
{
    Scope place(cr, foot.x, foot.y, size);
    drawFigure(cr, who, stance(pose), {.size = 1 / size, .edge = 2.4, .veil = veil});
}

/// Two who cheer, the second behind the first and darker. Below their belts they fade into the night.
void cheering(cairo_t* cr, bool right)
{
    constexpr Color night = hex(0x1b0f0c);
    const std::string glad = " eye=glad mouth=laugh";
    const char* const behind = right ? "hero sex=woman hat=loops cloth=violet trim=gold weapon=none"
                                     : "hero build=strong hat=turban dress=bare cloth=moss skin=tan weapon=none";
    const char* const before = right
        ? "hero build=stout hat=monk dress=bare cloth=ochre beard=bushy collar=beads weapon=flag blade=indigo tassel=gold"
        : "hero hat=felt cloth=maroon trim=gold pattern=flower beard=moustache weapon=flag blade=cinnabar tassel=lamp";
    stand(cr, Recipe(behind + glad), "fist", {-76, 249, false}, 1.2, fade(night, 0.55));
    stand(cr, Recipe(before + glad), "cheer", {0, 297, false}, 1.3, fade(night, 0));
    cairo_set_operator(cr, CAIRO_OPERATOR_DEST_OUT);
    wash(cr, 52, 202, {fade(ink, 0), ink}), cairo_paint(cr);
    cairo_set_operator(cr, CAIRO_OPERATOR_OVER);
}

/// Who kneels with his back to what he has to read; the other one has saved the torn flag.
void grieving(cairo_t* cr, bool other)
{
    constexpr Color night = hex(0x1c2233);
    if (other) {
        Scope flag(cr, -46, -13, 1.25, 4);
        drawShape(cr, "weapon/torn", Dyes{.slots = {{"main", dim(color("cinnabar"), 0.3)}, {"accent", color("ash")}}, .shade = 0.2});
    }
    cairo_scale(cr, -1, 1);
    const Recipe soldier("hero hat=felt cloth=indigo trim=gold pattern=flower beard=moustache back=cape cape=maroon weapon=spear eye=shut");
    const Recipe monk("hero build=stout hat=monk cloth=ochre trim=maroon pants=brown dress=bare pattern=flower face=brute beard=bushy collar=beads "
                      "weapon=spade eye=shut");
    stand(cr, other ? monk : soldier, "kneel", {7, 172, false}, 1.05, fade(night, 0.3));
}

/// At the left of a result. They stand about the middle of the picture, which leaves room for hats and flags.
void crowd(cairo_t* cr, const Recipe& r, double w, double h)
{
    const bool atTheRight = r.number("flip", 0) > 0;
    cairo_translate(cr, w / 2, h / 2), cairo_scale(cr, atTheRight ? -1 : 1, 1);
    (r.kind == "cheers" ? cheering : grieving)(cr, atTheRight);
}

/// In which somebody rises, with two rings at his feet.
void column(cairo_t* cr, const Recipe&, double w, double h)
{
    constexpr Color gold = hex(0xffe08a);
    for (const double wide : {0.72, 0.5, 0.26}) {
        cairo_pattern_t* light = cairo_pattern_create_linear(w * (0.5 - wide / 2), 0, w * (0.5 + wide / 2), 0);
        for (const auto& [at, strength] : {std::pair{0.0, 0.0}, {0.25, 0.3}, {0.75, 0.3}, {1.0, 0.0}})
            cairo_pattern_add_color_stop_rgba(light, at, gold.r, gold.g, gold.b, strength);
        cairo_set_source(cr, light), cairo_pattern_destroy(light);
        cairo_rectangle(cr, 0, 0, w, h * 0.94), cairo_fill(cr);
    }
    for (const auto& [size, line] : {std::pair{0.5, 5.0}, {0.4, 2.5}}) {
        Scope ring(cr, w / 2, h * 0.94);
        cairo_scale(cr, 1, 0.24), disc(cr, 0, 0, w * size * 0.96);
        cairo_identity_matrix(cr), outline(cr, gold, line);
    }
    Random rnd{9};
    for (int i = 0; i < 26; ++i) {
        const double x = w * rnd(0.14, 0.86), y = h * rnd(0.1, 0.9), size = rnd(2, 9);
        Scope star(cr, x, y, size);
        fill(cr, "0,-1! .18,-.18! 1,0! .18,.18! 0,1! -.18,.18! -1,0! -.18,-.18!", lamp);
    }
}

/// Coloured paper in the air after a victory, most of it above the faces; rain after a defeat.
void shreds(cairo_t* cr, const Recipe& r, double w, double h)
{
    Random rnd{77};
    const bool rain = r.kind == "rain";
    const double each = rain ? 3500 : 5000;  // points of air
    for (int i = 0; i < int(w * h / each); ++i) {
        const double x = rnd(0, w), y = h * (rain ? rnd(0, 1) : 0.7 * std::pow(rnd(0, 1), 1.5)), turn = rnd(0, 180), wide = rnd(7, 15),
                     length = rnd(26, 70), strength = rnd(0.2, 0.6);
        if (rain) {
            cairo_move_to(cr, x, y), cairo_line_to(cr, x - length * 0.3, y + length), outline(cr, hex(0xb9c6cc, strength), 1.6);
            continue;
        }
        Scope place(cr, x, y, wide, turn);
        const Color colors[] = {color("cinnabar"), color("jade"), color("gold"), lamp};
        fill(cr, "-1,-.4! .2,-.5 1,-.3! 1,.5! -.1,.3 -1,.5!", colors[i % 4]);
    }
}

}  // namespace

const Skins placeSkins = {
    {"crowd", crowd},
    {"column", column},
    {"shreds", shreds},
    {"scene", drawLandscape},
    {"map", drawMap},
    {"stage", stage},
    {"heading", heading},
    {"court", court},
    {"hanging", hanging},
    {"roller", roller},
    {"clouds", clouds},
    {"town", drawTown},
    {"cityroofs", drawCityRoofs},
    {"street", drawStreet},
    {"stalls", drawStalls},
    {"idle", drawIdle},
};

}  // namespace art
