// What a list shows while there is nothing in it: a landscape of one brown, as if it were in the paper, and a line about waiting.
#include <cmath>

#include "art/interface.h"
#include "art/places.h"
#include "art/scenery.h"

namespace art {
namespace {

constexpr Color brown = hex(0x6b3c22), pale = hex(0xb98a5a);

void geese(cairo_t* cr, double x, double y)
{
    const double flock[][3] = {{0, 0, 1}, {-32, -12, 0.95}, {-66, -26, 0.85}, {32, -16, 0.95}, {68, -34, 0.9}};
    for (const auto& [dx, dy, size] : flock) {
        Scope bird(cr, x + dx, y + dy, size);
        stroke(cr, "-17,-4 -10,-9 -2,0 0,2 2,0 10,-9 17,-4", brown, 3.6);
        disc(cr, 0, 1, 3), flat(cr, brown);
    }
}

void ferry(cairo_t* cr)
{
    for (int i = 0; i < 6; ++i) cairo_move_to(cr, 34 + i * 7, 4 + i * 7), cairo_line_to(cr, 124 + i * 4 - i % 2 * 20, 4 + i * 7);
    outline(cr, fade(pale, 0.8), 2);
    stroke(cr, "-78,-66 -52,-8 -28,46", brown, 4);
    fill(cr, "-68,-38! -36,-38! -34,-6! -70,-6!", brown), fill(cr, "-68,-36! -52,-54! -36,-36!", mix(brown, pale, 0.4));
    roundRect(cr, -20, -30, 62, 36, 16), flat(cr, mix(brown, pale, 0.6));
    for (const double rib : {-8.0, 4.0, 16.0, 28.0}) cairo_move_to(cr, rib, -27), cairo_line_to(cr, rib, 2);
    outline(cr, fade(brown, 0.7), 1.8);
    fill(cr, "-80,-8! -56,6 30,8 114,-16! 84,20 70,26! -44,26! -58,20", brown);
}

void shelf(cairo_t* cr)
{
    for (const double x : {-78.0, 70.0}) cairo_rectangle(cr, x, -96, 8, 122);
    for (const double y : {-96.0, -58.0, -20.0, 18.0}) cairo_rectangle(cr, -84, y, 168, 7);
    flat(cr, brown);
    fill(cr, "-48,-20! -54,-36 -46,-46! -34,-46! -26,-36 -32,-20!", mix(brown, pale, 0.5));
    stroke(cr, "20,-60 30,-72 44,-74 56,-62", fade(pale, 0.9), 2);  // a spider's thread
}

void unlit(cairo_t* cr)
{
    stroke(cr, "-40,26 -40,-110 10,-118", brown, 6);
    Scope hung(cr, 8, -118, 1.5);
    fill(cr, "0,8 17,14 21,27 17,40 0,46 -17,40 -21,27 -17,14", mix(brown, pale, 0.45));
    for (const char* rib : {"-1,9 -10,27 -1,45", "1,9 10,27 1,45"}) stroke(cr, rib, fade(brown, 0.8), 1.6);
    fill(cr, "-8,5! 8,5! 8,11! -8,11!", brown), fill(cr, "-8,43! 8,43! 8,49! -8,49!", brown), stroke(cr, "0,48 0,62", brown, 2.4);
}

void gate(cairo_t* cr)
{
    for (const double x : {-66.0, 54.0}) cairo_rectangle(cr, x, -70, 12, 96);
    cairo_rectangle(cr, -54, -40, 108, 66), flat(cr, mix(brown, pale, 0.25));
    fill(cr, "-100,-62! -88,-78 -52,-92! 52,-92! 88,-78 100,-62! 70,-68! -70,-68!", brown);
    cairo_move_to(cr, 0, -40), cairo_line_to(cr, 0, 26), outline(cr, brown, 3);
    for (const double x : {-10.0, 10.0}) disc(cr, x, -8, 4), outline(cr, brown, 2.4);
}

void cups(cairo_t* cr)
{
    fill(cr, "-90,-10! 90,-10! 90,0! 74,0! 74,26! 64,26! 64,0! -64,0! -64,26! -74,26! -74,0! -90,0!", brown);
    fill(cr, "-16,-10! -24,-28 -18,-46 -8,-54! -8,-64! 8,-64! 8,-54! 18,-46 24,-28 16,-10!", mix(brown, pale, 0.3));
    for (const double x : {-52.0, 44.0}) {
        Scope cup(cr, x, -10);
        fill(cr, "-11,-16! 11,-16! 7,0! -7,0!", mix(brown, pale, 0.55));
    }
}

}  // namespace

void drawIdle(cairo_t* cr, const Recipe& r, double w, double h)
{
    static const std::map<std::string, void (*)(cairo_t*)> things = {
        {"ferry", ferry}, {"shelf", shelf}, {"lantern", unlit}, {"gate", gate}, {"cups", cups}};
    const bool sheet = r.number("paper", 0) > 0;
    Scope inside(cr);
    if (sheet) drawPaper(cr, 1.5, 1.5, w - 3, h - 3), roundRect(cr, 8, 8, w - 16, h - 16, 3), cairo_clip(cr);
    cairo_rectangle(cr, 0, 0, w, h), cairo_clip(cr);
    cairo_push_group(cr);
    {
        Scope s(cr, 0, 0, w / 840);
        const double high = h * 840 / w, shore = high * 0.78;
        const bool alone = r.kind.empty();  // behind rows, where a sun would be cut
        if (!alone) glow(cr, 610, high * 0.24, 70, fade(hex(0xfff6e0), 0.9)), disc(cr, 610, high * 0.24, 42), flat(cr, fade(hex(0xe8705c), 0.55));
        if (r.number("land", 1) > 0) {  // else it lies below already
            Random rnd{std::uint32_t(r.number("seed", 5))};
            mountains(cr, rnd, 840, shore - 10, high * 0.4, high + 30, fade(pale, 0.26), fade(pale, 0.02));
            mountains(cr, rnd, 840, shore + 14, high * 0.24, high + 30, fade(pale, 0.3), fade(pale, 0.04));
            for (const auto& [x, size] : {std::pair{70.0, 0.8}, {740.0, 0.9}, {800.0, 1.0}}) reeds(cr, rnd, x, high - 8, size, fade(pale, 0.75));
        }
        if (!alone) geese(cr, 480, high * 0.16);
        Scope thing(cr, 214, shore + 34, 0.92);
        if (!alone) things.at(r.kind)(cr);
    }
    cairo_pop_group_to_source(cr);
    cairo_pattern_t* mask = cairo_pattern_create_linear(0, 0, w, 0);  // the landscape has no edges
    for (const auto& [at, alpha] : {std::pair{0.0, 0.0}, {0.07, 0.85}, {0.93, 0.85}, {1.0, 0.0}})
        cairo_pattern_add_color_stop_rgba(mask, at, 0, 0, 0, alpha);
    cairo_mask(cr, mask);
    cairo_pattern_destroy(mask);
    label(cr, {kai, 32, hex(0x5a1f14), hex(0x5a1f14), hex(0xf8ecd0), 2.5, 0.9}, r.text("text", ""), w / 2, h / 2 - 30, Align::Center);
}

}  // namespace art
