#include "art/interface.h"

#include <cmath>

#include "art/lacquer.h"

namespace art {
void plaque(cairo_t* cr, double x, double y, double w, double h, double n)
{
    cairo_new_sub_path(cr);
    cairo_arc_negative(cr, x, y, n, M_PI / 2, 0);
    cairo_arc_negative(cr, x + w, y, n, M_PI, M_PI / 2);
    cairo_arc_negative(cr, x + w, y + h, n, -M_PI / 2, -M_PI);
    cairo_arc_negative(cr, x, y + h, n, 0, -M_PI / 2);
    cairo_close_path(cr);
}

void drawPanel(cairo_t* cr, double x, double y, double w, double h)
{
    shadow(cr, [&] { roundRect(cr, x, y, w, h, 12); });
    roundRect(cr, x, y, w, h, 12);
    piece(cr, y, y + h, {hex(0x74301f), hex(0x5a1f18), hex(0x34110e)}, 3);
    for (int i = 1; i * 9 < h - 9; ++i) {  // wood grain
        const double gy = y + i * 9 + 3 * std::sin(i * 2.1);
        cairo_move_to(cr, x + 4, gy);
        cairo_curve_to(cr, x + w * 0.3, gy + 7 * std::sin(i * 1.3), x + w * 0.7, gy - 6 * std::cos(i * 0.9), x + w - 4, gy);
        outline(cr, fade(i % 3 ? ink : hex(0xb0603c), 0.16), 1.2);
    }
    roundRect(cr, x + 3.5, y + 3.5, w - 7, h - 7, 9), outline(cr, fade(brassLight, 0.5), 1.5);
    roundRect(cr, x + 17, y + 17, w - 34, h - 34, 5), outline(cr, ink, 5);
    roundRect(cr, x + 17, y + 17, w - 34, h - 34, 5), outline(cr, color("gold"), 2.2);
    corners(cr, x, y, w, h, [&] {  // brass fittings shaped as cloud heads
        brass(cr, "-3,-3! 44,-3! 48,8 38,14 30,11! 32,24 24,32 11,30! 14,38 8,48 -3,44!", -3, 48);
        for (const char* curl : {"38,3 40,8 34,9", "3,38 8,40 9,34", "24,14 26,23 18,26 14,19"}) stroke(cr, curl, fade(ink, 0.7), 1.8);
        rivet(cr, 9, 9, 4);
    });
}

void drawPaper(cairo_t* cr, double x, double y, double w, double h)
{
    roundRect(cr, x, y, w, h, 6);
    wash(cr, y, y + h, {hex(0xf8ecd0), hex(0xf3e2bd), hex(0xe9d0a0)});
    cairo_fill(cr);
    grain(cr, x, y, w, h, 0.55);
    roundRect(cr, x + 2, y + 2, w - 4, h - 4, 5), outline(cr, fade(hex(0xa06a3a), 0.25), 6);
    roundRect(cr, x, y, w, h, 6), outline(cr, ink, 2.4);
    roundRect(cr, x + 6, y + 6, w - 12, h - 12, 3), outline(cr, fade(hex(0xa5652f), 0.55), 1.3);
}

void drawTitle(cairo_t* cr, double cx, double cy, const std::string& text)
{
    const double w = 330, h = 62, x = cx - w / 2, y = cy - h / 2;
    for (double side : {-1.0, 1.0}) {  // cloud-head ends with tassels
        Scope end(cr, cx + side * w / 2, cy);
        cairo_scale(cr, side, 1);
        leather(cr, "10,12! 5,24 6,42! 14,37 22,42! 23,24 18,12!", color("cinnabar"), 2);
        brass(cr, "-14,-20! 8,-24 14,-10 30,-16 38,0 30,16 14,10 8,24 -14,20!", -26, 26);
        stroke(cr, "28,-4 24,-8 20,-3 25,3 32,1", fade(ink, 0.7), 1.8);
        rivet(cr, 14, 0, 4.5);
    }
    shadow(cr, [&] { plaque(cr, x, y, w, h, 12); });
    plaque(cr, x, y, w, h, 12), brass(cr, y, y + h, 3);
    plaque(cr, x + 7, y + 7, w - 14, h - 14, 10), piece(cr, y, y + h, {hex(0xb5301f), hex(0x8a1f17), hex(0x5c1310)}, 2);
    for (int i = 0; i < 3; ++i) disc(cr, x + 26 + i * 11, cy, 3.4 - i * 0.8), disc(cr, x + w - 26 - i * 11, cy, 3.4 - i * 0.8);
    flat(cr, brassLight);
    label(cr, titleText, text, cx, cy, Align::Center);
}

void drawButton(cairo_t* cr, double x, double y, double w, double h, Button kind, const std::string& text)
{
    static constexpr Color tops[] = {hex(0xfbe39a), hex(0xe25a3c), hex(0x8a4a30)};
    static constexpr Color feet[] = {hex(0xc98a2c), hex(0x98201a), hex(0x4c2018)};
    if (kind == Button::Off) {  // matt: it casts no shadow and catches no light
        plaque(cr, x, y, w, h, 9), wash(cr, y, y + h, {hex(0x9d8a76), hex(0x8d7a68)});
        cairo_fill_preserve(cr), outline(cr, hex(0x5a463a), 2.6);
        plaque(cr, x + 4.5, y + 4.5, w - 9, h - 9, 8.5), outline(cr, fade(hex(0x5a463a), 0.4), 1.4);
        return;
    }
    const Color top = tops[int(kind)], foot = feet[int(kind)];
    const bool pale = kind == Button::Gold;
    shadow(cr, [&] { plaque(cr, x, y, w, h, 9); });
    plaque(cr, x, y, w, h, 9), piece(cr, y, y + h, {top, mix(top, foot, 0.45), foot}, 3);
    plaque(cr, x + 4, y + 4, w - 8, h - 8, 8.5), outline(cr, fade(pale ? hex(0xfffbe0) : brassLight, 0.9), 1.6);
    roundRect(cr, x + 14, y + 6, w - 28, h * 0.3, h * 0.14), flat(cr, fade(hex(0xffffff), 0.16));
    label(cr, pale ? goldButtonText : redButtonText, text, x + w / 2, y + h / 2, Align::Center);
}

void drawClose(cairo_t* cr, double cx, double cy)
{
    shadow(cr, [&] { disc(cr, cx, cy, 26); });
    disc(cr, cx, cy, 26), brass(cr, cy - 26, cy + 26, 3);
    disc(cr, cx, cy, 19.5), piece(cr, cy - 20, cy + 20, {hex(0xd8452c), hex(0x8a1c15)}, 2);
    Scope s(cr, cx, cy);
    for (const char* bar : {"-7,-7 7,7", "7,-7 -7,7"}) stroke(cr, bar, ink, 8);
    for (const char* bar : {"-7,-7 7,7", "7,-7 -7,7"}) stroke(cr, bar, lamp, 4.5);
}

void drawTab(cairo_t* cr, double x, double y, double w, double h, const std::string& text, bool open)
{
    const double top = open ? y : y + 6;
    cairo_move_to(cr, x, y + h);
    cairo_arc_negative(cr, x, top, 10, M_PI / 2, 0);
    cairo_arc_negative(cr, x + w, top, 10, M_PI, M_PI / 2);
    cairo_line_to(cr, x + w, y + h);
    cairo_close_path(cr);
    open ? piece(cr, y, y + h, {hex(0xfff3d2), hex(0xf8ecd0)}) : piece(cr, y, y + h, {hex(0x8a4530), hex(0x4c1c15)});
    cairo_move_to(cr, x + 14, top + 5), cairo_line_to(cr, x + w - 14, top + 5);
    outline(cr, open ? color("cinnabar") : fade(brassLight, 0.7), open ? 3 : 1.5);
    Lettering s = open ? headingText : redButtonText;
    s.size = 24;
    label(cr, s, text, x + w / 2, (top + y + h) / 2 + 2, Align::Center);
}

void drawCell(cairo_t* cr, double x, double y, double size, int rank)
{
    const Color c = rarity[rank];
    plaque(cr, x, y, size, size, size * 0.09);
    const double cx = x + size / 2, cy = y + size * 0.45;
    cairo_pattern_t* g = cairo_pattern_create_radial(cx, cy, 0, cx, cy, size * 0.72);
    const Color in = mix(c, lamp, 0.66), out = dim(c, rank ? 0.38 : 0.2);
    cairo_pattern_add_color_stop_rgb(g, 0, in.r, in.g, in.b);
    cairo_pattern_add_color_stop_rgb(g, 1, out.r, out.g, out.b);
    cairo_set_source(cr, g);
    cairo_fill(cr);
    cairo_pattern_destroy(g);
}

void drawCellRim(cairo_t* cr, double x, double y, double size, int rank)
{
    const double n = size * 0.09, t = size * 0.062;
    const Color c = rarity[rank];
    plaque(cr, x + t / 2, y + t / 2, size - t, size - t, n), outline(cr, ink, t + 3);
    plaque(cr, x + t / 2, y + t / 2, size - t, size - t, n), outline(cr, c, t - 0.6);
    plaque(cr, x + t / 2 - 1, y + t / 2 - 1, size - t + 2, size - t + 2, n), outline(cr, fade(lit(c, 0.75), 0.9), 1.3);
    // Studs tell the rank without colour: corners from green on, two sides for blue, four for purple.
    if (rank > 0) corners(cr, x, y, size, size, [&] { rivet(cr, n * 0.75, n * 0.75, size * 0.036); });
    for (int i = 0; i < 4 && rank > 1; i += rank == 2 ? 2 : 1) {
        Scope s(cr, x + size / 2, y + size / 2, size / 96, i * 90);
        brass(cr, "0,-41! 10,-46! 0,-51! -10,-46!", -50, -40);
    }
}

void drawCardRim(cairo_t* cr, double w, double h, int rank)
{
    const Color c = rarity[rank];
    plaque(cr, 7, 7, w - 14, h - 14, 16), outline(cr, ink, 15);
    plaque(cr, 7, 7, w - 14, h - 14, 16), outline(cr, c, 9);
    plaque(cr, 4.5, 4.5, w - 9, h - 9, 16), outline(cr, fade(lit(c, 0.75), 0.9), 1.8);
    plaque(cr, 15, 15, w - 30, h - 30, 16), outline(cr, color("gold"), 2);
    if (rank < 2) return;  // rarity shows without colour, too
    corners(cr, 0, 0, w, h, [&] {
        brass(cr, "4,4! 34,4! 38,12 30,18 22,16 22,22 16,22 18,30 12,38 4,34!", 0, 40);
        rivet(cr, 13, 13, 4);
    });
}

void drawStars(cairo_t* cr, double x, double y, double r, int on, int all)
{
    for (int i = 0; i < all; ++i) {
        for (int k = 0; k < 10; ++k) {
            const double a = k * M_PI / 5 - M_PI / 2, d = k % 2 ? r * 0.5 : r;
            cairo_line_to(cr, x + i * r * 2.05 + d * std::cos(a), y + d * std::sin(a));
        }
        cairo_close_path(cr);
        if (i < on) wash(cr, y - r, y + r, {hex(0xfff2a8), hex(0xf0a52c)});
        else set(cr, fade(hex(0x6b4a38), 0.55));
        cairo_fill_preserve(cr);
        outline(cr, ink, std::max(1.4, r * 0.18));
    }
}

void drawBar(cairo_t* cr, double x, double y, double w, double h, double share, Color c)
{
    roundRect(cr, x, y, w, h, h / 2), flat(cr, hex(0x2a1410));
    const double b = h * 0.2, full = (w - 2 * b) * share;
    if (full > h) {
        roundRect(cr, x + b, y + b, full, h - 2 * b, h / 2 - b);
        wash(cr, y, y + h, {lit(c, 0.45), c, dim(c, 0.2)});
        cairo_fill(cr);
    }
    roundRect(cr, x, y, w, h, h / 2), outline(cr, brassLight, 1.2);
}

void drawSeal(cairo_t* cr, double cx, double cy, double size, const std::string& text, Color c)
{
    roundRect(cr, cx - size / 2, cy - size / 2, size, size, size * 0.16);
    piece(cr, cy - size / 2, cy + size / 2, {lit(c, 0.1), dim(c, 0.12)}, 2.2);
    roundRect(cr, cx - size * 0.4, cy - size * 0.4, size * 0.8, size * 0.8, size * 0.1), outline(cr, lamp, 1.6);
    label(cr, {kai, size * 0.62, lamp, lamp, ink, 0}, text, cx, cy, Align::Center);
}

}  // namespace art
