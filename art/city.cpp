// The main city: three layers that move at different speeds, and what stands along the street.
#include <cmath>

#include "art/item.h"
#include "art/landscape.h"
#include "art/places.h"

namespace art {
namespace {

constexpr Color wood = hex(0x8a3f2a), darkWood = hex(0x6b2f26), roof = hex(0x2f5a5e), warmRoof = hex(0x4a5a6b);

/// Rows of the same stones fit together sideways, so that the tile repeats without a seam.
void paving(cairo_t* cr, double w, double top, double bottom)
{
    wash(cr, top, bottom, {hex(0xd9a878), hex(0xb98258), hex(0x8a5a40)});
    cairo_rectangle(cr, 0, top, w, bottom - top), cairo_fill(cr);
    double y = top + 10;
    for (int row = 0; y < bottom; ++row) {
        const double high = 12 + row * 5;
        const int stones = 12 - row;
        const double step = w / stones;
        for (int i = -1; i <= stones; ++i) {
            const double x = (i + (row % 2 ? 0.5 : 0)) * step;
            roundRect(cr, x + 2, y + 2, step - 4, high - 4, 4);
            set(cr, fade((i + stones + row * 3) % stones % 4 == 1 ? ink : lamp, 0.1 + 0.02 * ((i + stones) % stones % 3))), cairo_fill_preserve(cr);
            outline(cr, fade(ink, 0.16), 1.6);
        }
        y += high;
    }
    cairo_rectangle(cr, 0, top, w, 7), flat(cr, fade(ink, 0.25));
}

}  // namespace

void drawCityFar(cairo_t* cr, const Recipe& scene, double w, double h)
{
    View v = viewOf(scene, w, h, h * 0.74);
    drawSky(cr, v);
    drawRanges(cr, v);
    wash(cr, v.horizon - 40, h, {fade(v.mood.mist, 0), v.mood.mist, v.mood.mist});
    cairo_rectangle(cr, 0, v.horizon - 40, w, h), cairo_fill(cr);
    grain(cr, 0, 0, w, h, 0.5);
}

void drawCityRoofs(cairo_t* cr, const Recipe& scene, double w, double h)
{
    View v = viewOf(scene, w, h * 4 / 3, h);
    const Mood& m = v.mood;
    for (const auto& [x, size, floors] : {std::tuple{0.1, 1.25, 3}, {0.34, 1.05, 2}, {0.5, 1.6, 4}, {0.69, 1.05, 2}, {0.9, 1.3, 3}})
        tower(cr, w * x, h * 0.72, size, floors, mix(v.depth(0.45), m.mist, 0.18), m.lights);
    for (int row = 0; row < 2; ++row)  // the sea of roofs, nearer ones darker
        for (double x = row * -90; x < w + 160; x += 190) {
            const double size = v.rnd(0.9, 1.15) + row * 0.12, dy = v.rnd(-14, 14);
            const Color wall = mix(v.depth(0.55 + row * 0.2), darkWood, 0.3);
            house(cr, x, h * (0.8 + row * 0.17) + dy, size, 150 + v.rnd(0, 60), wall, mix(v.depth(0.6 + row * 0.2), roof, 0.4),
                mix(m.lights, wall, 0.25), "");
        }
    for (double x : {0.21, 0.6, 0.8}) pine(cr, w * x, h * 0.96, 1.3, mix(v.depth(0.7), color("pine"), 0.4));
    wash(cr, h * 0.6, h, {fade(m.mist, 0), fade(m.mist, 0.55)});
    cairo_set_operator(cr, CAIRO_OPERATOR_ATOP);  // mist between the roofs, none over the clear sky
    cairo_rectangle(cr, 0, h * 0.6, w, h), cairo_fill(cr);
    cairo_set_operator(cr, CAIRO_OPERATOR_OVER);
}

void drawStreet(cairo_t* cr, const Recipe&, double w, double h)
{
    const double street = h - 196;
    cairo_rectangle(cr, 0, street - 66, w, 70), flat(cr, hex(0xe8cfa4));  // white garden wall with a coping of tiles
    for (int i = 0; i < 3; ++i) {
        const double x = w / 6 + i * w / 3;
        roundRect(cr, x - 34, street - 52, 68, 38, 10), flat(cr, hex(0xb98258));
        for (int k = -3; k <= 3; ++k) cairo_move_to(cr, x + k * 9, street - 52), cairo_rel_line_to(cr, 0, 38);
        outline(cr, hex(0xe8cfa4), 2.4);
    }
    cairo_rectangle(cr, 0, street - 12, w, 16), flat(cr, hex(0xa7886a));
    wash(cr, street - 90, street - 62, {lit(roof, 0.2), dim(roof, 0.25)});
    cairo_rectangle(cr, 0, street - 88, w, 24), cairo_fill(cr);
    for (int i = 0; i < 50; ++i) disc(cr, (i + 0.5) * w / 50, street - 64, w / 100);
    flat(cr, dim(roof, 0.12));
    for (int i = 0; i < 50; ++i) cairo_move_to(cr, i * w / 50, street - 88), cairo_rel_line_to(cr, 0, 22);
    outline(cr, fade(ink, 0.3), 2);
    paving(cr, w, street, h);
}

void drawStalls(cairo_t* cr, const Recipe& scene, double w, double h)
{
    const Mood& m = moodOf(scene);
    const double foot = h - 190;
    const struct {
        double x, width;
        const char* sign;
    } shops[] = {{0.05, 250, "wine main=brown accent=cinnabar"}, {0.205, 210, "gourd main=gold accent=jade"},
        {0.385, 290, "lantern main=cinnabar accent=gold"}, {0.565, 220, "herb main=jade accent=rouge"}, {0.735, 260, "pouch main=plum accent=gold"},
        {0.925, 280, "swords main=steel accent=gold"}};
    int n = 0;
    for (const auto& shop : shops)
        house(cr, w * shop.x, foot, 1.12, shop.width, n % 2 ? darkWood : wood, n % 3 == 1 ? warmRoof : roof, m.lights, shop.sign), ++n;
    for (double x : {0.128, 0.475, 0.655, 0.835}) blossomTree(cr, w * x, foot + 14, 1.3, x > 0.6 ? hex(0xe98a7c) : hex(0xeda3a0));
    const Color awnings[] = {color("cinnabar"), color("teal"), color("gold"), color("plum")};
    n = 0;
    for (double x : {0.29, 0.5, 0.8}) stall(cr, w * x, foot + 22, 0.95, awnings[n], wood, color(n == 1 ? "rouge" : n ? "moss" : "orange")), ++n;
    for (const auto& shop : shops)
        for (double side : {-1.0, 1.0})
            lantern(cr, w * shop.x + side * (shop.width / 2 + 22) * 1.12, foot - 126, 0.85, color("cinnabar"));  // under the eaves
    for (const auto& [x, thing] :
        {std::pair{0.105, "wine main=brown accent=cinnabar"}, {0.44, "bun main=white accent=ochre"}, {0.69, "coin main=gold accent=brass"}}) {
        Scope flag(cr, w * x, foot - 150, 1.05);  // hanging shop flags
        fill(cr, "-2,0! 2,0! 2,152! -2,152!", darkWood);
        fill(cr, "2,6! 44,6! 44,70! 23,60! 2,70!", color("gold")), fill(cr, "5,9! 41,9! 41,65! 23,56! 5,65!", color("maroon"));
        Scope picture(cr, 23, 34, 0.33);
        drawItem(cr, Recipe(thing));
    }
}

/// A walled town for the list of cities; size 1 is a village, 5 the capital.
void drawTown(cairo_t* cr, const Recipe& town, double w, double h)
{
    const int size = int(town.number("size", 2));
    const Color c = town.tint("color", "pine"), lights = hex(0xffe0a0);
    const double half = 44 + size * 10;
    Scope s(cr, w / 2, h - 16, w / 200 * std::min(1.45, 96 / half));
    {
        Scope ground(cr);
        cairo_scale(cr, 1, 0.2), glow(cr, 0, 0, half + 6, fade(ink, 0.55));
    }
    auto thing = [&](double x, double y, double scale, int floors, Color dye) {
        Scope t(cr, x, y, scale);
        for (int i = 0; i < floors; ++i) {
            Scope f(cr, 0, -i * 38, 1 - i * 0.14);
            roundRect(cr, -26, -32, 52, 34, 1), leather(cr, lit(dye, 0.5), 2.4);
            for (double k : {-14.0, 0.0, 14.0}) roundRect(cr, k - 4, -20, 8, 14, 2), flat(cr, lights);
            leather(cr, "-50,-28! -54,-36! -32,-39 -18,-54! 18,-54! 32,-39 54,-36! 50,-28!", dye, 2.4);
        }
    };
    if (size == 1) return thing(-34, -2, 0.5, 1, c), thing(36, -2, 0.5, 1, mix(c, color("maroon"), 0.4)), thing(0, 2, 0.78, 1, c);
    thing(0, -18, 0.62 + size * 0.06, size > 3 ? 3 : 2, c);
    for (int i = 0; i < size; ++i) thing((i - (size - 1) / 2.0) * 34, -8 - (i % 2) * 12, 0.46, 1, mix(c, color("maroon"), i % 2 ? 0.5 : 0.1));
    for (double x = -half; x < half - 4; x += 14) roundRect(cr, x, -34, 9, 10, 1), leather(cr, color("ash"), 1.8);
    roundRect(cr, -half, -27, half * 2, 29, 2), leather(cr, color("ash"), 2.4);
    for (double y : {-18.0, -9.0}) cairo_move_to(cr, -half + 4, y), cairo_line_to(cr, half - 4, y), outline(cr, fade(ink, 0.25), 1.5);
    roundRect(cr, -13, -22, 26, 24, 9), leather(cr, color("maroon"), 2.2);
}

}  // namespace art
