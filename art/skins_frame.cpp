// Frames: panels, strips, buttons, fields and bars.
#include <cmath>

#include "art/brush.h"
#include "art/figure.h"
#include "art/interface.h"
#include "art/item.h"
#include "art/lacquer.h"
#include "art/scenery.h"
#include "art/skin.h"

namespace art {
namespace {

void cell(cairo_t* cr, const Recipe& r, double w, double h)  // ground of a list entry on paper
{
    const bool chosen = r.number("on", 0) > 0, kinds = !r.text("color", "").empty();
    const Color c = r.tint("color", "ash");
    const auto sheet = [&](double down) { roundRect(cr, 1.4, 1.4 + down, w - 2.8, h - 5.4, 9); };
    for (const double down : {2.6, 1.4}) sheet(down), flat(cr, fade(hex(0x6b3c22), 0.14));
    sheet(0);
    if (kinds) wash(cr, 0, h, {mix(c, hex(0xfffaea), 0.62), mix(c, hex(0xf9edd0), 0.46)});  // one of several
    else wash(cr, 0, h, {hex(0xfffaea), hex(0xf9edd0)});
    cairo_fill_preserve(cr);
    chosen ? outline(cr, hex(0xc9321f), 2.6) : outline(cr, kinds ? dim(c, 0.3) : hex(0xb98a52), 1.3);
}

void chosen(cairo_t* cr, const Recipe&, double w, double h)  // behind the one of several pictures that is open, on lacquer
{
    roundRect(cr, 1.6, 1.6, w - 3.2, h - 3.2, 10), wash(cr, 0, h, {fade(hex(0xffe9a6), 0.75), fade(hex(0xe9a83a), 0.5)});
    cairo_fill_preserve(cr), outline(cr, color("gold"), 2.6);
}

void plate(cairo_t* cr, const Recipe& r, double w, double h)  // dark capsule behind a name, with a light line in its colour
{
    const Color c = r.tint("color", "ash");
    roundRect(cr, 1, 1, w - 2, h - 2, h / 2 - 1), piece(cr, 0, h, {dim(c, 0.52), dim(c, 0.74)}, 2);
    roundRect(cr, 3.2, 3.2, w - 6.4, h - 6.4, h / 2 - 3.2), outline(cr, mix(lit(c, 0.5), c, 0.25), 1.6);
}

/// Slim tab with a word that invites a tap, over the edge of a picture.
void invite(cairo_t* cr, const Recipe& r, double w, double h)
{
    const Color c = r.tint("color", "jade");
    roundRect(cr, 1, 1, w - 2, h - 2, h / 2 - 1), piece(cr, 0, h, {lit(c, 0.12), dim(c, 0.28)}, 2);
    roundRect(cr, 3, 3, w - 6, h - 6, h / 2 - 3), outline(cr, fade(lamp, 0.55), 1.2);
    label(cr, {kai, h * 0.72, hex(0xfffbe9), hex(0xfffbe9), dim(c, 0.6), 1, 0.4}, r.kind, w / 2, h / 2, Align::Center);
}

/// What lies over everything of a card until it turns.
void cardBack(cairo_t* cr, const Recipe& r, double w, double h)
{
    shadow(cr, [&] { roundRect(cr, 2, 2, w - 4, h - 4, 9); });
    roundRect(cr, 2, 2, w - 4, h - 4, 9), brass(cr, 0.0, h, 2.6);
    roundRect(cr, 7, 7, w - 14, h - 14, 6), leather(cr, hex(0x8a2318), 2, {"scale", fade(brassLight, 0.3), 15});
    roundRect(cr, 7, 7, w - 14, h - 14, 6), wash(cr, 0, h, {fade(ink, 0), fade(ink, 0.1), fade(ink, 0.46)}), cairo_fill(cr);
    roundRect(cr, 14, 14, w - 28, h - 28, 4), outline(cr, fade(color("gold"), 0.8), 1.6);
    corners(cr, 0, 0, w, h, [&] { stroke(cr, "14,32 26,30 30,26 32,14", color("gold"), 1.8), rivet(cr, 20, 20, 3); });
    disk(cr, w / 2, h / 2, w * 0.25, hex(0xd8452c), hex(0x8a1c15));
    label(cr, {kai, w * 0.28, hex(0xfff3c4), hex(0xf0b64a), hex(0x4a140e), 2.4, 1}, r.kind, w / 2, h / 2, Align::Center);
}

/// The lowest third of a landscape grows dark, for what stands there.
void nightfall(cairo_t* cr, const Recipe& r, double w, double h)
{
    wash(cr, h * 0.5, h, {fade(ink, 0), fade(ink, 0.5), fade(ink, r.number("dark", 0.82))});
    cairo_rectangle(cr, 0, h * 0.5, w, h * 0.5), cairo_fill(cr);
}

void capsule(cairo_t* cr, const Recipe&, double w, double h)  // dark ground for numbers over a scene
{
    roundRect(cr, 1, 1, w - 2, h - 2, std::min(h / 2 - 1, 15.0)), flat(cr, fade(hex(0x2a1410), 0.74));
    roundRect(cr, 1, 1, w - 2, h - 2, std::min(h / 2 - 1, 15.0)), outline(cr, fade(brassLight, 0.75), 1.4);
}

/// Lacquer on paper, for a line of numbers; or plain wood, on which green letters can be read as well as white ones.
void tray(cairo_t* cr, const Recipe& r, double w, double h)
{
    const bool wood = r.kind == "wood";
    roundRect(cr, 1.5, 1.5, w - 3, h - 3, 9), piece(cr, 0, h, {hex(wood ? 0xa87848 : 0x6e1d1c), hex(wood ? 0x8c5e36 : 0x3f0f12)}, 2.4);
    roundRect(cr, 5, 5, w - 10, h - 10, 6), outline(cr, fade(brassLight, 0.75), 1.4);
}

void well(cairo_t* cr, const Recipe&, double w, double h)  // text field: a sheet let into the paper
{
    roundRect(cr, 1, 1, w - 2, h - 2, 6), flat(cr, hex(0xfdf6e2));
    for (double d : {1.0, 3.0, 5.0}) roundRect(cr, d, d, w - 2 * d, h - 2 * d, 6), outline(cr, fade(hex(0x7a4a2a), 0.16), 2);
    roundRect(cr, 1, 1, w - 2, h - 2, 6), outline(cr, hex(0x7a4a2a), 2);
}

void check(cairo_t* cr, const Recipe& r, double w, double h)  // the box is smaller than its touch area
{
    plaque(cr, 11, 11, w - 22, h - 22, 6), piece(cr, 10, h - 10, {hex(0xfdf6e2), hex(0xecd6a8)}, 2.6);
    if (r.number("on", 0) > 0) {
        Scope s(cr, w / 2, h / 2);
        stroke(cr, "-10,-1! -3,8! 14,-14!", ink, 9.5), stroke(cr, "-10,-1! -3,8! 14,-14!", color("cinnabar"), 6);
    }
}

void ribbon(cairo_t* cr, const Recipe& r, double w, double h)  // wide banner of the result screens
{
    const Color c = r.tint("color", "cinnabar");
    for (double side : {-1.0, 1.0}) {
        Scope end(cr, w / 2, h / 2);
        cairo_scale(cr, side, 1);
        const double x = w / 2 - 64;
        polygon(cr, {{x, -h / 2 + 16}, {w / 2, -h / 2 + 16}, {w / 2 - 20, 10}, {w / 2, h / 2 + 4}, {x, h / 2 + 4}});
        piece(cr, -h / 2, h / 2, {dim(c, 0.25), dim(c, 0.6)}, 3);
        polygon(cr, {{x, h / 2 + 4}, {x, h / 2 - 12}, {x - 20, h / 2 - 12}}), flat(cr, dim(c, 0.8));
    }
    auto body = [&] { roundRect(cr, 44, 0, w - 88, h - 12, 5); };
    shadow(cr, body);
    body(), piece(cr, 0, h, {lit(c, 0.22), c, dim(c, 0.4)}, 3);
    for (double y : {6.5, h - 18.5}) cairo_move_to(cr, 52, y), cairo_line_to(cr, w - 52, y), outline(cr, color("gold"), 2.2);
}

void bubble(cairo_t* cr, const Recipe&, double w, double h)
{
    roundRect(cr, 1.5, 1.5, w - 3, h - 3, 12), piece(cr, 0, h, {hex(0xfdf6e2), hex(0xf0dcb0)}, 2.4);
}

/// Joins a bubble, which lies over its right end, to who speaks at the left.
void bubbletail(cairo_t* cr, const Recipe&, double w, double h)
{
    cairo_move_to(cr, w, 2);
    cairo_curve_to(cr, w * 0.72, h * 0.42, w * 0.4, h * 0.7, 2, h - 3);
    cairo_curve_to(cr, w * 0.5, h * 0.98, w * 0.8, h * 0.94, w, h * 0.84);
    set(cr, hex(0xf6e8c8)), cairo_fill_preserve(cr);
    outline(cr, ink, 2.4);
}

void stamp(cairo_t* cr, const Recipe& r, double w, double h)  // small red label on a picture
{
    const Color c = r.tint("color", "cinnabar");
    roundRect(cr, 1, 1, w - 2, h - 2, 4), piece(cr, 0, h, {lit(c, 0.1), dim(c, 0.25)}, 2);
    roundRect(cr, 3.5, 3.5, w - 7, h - 7, 2.5), outline(cr, fade(lamp, 0.55), 1.1);
}

void sash(cairo_t* cr, const Recipe& r, double w, double h)  // turned by 45 degrees it lies across a corner, and ends at its sides
{
    const Color c = r.tint("color", "cinnabar");
    const auto band = [&](double in) { polygon(cr, {{h - in, in}, {w - h + in, in}, {w - 2.4 * in, h - in}, {2.4 * in, h - in}}); };
    shadow(cr, [&] { band(1); });
    band(1), piece(cr, 0, h, {lit(c, 0.16), dim(c, 0.2)}, 1.8);
    for (double y : {3.6, h - 3.6}) cairo_move_to(cr, h - y + 1, y), cairo_line_to(cr, w - h + y - 1, y), outline(cr, fade(lamp, 0.6), 1.1);
}

void strip(cairo_t* cr, const Recipe& r, double w, double h)  // name band with a swallowtail at both ends
{
    const Color c = r.tint("color", "maroon");
    const double tail = h * 0.26;
    polygon(cr, {{1, 1}, {w - 1, 1}, {w - 1 - tail, h / 2}, {w - 1, h - 1}, {1, h - 1}, {1 + tail, h / 2}});
    piece(cr, 0, h, {lit(c, 0.14), c, dim(c, 0.34)}, 2.2);
    for (double y : {h * 0.13, h * 0.87}) cairo_move_to(cr, tail * 0.9, y), cairo_line_to(cr, w - tail * 0.9, y), outline(cr, fade(lamp, 0.5), 1.4);
}

void nameboard(cairo_t* cr, const Recipe&, double w, double h)  // for a name in black
{
    shadow(cr, [&] { plaque(cr, 2, 2, w - 4, h - 4, 9); });
    plaque(cr, 2, 2, w - 4, h - 4, 9), brass(cr, 0.0, h, 2.6);
    plaque(cr, 7, 7, w - 14, h - 14, 8), piece(cr, 0, h, {hex(0xfffbea), hex(0xf6e3b4)}, 1.6);
}

void nametag(cairo_t* cr, const Recipe& r, double w, double h)  // dark capsule with the rarity's light line, so that any name can be read on it
{
    const Color c = r.tint("color", "violet");
    roundRect(cr, 1, 1, w - 2, h - 2, h / 2 - 1), piece(cr, 0, h, {dim(c, 0.78), dim(c, 0.9)}, 2);
    roundRect(cr, 3.2, 3.2, w - 6.4, h - 6.4, h / 2 - 3.2), outline(cr, mix(lit(c, 0.55), c, 0.2), 1.8);
}

void server(cairo_t* cr, const Recipe& r, double w, double h)  // lacquer row with a lamp that tells how busy the server is
{
    const Color c = r.tint("color", "jade");
    const bool pressed = r.number("pressed", 0) > 0;
    plaque(cr, 2, 2, w - 4, h - 4, 9);
    pressed ? piece(cr, 0, h, {hex(0x4c2018), hex(0x6b3020)}, 2.8) : piece(cr, 0, h, {hex(0x8a4a30), hex(0x4c2018)}, 2.8);
    plaque(cr, 6, 6, w - 12, h - 12, 8), outline(cr, fade(brassLight, 0.8), 1.5);
    glow(cr, 34, h / 2, 22, fade(c, 0.9));
    disc(cr, 34, h / 2, 9), piece(cr, h / 2 - 9, h / 2 + 9, {lit(c, 0.5), c}, 2);
}

void slot(cairo_t* cr, const Recipe& r, double w, double h)  // square place for a small picture, which lies over it
{
    const bool chosen = r.number("chosen", 0) > 0, empty = r.number("empty", 0) > 0;
    shadow(cr, [&] { plaque(cr, 5, 5, w - 10, h - 10, 9); });
    plaque(cr, 3, 3, w - 6, h - 6, 9), chosen ? brass(cr, 0.0, h, 2.6) : piece(cr, 0, h, {hex(0x8a4a30), hex(0x4c2018)}, 2.6);
    if (chosen) corners(cr, 0, 0, w, h, [&] { rivet(cr, 9, 9, 4); });
    plaque(cr, 8, 8, w - 16, h - 16, 8),
        empty ? piece(cr, 0, h, {hex(0xc9a678), hex(0xe6cc9c)}, 2) : piece(cr, 0, h, {hex(0x4a1d15), hex(0x6b3020)}, 2);
    if (empty) plaque(cr, 15, 15, w - 30, h - 30, 7), outline(cr, fade(hex(0x7a4a2a), 0.5), 2);
}

/// A hollow frame: whatever it holds may lie over it or under it.
void hollow(cairo_t* cr, double x, double y, double w, double h, int rank)
{
    static constexpr Color tops[] = {hex(0xd5dde0), hex(0xf6d98a), hex(0xf0805c)}, feet[] = {hex(0x6d7880), hex(0x9a6420), hex(0x8a1c15)};
    cairo_push_group(cr);
    shadow(cr, [&] { plaque(cr, x, y, w, h, 10); });
    plaque(cr, x, y, w, h, 10), piece(cr, y, y + h, {tops[rank], feet[rank]}, 2.8);
    plaque(cr, x + 3.5, y + 3.5, w - 7, h - 7, 9), outline(cr, fade(lamp, 0.7), 1.5);
    cairo_set_operator(cr, CAIRO_OPERATOR_CLEAR);
    plaque(cr, x + 11, y + 11, w - 22, h - 22, 8), cairo_fill(cr);
    cairo_set_operator(cr, CAIRO_OPERATOR_OVER);
    cairo_pop_group_to_source(cr), cairo_paint(cr);
    plaque(cr, x + 11, y + 11, w - 22, h - 22, 8), outline(cr, ink, 2.4);
}

void niche(cairo_t* cr, const Recipe& r, double w, double h)  // portrait frame: ordinary, elite, chief
{
    const int rank = int(r.number("rank", 0));
    hollow(cr, 8, 8, w - 16, h - 16, rank);
    if (rank > 0)
        corners(cr, 8, 8, w - 16, h - 16, [&] {
            brass(cr, "-6,-6! 26,-6! 30,4 20,10 12,12! 10,20 4,30 -6,26!", -6, 30);
            rivet(cr, 5, 5, 3.6);
        });
    if (rank > 1)
        for (double side : {-1.0, 1.0}) {  // horns over the chief
            Scope s(cr, w / 2, 12);
            cairo_scale(cr, side, 1);
            leather(cr, "6,6! 20,-2 30,-9! 36,6 22,12", color("cinnabar"), 2.2);
        }
}

void portal(cairo_t* cr, const Recipe& r, double w, double)  // the same on the chapter map: the stars stand below it
{
    const int rank = int(r.number("rank", 1));
    hollow(cr, 5, 6, w - 10, w - 6, rank);
    const char* roof = "-6,16! 6,10 24,2 60,-8! 96,2 114,10 126,16! 104,18 60,12 16,18";
    Scope s(cr, w / 2, 9, 0.9);
    cairo_translate(cr, -60, 0);
    leather(cr, roof, color(rank > 1 ? "cinnabar" : "indigo"), 2.4);
}

void rarityStars(cairo_t* cr, const Recipe& r, double w, double h)  // on whatever lies below them
{
    const int count = int(r.number("stars", 3));
    const double size = std::min(h * 0.42, w / 10.6);
    drawStars(cr, w / 2 - (count - 1) * size * 1.025, h / 2 + 1, size, count, count);
}

void life(cairo_t* cr, const Recipe& r, double w, double h)  // a fighter's bar: its ground, or what fills it
{
    const Color c = r.tint("color", "jade");
    if (r.text("color", "") == "ink") {
        roundRect(cr, 0.6, 0.6, w - 1.2, h - 1.2, h / 2 - 0.6), set(cr, hex(0x4a140e)), cairo_fill_preserve(cr), outline(cr, ink, 1.2);
        return;
    }
    roundRect(cr, 1.4, 1.4, w - 2.8, h - 2.8, h / 2 - 1.4), wash(cr, 0, h, {lit(c, 0.55), c, dim(c, 0.15)}), cairo_fill(cr);
}

void block(cairo_t* cr, const Recipe&, double w, double h)  // paper on paper, for groups in a long list
{
    roundRect(cr, 2, 2, w - 4, h - 4, 8), piece(cr, 0, h, {hex(0xf2dfb6), hex(0xe6cb98)}, 2.2);
    roundRect(cr, 6, 6, w - 12, h - 12, 5), outline(cr, fade(hex(0xa5652f), 0.5), 1.3);
}

void tip(cairo_t* cr, const Recipe&, double w, double h)  // dark sheet under a short explanation
{
    plaque(cr, 2, 2, w - 4, h - 4, 8), piece(cr, 0, h, {hex(0x4c211a), hex(0x34110e)}, 2.4);
    plaque(cr, 5, 5, w - 10, h - 10, 7.5), outline(cr, fade(brassLight, 0.8), 1.5);
}

void band(cairo_t* cr, const Recipe& r, double w, double h)  // lacquer along the edge of the screen, as wide as it
{
    const bool below = r.text("edge", "top") == "top";  // where the brass line is
    constexpr Color bright = hex(0x5e2018), dark = hex(0x230a0a);
    below ? wash(cr, 0, h, {bright, dark}) : wash(cr, 0, h, {dark, bright});
    cairo_rectangle(cr, 0, 0, w, h), cairo_fill(cr);
    const double row = below ? h - 10 : 10;
    for (int i = 0; i < 26; ++i) {  // cut clouds, half of them beyond the edge
        for (const double radius : {22.0, 14.0, 6.0}) {
            cairo_new_sub_path(cr), cairo_arc(cr, i * 40, row + (below ? 14 : -14), radius, 0, 2 * M_PI);
            outline(cr, fade(brassLight, 0.1), 2);
        }
    }
    const double y = below ? 5 : h - 5, inner = below ? 13 : h - 13;
    for (double line : {6.4, 3.2}) cairo_move_to(cr, 0, y), cairo_line_to(cr, w, y), outline(cr, line > 4 ? ink : color("gold"), line);
    cairo_move_to(cr, 0, inner), cairo_line_to(cr, w, inner), outline(cr, fade(hex(0xd08a5a), 0.45), 1.2);
}

/// Ground of a big picture, by rarity: light, and for the rarest a disc of one turn of the brush.
void drawCardGround(cairo_t* cr, double w, double h, int rank)
{
    const Color c = rarity[rank];
    const double x = w * 0.5, y = h * 0.4;
    wash(cr, 0, h, {mix(c, lamp, 0.42), mix(c, lamp, 0.12), dim(c, 0.42)}), cairo_paint(cr);
    for (int i = 0; i < 28; ++i) {
        const double a = i * M_PI / 14, half = i % 2 ? 0.03 : 0.055;
        cairo_move_to(cr, x, y);
        for (const double d : {-half, half}) cairo_line_to(cr, x + h * std::cos(a + d), y + h * std::sin(a + d));
        flat(cr, fade(lamp, 0.13));
    }
    glow(cr, x, y, w * 0.66, fade(hex(0xfff0c0), 0.75));
    if (rank == 3) brushDisc(cr, w * 0.56, h * 0.38, w * 0.37, hex(0xe8502e));
    else disc(cr, w * 0.56, h * 0.38, w * 0.36), flat(cr, fade(mix(c, lamp, 0.55), 0.5));
    for (const auto& [dx, dy, size] : {std::tuple{0.12, 0.66, 0.6}, {0.92, 0.58, 0.7}, {0.74, 0.78, 0.8}})
        cloud(cr, w * dx, h * dy, size, fade(mix(c, lamp, 0.5), 0.45));
    for (int i = 0; i < 11; ++i) {  // sparks
        const double px = w * std::fmod(0.13 + i * 0.618, 1), py = h * (0.12 + 0.7 * std::fmod(i * 0.755, 1));
        glow(cr, px, py, 7, fade(lamp, 0.9)), disc(cr, px, py, 1.5), flat(cr, hex(0xfffbea));
    }
}

void card(cairo_t* cr, const Recipe& r, double w, double h)  // frame and ground of a big picture, by rarity
{
    const int rank = int(r.number("rank", 0));
    {
        Scope inside(cr);
        plaque(cr, 4, 4, w - 8, h - 8, 16), cairo_clip(cr);
        drawCardGround(cr, w, h, rank);
    }
    drawCardRim(cr, w, h, rank);
}

void cardFront(cairo_t* cr, const Recipe& r, double w, double h)  // what lies over who is seen on a card: dark below his name, and the frame
{
    const int rank = int(r.number("rank", 0));
    const Color shade = dim(rarity[rank], 0.72);
    {
        Scope inside(cr);
        plaque(cr, 7, 7, w - 14, h - 14, 16), cairo_clip(cr);
        wash(cr, h * 0.56, h, {fade(shade, 0), fade(shade, 0.62), fade(shade, 0.9)});
        cairo_rectangle(cr, 0, h * 0.56, w, h * 0.44), cairo_fill(cr);
    }
    drawCardRim(cr, w, h, rank);
}

}  // namespace

const Skins frameSkins = {
    {"cell", cell},
    {"chosen", chosen},
    {"plate", plate},
    {"invite", invite},
    {"cardback", cardBack},
    {"nightfall", nightfall},
    {"capsule", capsule},
    {"tray", tray},
    {"well", well},
    {"check", check},
    {"ribbon", ribbon},
    {"bubble", bubble},
    {"bubbletail", bubbletail},
    {"stamp", stamp},
    {"sash", sash},
    {"card", card},
    {"cardfront", cardFront},
    {"nametag", nametag},
    {"strip", strip},
    {"nameboard", nameboard},
    {"slot", slot},
    {"block", block},
    {"tip", tip},
    {"niche", niche},
    {"portal", portal},
    {"rarity", rarityStars},
    {"life", life},
    {"server", server},
    {"band", band},
    {"panel", [](cairo_t* cr, const Recipe&, double w, double h) { drawPanel(cr, 0, 0, w, h); }},
    {"frame",
        [](cairo_t* cr, const Recipe&, double w, double h) {  // rim of a landscape
            for (double line : {6.0, 2.4}) roundRect(cr, 2.5, 2.5, w - 5, h - 5, 5), outline(cr, line > 3 ? ink : color("gold"), line);
        }},
    {"paper", [](cairo_t* cr, const Recipe&, double w, double h) { drawPaper(cr, 0, 0, w, h); }},
    {"title", [](cairo_t* cr, const Recipe&, double w, double h) { drawTitle(cr, w / 2, h / 2, ""); }},
    {"button",
        [](cairo_t* cr, const Recipe& r, double w, double h) {
            static const std::map<std::string, Button> buttons = {
                {"gold", Button::Gold}, {"red", Button::Red}, {"wood", Button::Wood}, {"off", Button::Off}};
            drawButton(cr, 0, 0, w, h, buttons.at(r.kind), "");
        }},
    {"tool", [](cairo_t* cr, const Recipe&, double w, double h) { drawButton(cr, 0, 5, w, h - 10, Button::Wood, ""); }},  // low, with room to touch
    {"tab", [](cairo_t* cr, const Recipe& r, double w, double h) { drawTab(cr, 1, 0, w - 2, h, "", r.number("on", 0) > 0); }},
    {"close", [](cairo_t* cr, const Recipe&, double w, double h) { drawClose(cr, w / 2, h / 2); }},
    {"barback", [](cairo_t* cr, const Recipe&, double w, double h) { drawBar(cr, 0, 0, w, h, 0, ink); }},
    {"barfill",
        [](cairo_t* cr, const Recipe& r, double w, double h) {
            const Color c = r.tint("color", "jade");
            roundRect(cr, 0, 0, w, h, h / 2), wash(cr, 0, h, {lit(c, 0.45), c, dim(c, 0.2)}), cairo_fill(cr);
        }},
    {"veil", [](cairo_t* cr, const Recipe& r, double, double) { set(cr, fade(ink, r.number("dark", 0.62))), cairo_paint(cr); }},
    {"rule",
        [](cairo_t* cr, const Recipe&, double w, double h) {
            cairo_move_to(cr, 2, h / 2), cairo_line_to(cr, w - 2, h / 2), outline(cr, fade(hex(0x8a5228), 0.6), 1.4);
            for (double x : {2.0, w - 2}) disc(cr, x, h / 2, 2), flat(cr, hex(0x8a5228));
        }},
};

}  // namespace art
