// Signs: marks, things, faces and figures in a box.
#include <cmath>

#include "art/figure.h"
#include "art/interface.h"
#include "art/item.h"
#include "art/lacquer.h"
#include "art/light.h"
#include "art/plant.h"
#include "art/skin.h"

namespace art {
namespace {

void dot(cairo_t* cr, const Recipe&, double w, double h)
{
    disc(cr, w / 2, h / 2, w / 2 - 1), piece(cr, 0, h, {hex(0xf0583c), hex(0xb3201a)}, 2);
    disc(cr, w / 2, h / 2, w / 2 - 3.4), outline(cr, fade(lamp, 0.8), 1.3);
}

void medal(cairo_t* cr, const Recipe& r, double w, double h)  // round button of the full-screen views
{
    const Color c = r.tint("color", "maroon");
    Scope s(cr, w / 2, h / 2, w / 138);
    disk(cr, 0, 0, 66, mix(c, lamp, 0.3), dim(c, 0.3));
    {
        Scope ground(cr);
        disc(cr, 0, 0, 55), cairo_clip(cr);
        for (int i = 0; i < 10; ++i) {
            const double a = i * M_PI / 5 + 0.3;
            cairo_move_to(cr, 0, 0);
            for (const double d : {-0.13, 0.13}) cairo_line_to(cr, 60 * std::cos(a + d), 60 * std::sin(a + d));
            flat(cr, fade(lamp, 0.2));
        }
        glow(cr, 0, 0, 46, fade(lamp, 0.5));
    }
    if (r.kind == "gear") {
        for (int i = 0; i < 8; ++i) {
            Scope tooth(cr, 0, 0, 1, i * 45);
            roundRect(cr, -9, -46, 18, 20, 3), leather(cr, color("brass"), 2.4);
        }
        disc(cr, 0, 0, 33), leather(cr, color("gold"), 2.6), disc(cr, 0, 0, 13), piece(cr, -13, 13, {hex(0x5a1f18), hex(0x34110e)}, 2.6);
    } else if (!r.kind.empty()) {  // so large that it crosses the ring
        Scope thing(cr, 0, 0, 1.14);
        drawInLight(cr, {[&r](cairo_t* board) { drawItem(board, r); }}, {.size = 1.1, .edge = 2.6, .far = 8, .drop = 0.7});
    }
}

/// The whole thing in its box, in light.
void prize(cairo_t* cr, const Recipe& r, double w, double h)
{
    const auto [x, y, wide, high] = extentOf([&](cairo_t* trial) { drawItem(trial, r); });
    if (wide <= 0 || high <= 0) return;
    const double scale = std::min((w - 10) / wide, (h - 12) / high);
    Scope s(cr, w / 2, h / 2, scale);
    cairo_translate(cr, -x - wide / 2, -y - high / 2);
    drawInLight(cr, {[&r](cairo_t* board) { drawItem(board, r); }}, {.size = std::min(1.0, w / 200) / scale, .far = 15});
}

void portrait(cairo_t* cr, const Recipe& r, double w, double h)  // round, as the player's own picture
{
    Scope s(cr, w / 2, h / 2, w / 96);
    disc(cr, 0, 0, 46), cairo_clip(cr);
    wash(cr, -46, 46, {hex(0xf3d9a0), hex(0xb9703c)}), cairo_paint(cr);
    Scope bust(cr, 0, 4, 0.92);
    drawBust(cr, r);
}

void ring(cairo_t* cr, const Recipe&, double w, double h)
{
    for (double line : {13.0, 8.5}) disc(cr, w / 2, h / 2, w / 2 - 6), outline(cr, line > 10 ? ink : color("gold"), line);
    disc(cr, w / 2, h / 2, w / 2 - 4), outline(cr, fade(brassLight, 0.9), 1.6);
}

void arrow(cairo_t* cr, const Recipe& r, double w, double h)  // round brass button with an arrow
{
    disk(cr, w / 2, h / 2, w / 2 - 3, hex(0x9a4a30), hex(0x4c1c15));
    Scope s(cr, w / 2, h / 2, w / 60, r.number("turn", 0));
    for (double line : {9.5, 5.5}) stroke(cr, "5,-11! -6,0! 5,11!", line > 6 ? ink : lamp, line);
}

void sign(cairo_t* cr, const Recipe& r, double w, double h)  // small flat signs
{
    Scope s(cr, w / 2, h / 2, w / 42);
    if (r.kind == "up") leather(cr, "0,-17! 16,0! 7,0! 7,16! -7,16! -7,0! -16,0!", color("jade"), 2.4);
    if (r.kind == "down") leather(cr, "0,17! 16,0! 7,0! 7,-16! -7,-16! -7,0! -16,0!", color("cinnabar"), 2.4);
    if (r.kind == "right") leather(cr, "17,0! 0,-14! 0,-6! -16,-6! -16,6! 0,6! 0,14!", color("gold"), 2.4);
    if (r.kind == "pace") fill(cr, "-12,-17! 0,-17! 14,0! 0,17! -12,17! 1,0!", hex(0xf06a2c));  // trodden into a road
    if (r.kind == "ahead") stroke(cr, "-7,-15! 8,0! -7,15!", fade(lamp, 0.9), 8);
    if (r.kind == "plus") leather(cr, "-5,-16! 5,-16! 5,-5! 16,-5! 16,5! 5,5! 5,16! -5,16! -5,5! -16,5! -16,-5! -5,-5!", color("gold"), 2.4);
    if (r.kind == "spread") {  // the same however far it has turned
        for (int way = 0; way < 360; way += 90) {
            Scope arrow(cr, 0, 0, 1, way);
            leather(cr, "0,-19! 9,-8! -9,-8!", color("gold"), 2.2);
        }
        roundRect(cr, -5, -5, 10, 10, 2), leather(cr, color("gold"), 2.2);
    }
    if (r.kind == "lock") {
        stroke(cr, "-8,-2! -8,-11 0,-17 8,-11 8,-2!", ink, 7), stroke(cr, "-8,-2! -8,-11 0,-17 8,-11 8,-2!", color("steel"), 3.4);
        roundRect(cr, -13, -4, 26, 20, 4), leather(cr, color("gold"), 2.4);
        disc(cr, 0, 5, 3), flat(cr, ink);
    }
    if (r.kind == "star") drawStars(cr, 0, 1.5, 18, int(r.number("on", 1)), 1);
}

void rarityCell(cairo_t* cr, int rank, double w, auto draw)
{
    drawCell(cr, 0, 0, w, rank);
    {
        Scope s(cr, w / 2, w / 2, w / 108);
        plaque(cr, -50, -50, 100, 100, 9), cairo_clip(cr);
        draw();
    }
    drawCellRim(cr, 0, 0, w, rank);
}

void icon(cairo_t* cr, const Recipe& r, double w, double)  // a thing in light, which fills its cell
{
    rarityCell(cr, int(r.number("rank", 0)), w, [&] {
        if (r.kind.empty()) return;
        const auto thing = [&r](cairo_t* board) { drawItem(board, r); };
        const auto [x, y, wide, high] = extentOf(thing);
        const double longest = std::max(wide, high);
        const bool whole = longest < 160;  // of a long weapon only the head is seen
        Scope s(cr, 0, 0, std::clamp(82 / longest, whole ? std::min(0.92, 90 / longest) : 0.92, 1.08));
        if (whole) cairo_translate(cr, -x - wide / 2, -y - high / 2);
        drawInLight(cr, {thing}, {.edge = 2.4, .far = 7, .drop = 0.7});
    });
}

void face(cairo_t* cr, const Recipe& r, double w, double)
{
    rarityCell(cr, int(r.number("rank", 0)), w, [&] { drawBust(cr, r); });
}

void flag(cairo_t* cr, const Recipe& r, double w, double h)
{
    Scope s(cr, w / 2, h / 2, w / 106);
    if (r.number("flip", 0) > 0) cairo_scale(cr, -1, 1);
    drawItem(cr, r);
}

void quality(cairo_t* cr, const Recipe& r, double w, double h)  // round label of a card
{
    const Color c = r.tint("color", "violet");
    disk(cr, w / 2, h / 2, w / 2 - 2, lit(c, 0.25), dim(c, 0.3));
}

void star(cairo_t* cr, const Recipe& r, double w, double h) { drawStars(cr, w / 2, h / 2 + 1, w / 2 - 2, int(r.number("on", 1)), 1); }

}  // namespace

const Skins signSkins = {
    {"dot", dot},
    {"medal", medal},
    {"portrait", portrait},
    {"ring", ring},
    {"arrow", arrow},
    {"sign", sign},
    {"icon", icon},
    {"face", face},
    {"flag", flag},
    {"quality", quality},
    {"star", star},
    {"stars",
        [](cairo_t* cr, const Recipe& r, double w, double h) {
            const int all = int(r.number("all", 5));
            const double radius = std::min(h / 2 - 1, w / (all * 2.05));
            drawStars(cr, w / 2 - (all - 1) * radius * 1.025, h / 2 + 1, radius, int(r.number("on", 4)), all);
        }},
    {"plant",
        [](cairo_t* cr, const Recipe& r, double w, double h) {
            Scope s(cr, w / 2, h / 2, w / 104);
            drawPlant(cr, r);
        }},
    {"item",
        [](cairo_t* cr, const Recipe& r, double w, double h) {  // all of one size, whatever shines around them
            Scope s(cr, w / 2, h / 2, std::min(w, h) / 104);
            drawItem(cr, r);
        }},
    {"ready",
        [](cairo_t* cr, const Recipe& r, double w, double h) {  // a closed thing that can be opened now
            paint(cr, "rays", w, h);
            Scope s(cr, w / 2, h / 2, std::min(w, h) / 124);
            drawItem(cr, r);
        }},
    {"thing", drawWhole},
    {"big", prize},
    {"hero", drawCard},
    {"figure", drawCard},
    {"bust", [](cairo_t* cr, const Recipe& r, double w, double) { rarityCell(cr, int(r.number("rank", 0)), w, [&] { drawBust(cr, r); }); }},
    {"tile", icon},
    {"piece", drawLarge},
};

}  // namespace art
